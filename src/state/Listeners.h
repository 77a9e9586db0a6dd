// The handlers for an event, in the order in which they are called. A handler is removed with its owner, even if the
// owner never unsubscribes.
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

    // Smaller priorities are called first; among equal ones, the newest. False if the owner has a handler already.
    bool Add(Removable& owner, Handler handler, int priority) {
        std::erase_if(entries, [](const Entry& entry) { return !entry.owner; });
        for (const Entry& entry : entries)
            if (entry.owner == &owner) return false;
        auto position = std::ranges::lower_bound(entries, priority, {}, &Entry::priority);
        entries.insert(position, {&owner, std::move(handler), priority});
        return true;
    }

    void Remove(const Removable& owner) {
        std::erase_if(entries, [&](const Entry& entry) { return entry.owner == &owner; });
    }

    // Calls the handlers that exist when the call begins, except those whose owner goes in the meantime.
    void Call(const Data& data) const {
        for (const Entry& entry : std::vector(entries))
            if (entry.owner) Stage::Guard(entry.owner.Get(), [&] { entry.handler(data); });
    }

  private:
    struct Entry {
        Ref<Removable> owner;
        Handler handler;
        int priority;
    };
    std::vector<Entry> entries;
};
