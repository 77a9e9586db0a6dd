#include "platform/draw/Renderer.h"

#include <epoxy/gl.h>

#include <numeric>
#include <stdexcept>

#include "platform/draw/Page.h"
#include "platform/widgets/Input.h"

namespace {
constexpr int MaxHoles = 8;
// Per draw call: software drivers split larger ones in the middle of a picture.
constexpr size_t MaxIndices = 1020;

// The colour must come first: the fast path of Mesa's software driver takes the first of both for it.
const char* const PictureVertexShader = R"(
    uniform vec2 canvas;
    layout(location = 0) in vec2 at;
    layout(location = 1) in vec2 texel;
    layout(location = 2) in vec4 tint;
    out vec4 colour;
    out vec2 place;
    uniform vec2 texelSize;
    void main() {
        gl_Position = vec4(at * 2.0 / canvas, 0.0, 1.0);
        place = texel * texelSize;
        colour = tint;
    })";
const char* const PictureFragmentShader = R"(
    uniform sampler2D picture;
    in vec4 colour;
    in vec2 place;
    out vec4 result;
    void main() { result = colour * texture(picture, place); })";

const char* const VeilVertexShader = R"(
    uniform vec2 canvas;
    out vec2 place;
    void main() {
        vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
        gl_Position = vec4(corner, 0.0, 1.0);
        place = corner * canvas * 0.5;
    })";
const char* const VeilFragmentShader = R"(
    uniform vec4 colour;
    out vec4 result;
    void main() { result = colour; })";
const char* const HolesFragmentShader = R"(
    uniform vec4 colour;
    uniform vec4 holes[8];     // centre and half size
    uniform float rounding[8]; // of the corners
    uniform int holeCount;
    in vec2 place;
    out vec4 result;
    void main() {
        float cover = 1.0;
        for (int i = 0; i < holeCount; ++i) {
            vec2 beyond = abs(place - holes[i].xy) - holes[i].zw + rounding[i];
            float away = length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - rounding[i];
            cover *= smoothstep(-4.0, 6.0, away);
        }
        result = colour * cover;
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
    throw std::runtime_error("the graphics driver refuses a shader: " + std::string(log.c_str()));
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
    : pictures(LinkProgram(PictureVertexShader, PictureFragmentShader)),
      veil(LinkProgram(VeilVertexShader, VeilFragmentShader)),
      veilWithHoles(LinkProgram(VeilVertexShader, HolesFragmentShader)) {
    glGenVertexArrays(1, &array);
    glGenBuffers(1, &vertices);
    glGenBuffers(1, &indices);
    texelSize = glGetUniformLocation(pictures, "texelSize");
    white = Texture({3, 3, std::vector<uint8_t>(3 * 3 * 4, 255)});
}

void Renderer::Show(const Painter& frame, Rect screen) {
    canvas = frame.clipRects[0].size;
    onScreen = screen;
    auto commands = Sorted(frame);
    for (const DrawCommand* command : commands)
        if (command->page) command->page->ReadAhead();  // loads all pages in parallel
    Upload(frame, commands);

    glViewport(static_cast<int>(onScreen.origin.x), static_cast<int>(onScreen.origin.y),
               static_cast<int>(onScreen.size.x), static_cast<int>(onScreen.size.y));
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glEnable(GL_SCISSOR_TEST);
    Texture::BeginFrame();
    batches = 0;
    running = 0;
    size_t drawn = 0;  // indices drawn so far
    for (size_t i = 0; i < commands.size(); ++batches) {
        const DrawCommand& command = *commands[i];
        SetScissor(frame.clipRects[static_cast<size_t>(command.clip)]);
        if (command.veil >= 0) {
            DrawVeil(frame.veils[static_cast<size_t>(command.veil)]);
            ++i;
            continue;
        }
        size_t count = 0;
        for (; i < commands.size() && command.CanBatchWith(*commands[i]); ++i) count += commands[i]->count;
        const Texture& texture = command.page      ? command.page->GetTexture()
                                 : command.texture ? *command.texture
                                                   : white;
        if (running != pictures) Use(pictures);
        texture.Use(command.mipLevel);
        glUniform2f(texelSize, 1 / texture.Size().x, 1 / texture.Size().y);
        for (size_t end = drawn + count, batch = 0; drawn < end; drawn += batch) {
            batch = std::min(end - drawn, MaxIndices);
            glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch), GL_UNSIGNED_INT,
                           reinterpret_cast<const void*>(drawn * sizeof(uint32_t)));
        }
    }
    glDisable(GL_SCISSOR_TEST);
    if (TheInput().IsDown()) ReadWhatIsNear(frame);
    Page::EndFrame();
}

// Loads pages just outside the view while a finger is down, so that unseen parts of a map scroll smoothly. At
// most one page per frame goes to the graphics card.
void Renderer::ReadWhatIsNear(const Painter& frame) {
    for (const DrawCommand& command : frame.commands)
        if (command.isNear && command.page && command.page->ReadAhead() && !command.page->IsReady())
            return void(command.page->GetTexture());
}

std::vector<const Painter::DrawCommand*> Renderer::Sorted(const Painter& frame) {
    std::vector<const DrawCommand*> commands;
    for (const DrawCommand& command : frame.commands)
        if (command.count > 0 || command.veil >= 0) commands.push_back(&command);
    std::ranges::stable_sort(
        commands, {}, [](const DrawCommand* command) { return std::pair(command->layer, command->order); });
    return commands;
}

void Renderer::Upload(const Painter& frame, const std::vector<const DrawCommand*>& commands) {
    using Vertex = Painter::Vertex;
    std::vector<uint32_t> ordered;
    ordered.reserve(frame.indices.size());
    for (const DrawCommand* command : commands)
        ordered.insert(ordered.end(), frame.indices.begin() + command->first,
                       frame.indices.begin() + command->first + command->count);
    glBindVertexArray(array);
    glBindBuffer(GL_ARRAY_BUFFER, vertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(frame.vertices.size() * sizeof(Vertex)),
                 frame.vertices.data(), GL_STREAM_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(ordered.size() * sizeof(uint32_t)),
                 ordered.data(), GL_STREAM_DRAW);
    auto offset = [](size_t bytes) { return reinterpret_cast<const void*>(bytes); };
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), offset(offsetof(Vertex, position)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), offset(offsetof(Vertex, texel)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), offset(offsetof(Vertex, colour)));
    for (GLuint i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
}

void Renderer::Use(uint32_t program) {
    glUseProgram(running = program);
    glUniform2f(glGetUniformLocation(program, "canvas"), canvas.x, canvas.y);
}

void Renderer::SetScissor(Rect window) {
    Vec2 pixels{onScreen.size.x / canvas.x, onScreen.size.y / canvas.y};
    Vec2 low = (window.origin + canvas * 0.5f) * pixels, high = low + window.size * pixels;
    int x = static_cast<int>(std::lround(low.x)), y = static_cast<int>(std::lround(low.y));
    glScissor(static_cast<int>(onScreen.origin.x) + x, static_cast<int>(onScreen.origin.y) + y,
              static_cast<int>(std::lround(high.x)) - x, static_cast<int>(std::lround(high.y)) - y);
}

void Renderer::DrawVeil(const Painter::VeilLook& look) {
    uint32_t program = look.holes.empty() ? veil : veilWithHoles;
    auto location = [program](const std::string& name) { return glGetUniformLocation(program, name.c_str()); };
    Use(program);
    Color c = look.colour;
    glUniform4f(location("colour"), c.r * c.a, c.g * c.a, c.b * c.a, c.a);
    int count = std::min(MaxHoles, static_cast<int>(look.holes.size()));
    if (count > 0) glUniform1i(location("holeCount"), count);
    for (int i = 0; i < count; ++i) {
        const Hole& hole = look.holes[static_cast<size_t>(i)];
        float shorterHalf = std::min(hole.half.x, hole.half.y);
        std::string index = "[" + std::to_string(i) + "]";
        glUniform4f(location("holes" + index), hole.centre.x, hole.centre.y, hole.half.x, hole.half.y);
        glUniform1f(location("rounding" + index), hole.round ? shorterHalf : std::min(shorterHalf, 54.0f));
    }
    glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
}
