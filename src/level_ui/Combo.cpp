#include "level_ui/Combo.h"

#include <utility>

void Combo::Serve() {
    if (count == Max) full = true;
    else ++count;
    clock = 1;
}

int Combo::Drain(float fraction) {
    if (count == 0) return 0;
    clock -= fraction;
    float endsAt = count < Max ? 0 : full ? 0.8f : 0.5f;
    if (clock > endsAt) return 0;
    int finished = count;
    *this = full ? Combo{.count = 1, .clock = 1} : Combo{};
    return finished;
}

int Combo::Coins(int count) { return count < 3 ? 0 : (count - 2) * 5; }
