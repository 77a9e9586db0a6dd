// The player's switch for all notifications while the game is closed: the game's own and those from its makers.
#pragma once

bool AreNotificationsOn();
void ToggleNotifications();
