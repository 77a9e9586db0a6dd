#include "popups/Switches.h"

#include "app/AudioManage.h"
#include "app/NotificationSwitch.h"
#include "popups/Parts.h"

void ShowSwitches(const Component& screen) {
    for (auto [name, on] : {std::pair{"sound", AudioManage::IsSoundOn()},
                            {"music", AudioManage::IsMusicOn()},
                            {"notices", AreNotificationsOn()}}) {
        std::string pictureNode = std::string("switch-") + name, state = on ? "-on" : "-off";
        ShowPicture(screen, pictureNode, std::string("screens/parts/option-") + name + state);
        ShowPicture(screen, std::string(name) + "-state", "screens/parts/switch" + state);
    }
}
