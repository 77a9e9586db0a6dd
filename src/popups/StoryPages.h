// A story told page by page. Each page types out its text over a picture: one tap completes the text, the
// next one turns the page. Pages may share a picture and hide parts of it. When the story closes, the music of
// the maps and the resort plays again.
#pragma once
#include <string>
#include <vector>

#include "popups/UIPopup.h"

class StoryPages : public UIPopup {
  public:
    void Next();  // after a tap: completes the text, turns the page, or closes the story after the last page

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
    void OnClose() override;

  private:
    struct Page {
        Ref<Node> picture;  // contains "story-text" and "next-page", an arrow that appears once the text is complete
        std::string textKey;
        std::vector<Ref<Node>> hiddenParts;  // nodes of the picture that this page doesn't show
        int musicSlot = 0;                   // slot in the list of sounds; 0 keeps the current music
        void Fields(FieldList& f);
    };
    void ShowPage();

    std::vector<Page> pages;
    size_t pageIndex = 0;
};
