// Taps everything on a map, on the island and in each kitchen, and expects a sound at once. EveryScreenTest does the
// same in popups.
#include <gtest/gtest.h>

#include <functional>
#include <string>
#include <vector>

#include "kitchen/ItemClick.h"
#include "platform/sound/Sound.h"
#include "platform/widgets/Button.h"
#include "state/Restaurants.h"
#include "support/KitchenShift.h"
#include "support/OnTheIsland.h"
#include "support/QuietMap.h"

namespace {
// False for what only reacts to drags, such as the landscape, and for what can't be used now.
bool ReactsToTaps(const TouchTarget& target) {
    if (auto* button = dynamic_cast<const Button*>(&target)) return button->interactable;
    auto* place = dynamic_cast<const ItemClick*>(&target);
    return place && !place->IsInert();
}

// `open` opens the scene, and again whenever a tap has left it.
void ExpectSoundOfEveryTap(Playthrough& play, const std::function<void()>& open) {
    std::vector<Ref<TouchTarget>> targets;
    for (size_t i = 0; i == 0 || i < targets.size(); ++i) {
        if (i == 0 || !targets[i]) {
            open();
            targets.clear();
            for (auto* target : TheStage().Root().GetAllActive<TouchTarget>()) targets.emplace_back(target);
            ASSERT_GT(targets.size(), i);
        }
        if (!targets[i]->IsActiveAndEnabled() || !ReactsToTaps(*targets[i])) continue;
        const std::string path = targets[i]->node().Path();
        const bool mayOpenTooltip = targets[i]->node().Get<Button>() != nullptr;
        TheSound().TakePlayedClips();  // forgets earlier sounds
        targets[i]->OnTapped({});
        EXPECT_FALSE(TheSound().TakePlayedClips().empty()) << path;
        while (TopPopup() && !TopPopup()->IsClosing()) {
            TopPopup()->onClosed = {};
            TopPopup()->HidePopup();
        }
        play.Advance(mayOpenTooltip ? 2s : 0.1s);  // until it has closed
    }
}

using EveryTapOnTheMap = QuietMap;
using EveryTapOnTheIsland = OnTheIsland;
}  // namespace

TEST_F(EveryTapOnTheMap, IsHeard) {
    ExpectSoundOfEveryTap(play, [this] { OpenQuietMap(); });
}

TEST_F(EveryTapOnTheIsland, IsHeard) {
    ExpectSoundOfEveryTap(play, [this] { OpenWithPieces(2); });
}

TEST(EveryTapInAKitchen, IsHeard) {
    for (const Restaurant& restaurant : Restaurants) {
        SCOPED_TRACE(restaurant.theme);
        KitchenShift play(restaurant.id, restaurant.lastLevel, /*rank=*/1);
        ExpectSoundOfEveryTap(play, [] {});
    }
}
