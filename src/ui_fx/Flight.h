// Pictures that fly to a counter: coins, likes, gems. The counter hops when they arrive.
#pragma once
#include <functional>
#include <string_view>

#include "platform/scene/Node.h"

struct Flight {
    std::string_view picture;
    int number = 1;
    Vec2 from;
    Ref<Node> to;  // none: they rise and vanish
    float seconds = 0.6f;
    float size = 0.6f;
    std::function<void()> arrived = {};  // the first one is there
};
void Fly(const Flight& flight);
