#include "app/PlayerName.h"

#include "platform/store/KeyValueStore.h"
#include "platform/text/Language.h"
#include "state/CleanName.h"

std::string PlayerName() {
    std::string name = CleanName(Store().GetString("NamePlayer"));
    return name.empty() ? Translate("NameDefault") : name;
}
