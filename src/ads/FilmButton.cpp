/*
 * Connects a tap to WatchForGift() with the configured offer, after checking what is left of the
 * shop's films; with none left, it shows a note at the button.
 */
#include "ads/FilmButton.h"

#include "ads/FilmGift.h"
#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "platform/text/Language.h"
#include "platform/widgets/Button.h"
#include "popups/Note.h"
#include "state/FilmsToday.h"

REGISTER_COMPONENT(FilmButton);

void FilmButton::Fields(FieldList& f) { f("offer", offer); }

void FilmButton::OnCreate() {
    node().Add<Button>().OnClick.Set([this] {
        AudioManage::PlayButtonClick();
        if (FilmsOfShop.Left() > 0) WatchForGift(offer);
        else ShowNote(Translate("WatchLimit"), node());
    });
}
