// For testers who have unlocked all levels: when they jump to `level`, this also unlocks the features and boosters
// that the skipped levels would have unlocked.
#pragma once

void UnlockSkippedContent(int level);
