// For benchmarks that measure how long something takes to open, including its sprite sheets.
#pragma once
#include "platform/device/Window.h"
#include "platform/scene/Stage.h"

// Frees all sprite sheets, so that they are loaded from their files again.
inline void FreeSpriteSheets() {
    TheWindow().RecreateContext();
    // Lets the graphics driver compile its shaders for the new context. The game does this once, when it starts.
    TheStage().Open("Loading");
    for (int frame = 0; frame < 3; ++frame) {
        TheStage().Step();
        TheWindow().Draw();
        TheWindow().FinishDrawing();
    }
    TheStage().Close();
}
