// The player's one switch for all that calls him back while the game is closed: its own invitations and what its makers send.
#pragma once

bool AreNoticesOn();
void SwitchNotices();
