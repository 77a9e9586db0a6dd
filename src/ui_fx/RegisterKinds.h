// Registers one component class under many names, one for each row of a table. Scene files use each like a separate component.
#pragma once
#include <memory>
#include <utility>

#include "platform/scene/Component.h"

template <class T, auto& kinds>
bool RegisterKinds() {
    [&]<size_t... all>(std::index_sequence<all...>) {
        (RegisterComponent(kinds[all].name,
                           []() -> std::unique_ptr<Component> { return std::make_unique<T>(kinds[all]); }),
         ...);
    }(std::make_index_sequence<std::size(kinds)>());
    return true;
}
