// The debug window on top of the game, for testers. One tab shows the scene tree and lets testers edit the selected
// node, another shows frame times and changes the game's speed. Other parts of the game can add tabs of their own.
// F1 shows and hides the window if the setting testerTools is on.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "platform/scene/Node.h"

struct SDL_Window;
union SDL_Event;

class DebugWindow {
  public:
    DebugWindow(SDL_Window* window, void* glContext);
    ~DebugWindow();

    bool shown = false;
    bool HandleEvent(const SDL_Event& event);  // true if the event was for this window, not for the game
    void Draw();

    struct Tab {
        std::string title;
        std::function<void()> draw;  // calls Dear ImGui
    };
    static std::vector<Tab>& Tabs();  // the additional tabs; add yours here

  private:
    void DrawClocks();
    void DrawTree(Node& node);
    void DrawSelectedNode();

    Ref<Node> selected;
    std::vector<float> recentFrameTimes;  // milliseconds; a ring buffer
    size_t recordedFrames = 0;
};
