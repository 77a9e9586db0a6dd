// Pictures and songs that are not shipped with the game: worlds, restaurants and parts of the resort.
#pragma once

namespace Packs {
// Opens all packs as the content build left them, without any download: for tests, measurements and pictures.
void UseBuilt();
}  // namespace Packs
