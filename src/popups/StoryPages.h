// A story told page by page. Each page types its text over a drawn scene: one tap completes the text, the next one turns the
// page. Pages may share a scene and leave out parts of it. However the story ends, the map's music plays again.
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
        std::string textKey;
        std::vector<std::string> without;
        int music = 0;  // slot to play; 0 keeps the current music
        void Fields(FieldList& f);
    };
    void ShowPage();

    std::vector<Page> pages;
    size_t page = 0;
};
