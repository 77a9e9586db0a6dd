// The handlers of an event, in the order in which they are called. A handler is removed when its owner is
// destroyed, even if the owner never unsubscribes.
#pragma once
#include <algorithm>
#include <functional>
#include <utility>
#include <vector>

#include "platform/base/Ref.h"
#include "platform/scene/Stage.h"

template <class Data>
class Listeners {
  public:
    using Handler = std::function<void(const Data&)>;

    // Handlers with a lower priority number are called first. Among handlers with the same priority, the one added
    // last is called first. If the owner already has a handler, returns false and adds nothing.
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

    // Calls all current handlers. If a handler adds or removes others, that only affects the next call. A handler
    // is skipped if its owner has been destroyed. If a handler throws, the error is logged and the others still run.
    void Call(const Data& data) const {
        for (const Entry& entry : std::vector(entries))
            if (entry.owner) Stage::CallAndLogErrors(entry.owner.Get(), [&] { entry.handler(data); });
    }

  private:
    struct Entry {
        Ref<Removable> owner;
        Handler handler;
        int priority;
    };
    std::vector<Entry> entries;
};
