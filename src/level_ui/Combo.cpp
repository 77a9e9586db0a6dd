#include "level_ui/Combo.h"

#include <utility>

void Combo::Serve() {
    if (count == Most) full = true;
    else ++count;
    clock = 1;
}

int Combo::Drain(float part) {
    if (count == 0) return 0;
    clock -= part;
    float end = count < Most ? 0 : full ? 0.8f : 0.5f;
    if (clock > end) return 0;
    int reached = count;
    *this = full ? Combo{.count = 1, .clock = 1} : Combo{};
    return reached;
}

int Combo::Coins(int count) { return count < 3 ? 0 : (count - 2) * 5; }
