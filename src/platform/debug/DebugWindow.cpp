/*
 * Feeds SDL events to Dear ImGui and draws the testers' window over the game. HandleEvent passes
 * input on first, then Draw builds and renders one whole ImGui frame, in which the widgets react
 * to it. Clicking a node in the tree sets `selected`, and the lower half of that tab edits this
 * node in place, through pointers to its fields. As `selected` is a Ref, it becomes empty when the
 * node is removed.
 */
#include "platform/debug/DebugWindow.h"

#include <SDL.h>
#include <backends/imgui_impl_opengl3.h>
#include <epoxy/gl.h>
#include <imgui.h>
#include <imgui_stdlib.h>
#if __has_include(<backends/imgui_impl_sdl2.h>)
#include <backends/imgui_impl_sdl2.h>
#else
#include <backends/imgui_impl_sdl.h>  // the older name of this header, up to Debian 12
#endif

#include "platform/base/BoundingBox.h"
#include "platform/device/Window.h"
#include "platform/draw/Picture.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"

DebugWindow::DebugWindow(SDL_Window* window, void* glContext) : recentFrameTimes(240) {
    ImGui::CreateContext();
    // Without a file name, ImGui stores no layout, so each start uses the size and position set in
    // Draw.
    ImGui::GetIO().IniFilename = nullptr;
    ImGui_ImplSDL2_InitForOpenGL(window, glContext);
    // The shader version has to suit the context, so the OpenGL context must already be current
    // here.
    ImGui_ImplOpenGL3_Init(epoxy_is_desktop_gl() ? "#version 330 core" : "#version 300 es");
}

// The backends keep their state in the ImGui context, so the context must go last.
DebugWindow::~DebugWindow() {
    ImGui_ImplOpenGL3_Shutdown();
    ImGui_ImplSDL2_Shutdown();
    ImGui::DestroyContext();
}

// The list is created by the first call, so even code that runs during static initialisation can
// add a tab.
std::vector<DebugWindow::Tab>& DebugWindow::Tabs() {
    static std::vector<Tab> tabs;
    return tabs;
}

bool DebugWindow::HandleEvent(const SDL_Event& event) {
    if (!shown) return false;
    ImGui_ImplSDL2_ProcessEvent(&event);
    // ImGui updates its Want... flags in NewFrame, so they reflect the last frame drawn, not this
    // event.
    ImGuiIO& io = ImGui::GetIO();
    switch (event.type) {
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEWHEEL: return io.WantCaptureMouse;
        case SDL_TEXTINPUT: return io.WantTextInput;
        // F1 must reach the game even while the tester types, because it hides this window.
        case SDL_KEYDOWN: return io.WantTextInput && event.key.keysym.sym != SDLK_F1;
        default: return false;  // also for moves and releases: the game may have seen the press
    }
}

void DebugWindow::Draw() {
    ImGui_ImplOpenGL3_NewFrame();
    ImGui_ImplSDL2_NewFrame();
    // Needs the display size and input that the two backends have just supplied.
    ImGui::NewFrame();
    ImGui::SetNextWindowSize({420, 560}, ImGuiCond_FirstUseEver);
    ImGui::SetNextWindowPos({10, 10}, ImGuiCond_FirstUseEver);
    // The close button sets `shown` to false. Begin returns false for a collapsed window but still
    // needs its End, whereas EndTabBar and EndTabItem may only follow a true result.
    if (ImGui::Begin("Skillet Legend", &shown) && ImGui::BeginTabBar("tabs")) {
        if (ImGui::BeginTabItem("Scene")) {
            ImGui::BeginChild("tree", {0, ImGui::GetContentRegionAvail().y * 0.5f});
            DrawTree(TheStage().Root());
            DrawTree(TheStage().Persistent());  // nodes that belong to no scene
            ImGui::EndChild();
            ImGui::Separator();
            ImGui::BeginChild("selected");
            if (selected) DrawSelectedNode();
            ImGui::EndChild();
            ImGui::EndTabItem();
        }
        if (ImGui::BeginTabItem("Clocks")) {
            DrawClocks();
            ImGui::EndTabItem();
        }
        // A tab's `draw` must not add to Tabs(), because a growing vector would invalidate this
        // loop.
        for (Tab& tab : Tabs())
            if (ImGui::BeginTabItem(tab.title.c_str())) {
                Stage::CallAndLogErrors(/*owner=*/nullptr, tab.draw);
                ImGui::EndTabItem();
            }
        ImGui::EndTabBar();
    }
    ImGui::End();
    ImGui::Render();
    ImGui_ImplOpenGL3_RenderDrawData(ImGui::GetDrawData());
}

// Runs only while its tab is open, so the graph leaves out the frames in between.
void DebugWindow::DrawClocks() {
    Stage& stage = TheStage();
    const Window& window = TheWindow();
    // After the increment, the same remainder points to the oldest entry, where the plot starts.
    // With 240 entries and `recordedFrames` at 240, slot 0 is overwritten and the plot starts at
    // slot 1.
    recentFrameTimes[recordedFrames++ % recentFrameTimes.size()] =
        window.frameTimes.stepMilliseconds + window.frameTimes.drawMilliseconds;
    ImGui::PlotLines("", recentFrameTimes.data(), static_cast<int>(recentFrameTimes.size()),
                     static_cast<int>(recordedFrames % recentFrameTimes.size()), "milliseconds per frame", 0,
                     20, {-1, 100});
    ImGui::Text("steps %.2f ms, drawing %.2f ms in %d batches, %.0f frames per second",
                window.frameTimes.stepMilliseconds, window.frameTimes.drawMilliseconds, window.BatchCount(),
                ImGui::GetIO().Framerate);
    ImGui::Text("game time %.2f s, real time %.2f s, step %llu", stage.gameTime, stage.realTime,
                static_cast<unsigned long long>(stage.stepCount));
    ImGui::SliderFloat("speed", &stage.timeScale, 0, 10, "%.2f", ImGuiSliderFlags_Logarithmic);
    for (float speed : {0.0f, 0.1f, 1.0f, 4.0f}) {
        // Three characters are enough for these speeds: 0.1 becomes "0.100000" and then "0.1".
        if (ImGui::Button(("x " + std::to_string(speed).substr(0, 3)).c_str())) stage.timeScale = speed;
        ImGui::SameLine();
    }
    // Ends the row that the last SameLine left open.
    ImGui::NewLine();
}

void DebugWindow::DrawTree(Node& node) {
    int flags = ImGuiTreeNodeFlags_OpenOnArrow | ImGuiTreeNodeFlags_SpanAvailWidth;
    if (node.ChildCount() == 0) flags |= ImGuiTreeNodeFlags_Leaf;
    if (selected == &node) flags |= ImGuiTreeNodeFlags_Selected;
    if (!node.Parent()) flags |= ImGuiTreeNodeFlags_DefaultOpen;
    ImGui::PushStyleColor(ImGuiCol_Text,
                          ImGui::GetStyleColorVec4(node.IsActive() ? ImGuiCol_Text : ImGuiCol_TextDisabled));
    // The node's address serves as the ID, so nodes with equal names open and close independently.
    bool open = ImGui::TreeNodeEx(&node, flags, "%s", node.name.empty() ? "-" : node.name.c_str());
    ImGui::PopStyleColor();
    // Refers to the last item drawn, so it must come before the children are drawn.
    if (ImGui::IsItemClicked()) selected = Ref<Node>(&node);
    if (!open) return;
    for (Node* child : node.Children()) DrawTree(*child);
    ImGui::TreePop();
}

// Picks a widget by the exact type recorded with the address, which the casts rely on. Edits go
// straight into the component's memory. Pictures and types without a widget are shown read-only.
static void DrawField(const FieldList::Field& field) {
    auto hasType = [&](const std::type_info& type) { return *field.type == type; };
    if (hasType(typeid(bool))) ImGui::Checkbox(field.name, static_cast<bool*>(field.address));
    else if (hasType(typeid(int))) ImGui::DragInt(field.name, static_cast<int*>(field.address), 0.2f);
    else if (hasType(typeid(float))) ImGui::DragFloat(field.name, static_cast<float*>(field.address), 0.2f);
    else if (hasType(typeid(Vec2))) ImGui::DragFloat2(field.name, static_cast<float*>(field.address));
    else if (hasType(typeid(Color))) ImGui::ColorEdit4(field.name, static_cast<float*>(field.address));
    else if (hasType(typeid(std::string)))
        ImGui::InputText(field.name, static_cast<std::string*>(field.address));
    else if (hasType(typeid(Picture)))
        ImGui::LabelText(field.name, "%s", static_cast<Picture*>(field.address)->Name().c_str());
    else ImGui::LabelText(field.name, "...");
}

// `selected` must not be empty, or the dereference throws; Draw checks this first.
void DebugWindow::DrawSelectedNode() {
    Node& node = *selected;
    ImGui::TextUnformatted(node.Path().c_str());
    // The checkbox changes a copy, so that the new state goes through SetActive.
    bool isActive = node.IsSelfActive();
    if (ImGui::Checkbox("active", &isActive)) node.SetActive(isActive);
    // ImGui writes two floats starting at this address, so y must directly follow x.
    ImGui::DragFloat2("position", &node.position.x);
    ImGui::DragFloat2("size", &node.size.x);
    ImGui::DragFloat2("scale", &node.scale.x, 0.01f);
    ImGui::DragFloat("rotation", &node.rotation);
    ImGui::ColorEdit4("colour", &node.colour.r);
    ImGui::SliderFloat("opacity", &node.opacity, 0, 1);
    for (auto& component : node.Components()) {
        // Keeps widgets apart when several components have fields or actions with the same name.
        ImGui::PushID(component.get());
        if (ImGui::CollapsingHeader(NameOfType(typeid(*component)).c_str(), ImGuiTreeNodeFlags_DefaultOpen)) {
            // Filled anew in each frame, so the field addresses are used only while the component
            // is being listed.
            FieldList fieldList(component.get());
            component->Fields(fieldList);
            for (auto& field : fieldList.fields) DrawField(field);
            constexpr const char* NoArgument = "";
            // Actions run later, because they may remove the nodes and components that are being listed here.
            for (auto& action : fieldList.actions)
                if (ImGui::Button(action.name)) TheStage().AtStepEnd([run = action.run] { run(NoArgument); });
        }
        ImGui::PopID();
    }

    BoundingBox box;  // around the node; drawn as an outline
    box.Add(node.ToCanvas(), node.Bounds());
    // A Rect can't be rotated, so the outline of a rotated node is upright.
    Rect pixels = TheWindow().ToPixels(box.ToRect());
    ImVec2 scale = ImGui::GetIO().DisplayFramebufferScale;  // pixels per ImGui unit; above 1 on high-DPI screens
    // The background list lies behind ImGui's windows, so the outline never covers this one.
    // Pixels are divided by the scale: at 2, pixel 300 becomes 150.
    ImGui::GetBackgroundDrawList()->AddRect(
        {pixels.origin.x / scale.x, pixels.origin.y / scale.y},
        {(pixels.origin.x + pixels.size.x) / scale.x, (pixels.origin.y + pixels.size.y) / scale.y},
        IM_COL32(255, 60, 160, 255), 0, 0, 2);
}
