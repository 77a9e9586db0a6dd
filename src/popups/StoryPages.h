// A story, told page by page. Each types its words over a drawn scene: a tap shows all of them at once, the next one turns
// the page. Several pages may share a scene and leave out parts of it. However the story ends, the map's music is back.
#pragma once
#include "popups/UIPopup.h"

class StoryPages : public UIPopup {
  public:
    void Next();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
    void OnClose() override;

  private:
    struct Page {
        Ref<Node> scene;  // a child with "story-text" and "next-page"
        std::string term;
        std::vector<std::string> without;
        int music = 0;  // a slot; 0 leaves what plays
        void Fields(FieldList& f);
    };
    void ShowPage();

    std::vector<Page> pages;
    size_t page = 0;
};
