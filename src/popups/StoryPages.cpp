#include "popups/StoryPages.h"

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Text.h"
#include "popups/UIEffect.h"

REGISTER_COMPONENT(StoryPages);

namespace {
constexpr int MapMusic = 9;
}

void StoryPages::OnShow() { ShowPage(); }
void StoryPages::OnClose() { AudioManage::PlayMusicSlot(MapMusic, true); }

void StoryPages::ShowPage() {
    const Page& now = pages.at(page);
    for (const Page& one : pages) {
        one.scene->SetActive(false);
        for (const std::string& name : one.without) one.scene->Find(name)->SetActive(true);
    }
    for (const std::string& name : now.without) now.scene->Find(name)->SetActive(false);
    Node& words = *now.scene->Find("story-text");
    words.Get<Text>()->SayTerm(now.term);
    if (!words.Get<UIEffect>()) words.Add<UIEffect>().btnNext = now.scene->Find("next-page");
    now.scene->SetActive(true);
    if (now.music > 0) AudioManage::PlayMusicSlot(now.music, true);
}

void StoryPages::Next() {
    if (IsClosing()) return;
    AudioManage::PlayButtonClick();
    auto* typing = pages.at(page).scene->Find("story-text")->Get<UIEffect>();
    if (!typing->IsComplete()) return typing->ShowAll();
    if (++page < pages.size()) ShowPage();
    else --page, HidePopup();
}

void StoryPages::Page::Fields(FieldList& f) {
    f("scene", scene);
    f("term", term);
    f("without", without);
    f("music", music);
}

void StoryPages::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("pages", pages);
    f.Action("Next", &StoryPages::Next);
}
