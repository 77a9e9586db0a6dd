// Whether the game must still wait for the player to accept the privacy policy. Until then, ad networks and the game
// server may learn nothing about them.
#pragma once

bool MustAcceptPolicy();
