#include "popups/StoryPages.h"

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Text.h"
#include "popups/Parts.h"
#include "popups/UIEffect.h"

REGISTER_COMPONENT(StoryPages);

void StoryPages::OnShow() { ShowPage(); }
void StoryPages::OnClose() { AudioManage::PlayMapMusic(); }  // the resort has the same music

void StoryPages::ShowPage() {
    const Page& current = pages.at(pageIndex);
    for (const Page& page : pages) {  // pages may share a picture, and each hides different parts of it
        page.picture->SetActive(false);
        for (const auto& part : page.hiddenParts) part->SetActive(true);
    }
    for (const auto& part : current.hiddenParts) part->SetActive(false);
    Node& text = *current.picture->Find("story-text");
    text.Get<Text>()->SetTextKey(current.textKey);
    // A UIEffect types out the text whenever the picture is activated, then shows the arrow.
    if (!text.Get<UIEffect>()) text.Add<UIEffect>().btnNext = current.picture->Find("next-page");
    current.picture->SetActive(true);
    if (pageIndex > 0)
        for (const auto& part : pages[pageIndex - 1].hiddenParts)
            if (part->IsActive()) FadeIn(*part);
    if (current.musicSlot > 0) AudioManage::PlayMusicSlot(current.musicSlot);
}

void StoryPages::Next() {
    if (IsClosing()) return;
    AudioManage::PlayButtonClick();
    auto* typing = pages.at(pageIndex).picture->Find("story-text")->Get<UIEffect>();
    if (!typing->IsComplete()) return typing->ShowAll();
    if (pageIndex + 1 == pages.size()) return HidePopup();  // the last page stays visible until it has closed
    ++pageIndex;
    ShowPage();
}

void StoryPages::Page::Fields(FieldList& f) {
    f("scene", picture);
    f("textKey", textKey);
    f("hiddenParts", hiddenParts);
    f("music", musicSlot);
}

void StoryPages::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("pages", pages);
    f.Action("Next", &StoryPages::Next);
}
