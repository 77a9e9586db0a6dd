// For some minutes losing costs no heart.
#pragma once

void AddTimeInfinity(int minutes);  // from now on; a longer time that runs already goes on instead
bool CheckImmortalHeart();
int SecondsOfImmortalHeart();  // left; 0 if no such time runs
