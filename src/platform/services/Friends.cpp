/*
 * Holds the one friends service, null until somebody assigns it.
 */
#include "platform/services/Friends.h"

std::unique_ptr<Friends>& TheFriends() {
    static std::unique_ptr<Friends> network;
    return network;
}
