#include "platform/draw/Renderer.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <stdexcept>
#include <string>
#include <utility>

#include "platform/draw/Page.h"
#include "platform/widgets/Input.h"

namespace {
constexpr int MaxHoles = 8;  // per overlay; further ones are ignored. Also the size of the shader's arrays
constexpr float HoleCornerRadius = 54;  // canvas units
// Per draw call. Software drivers split larger calls, often between the two triangles of a picture, which slows them
// down. Most pictures have 6 indices, so this is a multiple of 6.
constexpr size_t MaxIndices = 1020;

// `colour` must be the first output here and the first input of the fragment shader, because the fast path of
// Mesa's software driver expects it there.
const char* const PictureVertexShader = R"(
    uniform vec2 canvas;
    layout(location = 0) in vec2 position;
    layout(location = 1) in vec2 texel;
    layout(location = 2) in vec4 vertexColour;
    out vec4 colour;
    out vec2 textureCoordinates;
    uniform vec2 texelSize;
    void main() {
        gl_Position = vec4(position * 2.0 / canvas, 0.0, 1.0);
        textureCoordinates = texel * texelSize;
        colour = vertexColour;
    })";
const char* const PictureFragmentShader = R"(
    uniform sampler2D picture;
    in vec4 colour;
    in vec2 textureCoordinates;
    out vec4 result;
    void main() { result = colour * texture(picture, textureCoordinates); })";

// An overlay dims the whole screen except for its holes. Its four corners come from gl_VertexID, without a vertex
// buffer. The holes are rounded rectangles with a soft edge, 10 canvas units wide.
const char* const OverlayVertexShader = R"(
    uniform vec2 canvas;
    out vec2 position;
    void main() {
        vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
        gl_Position = vec4(corner, 0.0, 1.0);
        position = corner * canvas * 0.5;
    })";
const char* const OverlayFragmentShader = R"(
    uniform vec4 colour;
    out vec4 result;
    void main() { result = colour; })";
const char* const OverlayWithHolesFragmentShader = R"(
    uniform vec4 colour;
    uniform vec4 holes[8];   // centre and half size
    uniform float radii[8];  // of the corners
    uniform int holeCount;
    in vec2 position;
    out vec4 result;
    void main() {
        float opacity = 1.0;
        for (int i = 0; i < holeCount; ++i) {
            vec2 offset = abs(position - holes[i].xy) - holes[i].zw + radii[i];
            float signedDistance = length(max(offset, 0.0)) + min(max(offset.x, offset.y), 0.0) - radii[i];
            opacity *= smoothstep(-4.0, 6.0, signedDistance);
        }
        result = colour * opacity;
    })";

uint32_t CompileShader(GLenum type, const char* code) {
    const char* version =
        epoxy_is_desktop_gl() ? "#version 330 core\n" : "#version 300 es\nprecision highp float;\n";
    const char* sources[]{version, code};
    uint32_t shader = glCreateShader(type);
    glShaderSource(shader, 2, sources, nullptr);
    glCompileShader(shader);
    GLint compiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (compiled) return shader;
    std::string log(2000, '\0');
    glGetShaderInfoLog(shader, static_cast<GLsizei>(log.size()), nullptr, log.data());
    throw std::runtime_error("the graphics driver cannot compile a shader: " + std::string(log.c_str()));
}

uint32_t LinkProgram(const char* vertexCode, const char* fragmentCode) {
    uint32_t program = glCreateProgram();
    for (uint32_t shader :
         {CompileShader(GL_VERTEX_SHADER, vertexCode), CompileShader(GL_FRAGMENT_SHADER, fragmentCode)}) {
        glAttachShader(program, shader);
        glDeleteShader(shader);  // freed together with the program
    }
    glLinkProgram(program);
    return program;
}
}

Renderer::Renderer()
    : pictureProgram(LinkProgram(PictureVertexShader, PictureFragmentShader)),
      overlayProgram(LinkProgram(OverlayVertexShader, OverlayFragmentShader)),
      overlayWithHolesProgram(LinkProgram(OverlayVertexShader, OverlayWithHolesFragmentShader)) {
    glGenVertexArrays(1, &vertexArray);
    glGenBuffers(1, &vertexBuffer);
    glGenBuffers(1, &indexBuffer);
    texelSizeLocation = glGetUniformLocation(pictureProgram, "texelSize");
    // Not 2 or 4 pixels wide: Mesa's software driver compiles a separate program for powers of two.
    whiteTexture = Texture({3, 3, std::vector<uint8_t>(3 * 3 * 4, 255)});
}

void Renderer::Render(const Painter& painter, Rect area) {
    canvasSize = painter.clipRects[0].size;  // the first is the whole canvas
    viewport = area;
    auto commands = SortedCommands(painter);
    for (const DrawCommand* command : commands)
        if (command->page) command->page->Preload();  // all at the same time; GetTexture below waits for them
    Upload(painter, commands);

    glViewport(static_cast<int>(viewport.origin.x), static_cast<int>(viewport.origin.y),
               static_cast<int>(viewport.size.x), static_cast<int>(viewport.size.y));
    glEnable(GL_BLEND);
    // Colours are premultiplied with alpha. Blend::Add needs no other setting: Painter gives such vertices alpha 0.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glEnable(GL_SCISSOR_TEST);
    Texture::BeginFrame();
    batchCount = 0;
    currentProgram = 0;
    size_t drawnIndices = 0;  // so far
    for (size_t i = 0; i < commands.size(); ++batchCount) {
        const DrawCommand& command = *commands[i];
        SetScissor(painter.clipRects[static_cast<size_t>(command.clip)]);
        if (command.overlay >= 0) {
            DrawOverlay(painter.overlays[static_cast<size_t>(command.overlay)]);
            ++i;
            continue;
        }
        size_t batchSize = 0;  // in indices
        for (; i < commands.size() && command.CanBatchWith(*commands[i]); ++i)
            batchSize += commands[i]->indexCount;
        const Texture& texture = command.page      ? command.page->GetTexture()
                                 : command.texture ? *command.texture
                                                   : whiteTexture;
        if (currentProgram != pictureProgram) UseProgram(pictureProgram);
        texture.Bind(command.mipLevel);
        glUniform2f(texelSizeLocation, 1 / texture.Size().x, 1 / texture.Size().y);
        for (size_t end = drawnIndices + batchSize, callSize = 0; drawnIndices < end; drawnIndices += callSize) {
            callSize = std::min(end - drawnIndices, MaxIndices);
            glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(callSize), GL_UNSIGNED_INT,
                           reinterpret_cast<const void*>(drawnIndices * sizeof(uint32_t)));
        }
    }
    glDisable(GL_SCISSOR_TEST);
    if (TheInput().IsDown()) PreloadPagesNearScreen(painter);  // the player may be scrolling
    Page::EndFrame();
}

// Loads the atlas pages of pictures just outside the screen, so that maps scroll smoothly. Page::Preload reads the
// file in the background and returns true when that is done. At most one page per frame is then uploaded to the
// graphics card.
void Renderer::PreloadPagesNearScreen(const Painter& painter) {
    for (const DrawCommand& command : painter.commands)
        if (command.isNearScreen && command.page && command.page->Preload() && !command.page->IsUploaded())
            return void(command.page->GetTexture());  // uploads the page
}

std::vector<const Painter::DrawCommand*> Renderer::SortedCommands(const Painter& painter) {
    std::vector<const DrawCommand*> commands;
    for (const DrawCommand& command : painter.commands)
        if (command.indexCount > 0 || command.overlay >= 0) commands.push_back(&command);
    std::ranges::stable_sort(
        commands, {}, [](const DrawCommand* command) { return std::pair(command->layer, command->order); });
    return commands;
}

void Renderer::Upload(const Painter& painter, const std::vector<const DrawCommand*>& commands) {
    using Vertex = Painter::Vertex;
    std::vector<uint32_t> indices;  // in drawing order
    indices.reserve(painter.indices.size());
    for (const DrawCommand* command : commands)
        indices.insert(indices.end(), painter.indices.begin() + command->firstIndex,
                       painter.indices.begin() + command->firstIndex + command->indexCount);
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(painter.vertices.size() * sizeof(Vertex)),
                 painter.vertices.data(), GL_STREAM_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(uint32_t)),
                 indices.data(), GL_STREAM_DRAW);
    auto offset = [](size_t bytes) { return reinterpret_cast<const void*>(bytes); };
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), offset(offsetof(Vertex, position)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), offset(offsetof(Vertex, texel)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), offset(offsetof(Vertex, colour)));
    for (GLuint i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
}

void Renderer::UseProgram(uint32_t program) {
    glUseProgram(currentProgram = program);
    glUniform2f(glGetUniformLocation(program, "canvas"), canvasSize.x, canvasSize.y);
}

void Renderer::SetScissor(Rect area) {
    Vec2 pixelsPerUnit{viewport.size.x / canvasSize.x, viewport.size.y / canvasSize.y};
    // The origin of the canvas is the centre of the screen, that of the viewport its lower left corner.
    Vec2 low = (area.origin + canvasSize * 0.5f) * pixelsPerUnit, high = low + area.size * pixelsPerUnit;
    int x = static_cast<int>(std::lround(low.x)), y = static_cast<int>(std::lround(low.y));
    glScissor(static_cast<int>(viewport.origin.x) + x, static_cast<int>(viewport.origin.y) + y,
              static_cast<int>(std::lround(high.x)) - x, static_cast<int>(std::lround(high.y)) - y);
}

void Renderer::DrawOverlay(const Painter::Overlay& overlay) {
    uint32_t program = overlay.holes.empty() ? overlayProgram : overlayWithHolesProgram;
    auto location = [program](const std::string& name) { return glGetUniformLocation(program, name.c_str()); };
    UseProgram(program);
    Color c = overlay.colour;
    glUniform4f(location("colour"), c.r * c.a, c.g * c.a, c.b * c.a, c.a);
    int count = std::min(MaxHoles, static_cast<int>(overlay.holes.size()));
    if (count > 0) glUniform1i(location("holeCount"), count);
    for (int i = 0; i < count; ++i) {
        const Hole& hole = overlay.holes[static_cast<size_t>(i)];
        float maxRadius = std::min(hole.halfSize.x, hole.halfSize.y);
        std::string index = "[" + std::to_string(i) + "]";
        glUniform4f(location("holes" + index), hole.centre.x, hole.centre.y, hole.halfSize.x, hole.halfSize.y);
        glUniform1f(location("radii" + index), hole.isRound ? maxRadius : std::min(maxRadius, HoleCornerRadius));
    }
    glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
}
