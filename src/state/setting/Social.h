// Friends and the hearts they ask for.
#pragma once
#include <string>
#include <vector>

struct SocialSetting {
    std::string SyncUserId;
    std::vector<std::string> arrayIdsFriends;
    std::vector<std::string> LstIDFriends, LstNameFriends;  // chosen for a request
    std::vector<std::string> lstfbidRequest;
    bool isClickConnectFB = false, isClickShowPopupFB = false;
};
