// The testers' window on top of the game: the tree of nodes with the fields of their components, clocks and
// frame times. F1 shows and hides it if the setting testerTools allows it. Other parts of the game can add
// their own sheets.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "platform/scene/Node.h"

struct SDL_Window;
union SDL_Event;

class DebugWindow {
  public:
    DebugWindow(SDL_Window* window, void* graphics);
    ~DebugWindow();

    bool shown = false;
    bool Handle(const SDL_Event& event);  // true if the event was for this window, not for the game
    void Draw();

    struct Panel {
        std::string title;
        std::function<void()> draw;  // with Dear ImGui
    };
    static std::vector<Panel>& Panels();

  private:
    void Clocks();
    void Tree(Node& node);
    void Selected();

    Ref<Node> selected;
    std::vector<float> frames;  // milliseconds
    size_t frame = 0;
};
