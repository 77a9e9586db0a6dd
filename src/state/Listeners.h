// Who wants to hear of something, in the order in which they are called. A handler ends with its owner,
// whether that one signs off or not.
#pragma once
#include <algorithm>
#include <functional>
#include <vector>

#include "platform/base/Ref.h"
#include "platform/scene/Stage.h"

template <class Data>
class Listeners {
  public:
    using Handler = std::function<void(const Data&)>;

    // Smaller priorities come first, of equal ones the newest. False if the owner listens already.
    bool Add(Removable& owner, Handler handler, int priority) {
        std::erase_if(all, [](const One& one) { return !one.owner; });
        for (const One& one : all)
            if (one.owner == &owner) return false;
        auto place = std::ranges::lower_bound(all, priority, {}, &One::priority);
        all.insert(place, {&owner, std::move(handler), priority});
        return true;
    }

    void Remove(const Removable& owner) {
        std::erase_if(all, [&](const One& one) { return one.owner == &owner; });
    }

    // Reaches all who listened when it began and are still there.
    void Call(const Data& data) const {
        for (const One& one : std::vector(all))
            if (one.owner) Stage::Guard(one.owner.Get(), [&] { one.handler(data); });
    }

  private:
    struct One {
        Ref<Removable> owner;
        Handler handler;
        int priority;
    };
    std::vector<One> all;
};
