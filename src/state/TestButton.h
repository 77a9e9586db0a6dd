// For testers who have skipped levels with the "unlock" button on the title screen: adds boosters and marks
// tutorials as completed, depending on how high `level` is. The game never calls this function.
#pragma once

void UsingTestButton(int level);
