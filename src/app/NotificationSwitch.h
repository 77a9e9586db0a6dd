// The player's setting for notifications while the game is closed: the game's own reminders and push messages.
#pragma once

bool AreNotificationsOn();
void ToggleNotifications();
