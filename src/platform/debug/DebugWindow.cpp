#include "platform/debug/DebugWindow.h"

#include <SDL.h>
#include <backends/imgui_impl_opengl3.h>
#include <epoxy/gl.h>
#include <imgui.h>
#include <imgui_stdlib.h>
#if __has_include(<backends/imgui_impl_sdl2.h>)
#include <backends/imgui_impl_sdl2.h>
#else
#include <backends/imgui_impl_sdl.h>  // its name until Debian 12
#endif

#include "platform/base/Box.h"
#include "platform/device/Window.h"
#include "platform/draw/Picture.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"

DebugWindow::DebugWindow(SDL_Window* window, void* graphics) : frames(240) {
    ImGui::CreateContext();
    ImGui::GetIO().IniFilename = nullptr;
    ImGui_ImplSDL2_InitForOpenGL(window, graphics);
    ImGui_ImplOpenGL3_Init(epoxy_is_desktop_gl() ? "#version 330 core" : "#version 300 es");
}

DebugWindow::~DebugWindow() {
    ImGui_ImplOpenGL3_Shutdown();
    ImGui_ImplSDL2_Shutdown();
    ImGui::DestroyContext();
}

std::vector<DebugWindow::Panel>& DebugWindow::Panels() {
    static std::vector<Panel> panels;
    return panels;
}

bool DebugWindow::Handle(const SDL_Event& event) {
    if (!shown) return false;
    ImGui_ImplSDL2_ProcessEvent(&event);
    ImGuiIO& io = ImGui::GetIO();
    switch (event.type) {
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEWHEEL: return io.WantCaptureMouse;
        case SDL_TEXTINPUT: return io.WantTextInput;
        case SDL_KEYDOWN: return io.WantTextInput && event.key.keysym.sym != SDLK_F1;
        default: return false;
    }
}

void DebugWindow::Draw() {
    ImGui_ImplOpenGL3_NewFrame();
    ImGui_ImplSDL2_NewFrame();
    ImGui::NewFrame();
    ImGui::SetNextWindowSize({420, 560}, ImGuiCond_FirstUseEver);
    ImGui::SetNextWindowPos({10, 10}, ImGuiCond_FirstUseEver);
    if (ImGui::Begin("Skillet Legend", &shown) && ImGui::BeginTabBar("sheets")) {
        if (ImGui::BeginTabItem("Scene")) {
            ImGui::BeginChild("tree", {0, ImGui::GetContentRegionAvail().y * 0.5f});
            Tree(TheStage().Root());
            Tree(TheStage().Persistent());
            ImGui::EndChild();
            ImGui::Separator();
            ImGui::BeginChild("selected");
            if (selected) Selected();
            ImGui::EndChild();
            ImGui::EndTabItem();
        }
        if (ImGui::BeginTabItem("Clocks")) {
            Clocks();
            ImGui::EndTabItem();
        }
        for (Panel& panel : Panels())
            if (ImGui::BeginTabItem(panel.title.c_str())) {
                Stage::Guard(nullptr, panel.draw);
                ImGui::EndTabItem();
            }
        ImGui::EndTabBar();
    }
    ImGui::End();
    ImGui::Render();
    ImGui_ImplOpenGL3_RenderDrawData(ImGui::GetDrawData());
}

void DebugWindow::Clocks() {
    Stage& stage = TheStage();
    const Window& window = TheWindow();
    frames[frame++ % frames.size()] = window.frameTimes.steps + window.frameTimes.drawing;
    ImGui::PlotLines("", frames.data(), static_cast<int>(frames.size()),
                     static_cast<int>(frame % frames.size()), "milliseconds a frame", 0, 20, {-1, 100});
    ImGui::Text("steps %.2f ms, drawing %.2f ms in %d batches, %.0f frames a second", window.frameTimes.steps,
                window.frameTimes.drawing, window.Batches(), ImGui::GetIO().Framerate);
    ImGui::Text("game time %.2f s, real time %.2f s, step %llu", stage.gameTime, stage.realTime,
                static_cast<unsigned long long>(stage.steps));
    ImGui::SliderFloat("speed", &stage.timeScale, 0, 10, "%.2f", ImGuiSliderFlags_Logarithmic);
    for (float speed : {0.0f, 0.1f, 1.0f, 4.0f}) {
        if (ImGui::Button(("x " + std::to_string(speed).substr(0, 3)).c_str())) stage.timeScale = speed;
        ImGui::SameLine();
    }
    ImGui::NewLine();
}

void DebugWindow::Tree(Node& node) {
    int flags = ImGuiTreeNodeFlags_OpenOnArrow | ImGuiTreeNodeFlags_SpanAvailWidth;
    if (node.ChildCount() == 0) flags |= ImGuiTreeNodeFlags_Leaf;
    if (selected == &node) flags |= ImGuiTreeNodeFlags_Selected;
    if (!node.Parent()) flags |= ImGuiTreeNodeFlags_DefaultOpen;
    ImGui::PushStyleColor(ImGuiCol_Text,
                          ImGui::GetStyleColorVec4(node.IsActive() ? ImGuiCol_Text : ImGuiCol_TextDisabled));
    bool open = ImGui::TreeNodeEx(&node, flags, "%s", node.name.empty() ? "-" : node.name.c_str());
    ImGui::PopStyleColor();
    if (ImGui::IsItemClicked()) selected = Ref<Node>(&node);
    if (!open) return;
    for (Node* child : node.Children()) Tree(*child);
    ImGui::TreePop();
}

static void DrawField(const FieldList::Field& field) {
    auto is = [&](const std::type_info& type) { return *field.type == type; };
    if (is(typeid(bool))) ImGui::Checkbox(field.name, static_cast<bool*>(field.place));
    else if (is(typeid(int))) ImGui::DragInt(field.name, static_cast<int*>(field.place), 0.2f);
    else if (is(typeid(float))) ImGui::DragFloat(field.name, static_cast<float*>(field.place), 0.2f);
    else if (is(typeid(Vec2))) ImGui::DragFloat2(field.name, static_cast<float*>(field.place));
    else if (is(typeid(Color))) ImGui::ColorEdit4(field.name, static_cast<float*>(field.place));
    else if (is(typeid(std::string))) ImGui::InputText(field.name, static_cast<std::string*>(field.place));
    else if (is(typeid(Picture)))
        ImGui::LabelText(field.name, "%s", static_cast<Picture*>(field.place)->Name().c_str());
    else ImGui::LabelText(field.name, "...");
}

void DebugWindow::Selected() {
    Node& node = *selected;
    ImGui::TextUnformatted(node.Path().c_str());
    bool on = node.IsSwitchedOn();
    if (ImGui::Checkbox("active", &on)) node.SetActive(on);
    ImGui::DragFloat2("at", &node.position.x);
    ImGui::DragFloat2("size", &node.size.x);
    ImGui::DragFloat2("scale", &node.scale.x, 0.01f);
    ImGui::DragFloat("rotation", &node.rotation);
    ImGui::ColorEdit4("colour", &node.colour.r);
    ImGui::SliderFloat("opacity", &node.opacity, 0, 1);
    for (auto& component : node.Components()) {
        ImGui::PushID(component.get());
        if (ImGui::CollapsingHeader(NameOfType(typeid(*component)).c_str(), ImGuiTreeNodeFlags_DefaultOpen)) {
            FieldList list(component.get());
            component->Fields(list);
            for (auto& field : list.fields) DrawField(field);
            for (auto& call : list.calls)
                if (ImGui::Button(call.name)) TheStage().AtStepEnd([run = call.run] { run(""); });
        }
        ImGui::PopID();
    }
    Box box;
    box.Add(node.ToCanvas(), node.Bounds());
    Rect onScreen = TheWindow().OnScreen(box.Area());
    ImVec2 scale = ImGui::GetIO().DisplayFramebufferScale;
    ImGui::GetBackgroundDrawList()->AddRect(
        {onScreen.origin.x / scale.x, onScreen.origin.y / scale.y},
        {(onScreen.origin.x + onScreen.size.x) / scale.x, (onScreen.origin.y + onScreen.size.y) / scale.y},
        IM_COL32(255, 60, 160, 255), 0, 0, 2);
}
