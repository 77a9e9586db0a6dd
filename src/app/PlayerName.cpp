#include "app/PlayerName.h"

#include "platform/store/KeyValueStore.h"
#include "platform/text/Language.h"

std::string PlayerName() {
    std::string name = Store().GetString("NamePlayer");
    std::erase_if(name, [](char sign) { return sign == '<' || sign == '>'; });
    return name.empty() ? Translate("NameDefault") : name;
}
