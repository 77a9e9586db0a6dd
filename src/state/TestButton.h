// For testers who unlocked all levels: a jump to `level` also unlocks what the skipped levels would have unlocked.
#pragma once

void UnlockSkippedContent(int level);
