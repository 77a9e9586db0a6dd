// For some minutes losing costs no heart.
#pragma once

void AddTimeInfinity(int minutes);  // from now on; a longer time that runs already goes on instead
int MinutesBegunAnew(int minutes);  // of a prize after which a running time begins anew: it is never cut short
bool CheckImmortalHeart();
int SecondsOfImmortalHeart();  // left; 0 if no such time runs
