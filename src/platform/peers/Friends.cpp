/*
 * Holds the one Friends object, null until somebody installs one.
 */
#include "platform/peers/Friends.h"

std::unique_ptr<Friends>& TheFriends() {
    static std::unique_ptr<Friends> chosen;
    return chosen;
}
