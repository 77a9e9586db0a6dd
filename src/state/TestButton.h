// For testers who unlocked all levels: a jump to `level` also opens what the skipped levels would have opened.
#pragma once

void UsingTestButton(int level);
