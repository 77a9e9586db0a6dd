#include "popups/Switches.h"

#include <string>
#include <utility>

#include "app/AudioManage.h"
#include "app/NotificationSwitch.h"
#include "popups/Parts.h"

void UpdateSwitches(const Component& screen) {
    for (auto [name, on] : {std::pair{"sound", AudioManage::IsSoundOn()},
                            {"music", AudioManage::IsMusicOn()},
                            {"notices", AreNotificationsOn()}}) {
        const std::string state = on ? "-on" : "-off";
        // The node "switch-sound" shows the tile with the icon, "sound-state" the switch below it.
        ShowPicture(screen, std::string("switch-") + name, std::string("screens/parts/option-") + name + state);
        ShowPicture(screen, std::string(name) + "-state", "screens/parts/switch" + state);
    }
}
