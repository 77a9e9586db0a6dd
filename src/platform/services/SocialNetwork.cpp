/*
 * Holds the one social network, null until somebody assigns it.
 */
#include "platform/services/SocialNetwork.h"

std::unique_ptr<SocialNetwork>& TheSocialNetwork() {
    static std::unique_ptr<SocialNetwork> network;
    return network;
}
