// For testers who have unlocked all levels: unlocks the features and boosters that they would have unlocked by
// playing up to `level`.
#pragma once

void UsingTestButton(int level);
