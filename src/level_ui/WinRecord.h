// What a win changes for good, apart from its prizes: progress, achievements, the piggy bank, and the counts that pace
// films, ratings and offers.
#pragma once

void RecordWin();

// What opens when the player goes on from the win screen. Looking also begins the count to the next one anew.
// Known: it was due, but the player has rated or bought already.
enum class AfterWin { Map, Rating, StarterPack, SpecialOffer, Known };
AfterWin TakeNextAfterWin(bool online);
