/*
 * Holds the game's one ad service, which callers install through the returned reference.
 */
#include "platform/services/AdNetwork.h"

std::unique_ptr<AdNetwork>& TheAdNetwork() {
    static std::unique_ptr<AdNetwork> network;
    return network;
}
