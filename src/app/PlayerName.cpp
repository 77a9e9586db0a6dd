#include "app/PlayerName.h"

#include "platform/storage/KeyValueStore.h"
#include "state/CleanName.h"
#include "state/StoredKeys.h"

std::string PlayerName() {
    std::string name = CleanNameOrChef(Storage().GetString(PlayerNameKey));
    // Non-breaking spaces keep the name on one line.
    for (size_t position = 0; (position = name.find(' ', position)) != std::string::npos;)
        name.replace(position, 1, "\u00a0");
    return name;
}
