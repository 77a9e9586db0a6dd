// Registers one component class under several names, one for each row of the table `kinds` (Pulsing.cpp has an
// example). Scene files use each name like a component of its own. A row has at least a `name`; the component is
// constructed from its row.
#pragma once
#include <memory>
#include <utility>

#include "platform/scene/Component.h"

// Returns true, so that initialising a static variable can call it before main().
template <class T, auto& kinds>
bool RegisterKinds() {
    [&]<size_t... index>(std::index_sequence<index...>) {
        (RegisterComponent(kinds[index].name,
                           []() -> std::unique_ptr<Component> { return std::make_unique<T>(kinds[index]); }),
         ...);
    }(std::make_index_sequence<std::size(kinds)>());
    return true;
}
