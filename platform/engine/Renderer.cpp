/*
 * Gathers quads and triangles into one vertex and one index array and sends them to OpenGL ES in
 * as few calls as it can. The drawing methods call use first, which flushes when texture, blending
 * or grey changes or room runs out, and then append vertices already transformed to window units.
 * Changes of clip or scissor flush too, since they must not touch what was collected before. A
 * frame runs from begin to end; without a window, batches are still gathered and counted, but
 * nothing goes to the driver.
 */
#include "engine/Renderer.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <cstddef>
#include <stdexcept>
#include <vector>

#include "engine/Application.h"
#include "engine/SpriteFrame.h"
#include "engine/Texture2D.h"

namespace engine {

namespace {

// Maps window units to the -1 to 1 of OpenGL: in a window 800 wide, x 600 becomes 600 / 800 * 2 -
// 1 = 0.5.
constexpr char kVertexShader[] = R"(
attribute vec2 a_position;
attribute vec2 a_texture;
attribute vec4 a_color;
uniform vec2 u_window;
varying vec2 v_texture;
varying vec4 v_color;
void main() {
    gl_Position = vec4(a_position / u_window * 2.0 - 1.0, 0.0, 1.0);
    v_texture = a_texture;
    v_color = a_color;
})";

constexpr char kFragmentShader[] = R"(
precision mediump float;
uniform sampler2D u_picture;
varying vec2 v_texture;
varying vec4 v_color;
void main() {
    gl_FragColor = texture2D(u_picture, v_texture) * v_color;
})";

// The weights add up to 1, so white stays white, and as the colour is premultiplied the grey is
// too; alpha passes unchanged.
constexpr char kGreyFragmentShader[] = R"(
precision mediump float;
uniform sampler2D u_picture;
varying vec2 v_texture;
varying vec4 v_color;
void main() {
    vec4 color = texture2D(u_picture, v_texture) * v_color;
    gl_FragColor = vec4(vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), color.a);
})";

// Of one call.
constexpr size_t kMostVertices = 65536;
// A quad takes 4 vertices and 6 indices, so quads run out of vertices first: 16384 of them need
// 98304 indices. The limit on vertices is what 16-bit indices can address.
constexpr size_t kMostIndices = 4 * kMostVertices;
constexpr int kClipLevels = 8;  // one bit of the stencil each

GLuint compile(GLenum kind, const char* source) {
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (!good) throw std::runtime_error("the graphics driver refuses a shader");
    return shader;
}

struct Program {
    GLuint id = 0;
    GLint window = 0;  // the place of its u_window
};

Program link(const char* fragmentShader) {
    const GLuint program = glCreateProgram();
    glAttachShader(program, compile(GL_VERTEX_SHADER, kVertexShader));
    glAttachShader(program, compile(GL_FRAGMENT_SHADER, fragmentShader));
    // Places are fixed before linking, when they take effect. Both programs share them, so begin
    // sets up the attributes once for the two.
    glBindAttribLocation(program, 0, "a_position");
    glBindAttribLocation(program, 1, "a_texture");
    glBindAttribLocation(program, 2, "a_color");
    glLinkProgram(program);
    return {program, glGetUniformLocation(program, "u_window")};
}

// Textures hold premultiplied colours, so "source alpha" is already in them.
GLenum sourceFactor(uint32_t factor) { return factor == GL_SRC_ALPHA ? GL_ONE : factor; }

Color4 premultiplied(Color4 color) {
    if (color.a == 255) return color;
    // Adding 127 before the division rounds to the nearest: 255 at alpha 128 gives 32767 / 255,
    // cut to 128.
    const auto times = [&](int channel) { return static_cast<uint8_t>((channel * color.a + 127) / 255); };
    return {times(color.r), times(color.g), times(color.b), color.a};
}

// 255 counts as one, so multiplying with opaque white changes nothing.
Color4 multiplied(Color4 a, Color4 b) {
    const auto times = [](int x, int y) { return static_cast<uint8_t>((x * y + 127) / 255); };
    return {times(a.r, b.r), times(a.g, b.g), times(a.b, b.b), times(a.a, b.a)};
}

}  // namespace

struct Renderer::Impl {
    struct State {
        // A plain pointer that holds no reference: the texture must live until the batch is
        // flushed, because flush reads its id.
        const Texture2D* texture = nullptr;
        BlendMode blend;
        bool grey = false;
        bool operator==(const State&) const = default;
    };

    // Runs from begin rather than the constructor, as it needs a live OpenGL context. white also
    // marks the work as done and is set last, so a shader that throws leaves it to be tried again.
    void prepare() {
        if (white) return;
        program = link(kFragmentShader);
        greyProgram = link(kGreyFragmentShader);
        glGenBuffers(2, buffers);
        // Shapes without a texture use this single white pixel, which lets them share the ordinary
        // shader: white times a colour is that colour.
        white = Texture2D::create(Image{1, 1, {255, 255, 255, 255}});
    }

    Program program;
    Program greyProgram;  // apart, since working out the grey of every pixel takes long
    uint32_t buffers[2] = {};
    Ptr<Texture2D> white;
    Size window;
    State state;
    // The next call. Plain arrays: thousands of pictures a frame go through here.
    std::vector<Vertex> vertices = std::vector<Vertex>(kMostVertices);
    std::vector<uint16_t> indices = std::vector<uint16_t>(kMostIndices);
    size_t vertexCount = 0;
    size_t indexCount = 0;
    // How many nested clips are in force; it is also the bit that the next one takes.
    int clipLevel = 0;
    // Each entry is already cut to the one below it, so the last alone describes the whole
    // scissor.
    std::vector<Rect> scissors;
};

Renderer& Renderer::instance() {
    // Never deleted, so the reference stays good even while other static objects are destroyed.
    static auto* renderer = new Renderer;
    return *renderer;
}

Renderer::Renderer() : impl_(std::make_unique<Impl>()) {}
Renderer::~Renderer() = default;

void Renderer::begin(Size window) {
    transform_ = {};
    inherited_ = {};
    drawCalls_ = 0;
    impl_->window = window;
    if (!hasWindow()) return;
    impl_->prepare();
    const Rect area = drawingArea();
    glViewport(static_cast<GLint>(area.origin.x), static_cast<GLint>(area.origin.y),
               static_cast<GLsizei>(area.size.width), static_cast<GLsizei>(area.size.height));
    glClearColor(0, 0, 0, 1);
    // Clearing obeys the scissor, colour mask and stencil mask still set, so pushes and clips of
    // the last frame must have been closed by now.
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    glEnable(GL_BLEND);
    // A uniform belongs to one program, so both are told the window's size.
    for (const Program& program : {impl_->program, impl_->greyProgram}) {
        glUseProgram(program.id);
        glUniform2f(program.window, window.width, window.height);
    }
    glBindBuffer(GL_ARRAY_BUFFER, impl_->buffers[0]);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, impl_->buffers[1]);
    // The pointers refer to the array buffer bound at this moment, so the binding above has to
    // come first. Colours are bytes that the driver scales from 0..255 to 0..1.
    const auto attribute = [](GLuint place, GLint count, GLenum type, GLboolean normalize, size_t offset) {
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(place, count, type, normalize, sizeof(Vertex), reinterpret_cast<void*>(offset));
    };
    attribute(0, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, position));
    attribute(1, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, texture));
    attribute(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, offsetof(Vertex, color));
}

void Renderer::end() { flush(); }

void Renderer::flush() {
    Impl& impl = *impl_;
    if (impl.indexCount > 0) ++drawCalls_;
    if (impl.indexCount > 0 && hasWindow()) {
        const Texture2D* texture = impl.state.texture ? impl.state.texture : impl.white.get();
        glBindTexture(GL_TEXTURE_2D, texture->id());
        glBlendFunc(sourceFactor(impl.state.blend.source), impl.state.blend.destination);
        glUseProgram((impl.state.grey ? impl.greyProgram : impl.program).id);
        // Replaces the whole storage instead of overwriting it, so the driver needn't wait for an
        // earlier call that still reads the old data.
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(impl.vertexCount * sizeof(Vertex)),
                     impl.vertices.data(), GL_STREAM_DRAW);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(impl.indexCount * sizeof(uint16_t)),
                     impl.indices.data(), GL_STREAM_DRAW);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(impl.indexCount), GL_UNSIGNED_SHORT, nullptr);
    }
    // Emptied without a window too, or the arrays would never have room again.
    impl.vertexCount = 0;
    impl.indexCount = 0;
}

// Must come before anything is written to the arrays. The old batch is flushed while its own state
// still holds, and only then is the new state stored.
inline void Renderer::use(const Texture2D* texture, BlendMode blend, bool grey, size_t newVertices,
                          size_t newIndices) {
    const Impl::State wanted{texture, blend, grey};
    if (wanted == impl_->state && impl_->vertexCount + newVertices <= kMostVertices &&
        impl_->indexCount + newIndices <= kMostIndices)
        return;
    flush();
    impl_->state = wanted;
}

void Renderer::addQuad(Vec2 low, Vec2 high, const Vec2* cut, Color4 color) {
    const Transform transform = transform_;  // a copy, or it is read again after every corner written
    // Relies on use having made room for 4 vertices and 6 indices. Corners run lower left, lower
    // right, upper right, upper left; with 8 vertices present the triangles are 8, 9, 10 and 8,
    // 10, 11.
    Vertex* vertex = &impl_->vertices[impl_->vertexCount];
    vertex[0] = {transform.apply(low), cut[0], color};
    vertex[1] = {transform.apply({high.x, low.y}), cut[1], color};
    vertex[2] = {transform.apply(high), cut[2], color};
    vertex[3] = {transform.apply({low.x, high.y}), cut[3], color};
    uint16_t* index = &impl_->indices[impl_->indexCount];
    const auto first = static_cast<uint16_t>(impl_->vertexCount);
    index[0] = index[3] = first;
    index[1] = first + 1;
    index[2] = index[4] = first + 2;
    index[5] = first + 3;
    impl_->vertexCount += 4;
    impl_->indexCount += 6;
}

void Renderer::drawFrame(const SpriteFrame& frame, Rect place, BlendMode blend, bool flipX, bool flipY,
                         bool grey) {
    use(frame.texture(), blend, grey, 4, 6);
    // The visible part is in fractions of the place. A flip mirrors both edges and leaves the
    // texture corners alone, so the quad itself turns round: 0.1 to 0.7 becomes 0.9 to 0.3, which
    // in a place 100 wide covers 30 to 90 mirrored.
    const Rect part = frame.visible();
    float left = part.origin.x;
    float right = part.origin.x + part.size.width;
    float bottom = part.origin.y;
    float top = part.origin.y + part.size.height;
    if (flipX) {
        left = 1 - left;
        right = 1 - right;
    }
    if (flipY) {
        bottom = 1 - bottom;
        top = 1 - top;
    }
    const auto at = [&](float x, float y) {
        return place.origin + Vec2{x * place.size.width, y * place.size.height};
    };
    addQuad(at(left, bottom), at(right, top), frame.corners(), premultiplied(tint_));
}

void Renderer::drawSliced(const SpriteFrame& frame, Rect place, Rect slice, BlendMode blend) {
    const Size whole = frame.size();
    const float fromX[] = {0, slice.origin.x, slice.origin.x + slice.size.width, whole.width};
    const float fromY[] = {0, slice.origin.y, slice.origin.y + slice.size.height, whole.height};
    const Vec2* corners = frame.corners();
    Vertex vertices[16];
    std::vector<uint16_t> indices;
    for (int i = 0; i < 16; ++i) {
        const int column = i % 4, row = i / 4;
        // Borders keep their size; the two outer ones hang on the far edge.
        const float x = column < 2 ? fromX[column] : place.size.width - (whole.width - fromX[column]);
        const float y = row < 2 ? fromY[row] : place.size.height - (whole.height - fromY[row]);
        const Vec2 texture = corners[0] + (corners[1] - corners[0]) * (fromX[column] / whole.width) +
                             (corners[3] - corners[0]) * (fromY[row] / whole.height);
        vertices[i] = {place.origin + Vec2{x, y}, texture, {}};
        // The last column and row only close the cells before them. The other nine points each
        // start a cell, where +1 is the right neighbour, +4 the one above and +5 the one across.
        if (column == 3 || row == 3) continue;
        for (const int corner : {0, 1, 5, 0, 5, 4})
            indices.push_back(static_cast<uint16_t>(i + corner));
    }
    drawTriangles(frame.texture(), blend, vertices, indices);
}

void Renderer::drawRect(Rect place, Color4 color, BlendMode blend) {
    constexpr Vec2 kNoCut[4];
    use(nullptr, blend, false, 4, 6);
    addQuad(place.origin, place.origin + Vec2{place.size.width, place.size.height}, kNoCut,
            premultiplied(color));
}

void Renderer::drawTriangles(Texture2D* texture, BlendMode blend, std::span<const Vertex> vertices,
                             std::span<const uint16_t> indices) {
    // More than the empty arrays hold can't be drawn in one call, and writing it would run past
    // their end, so it is dropped whole.
    if (vertices.size() > kMostVertices || indices.size() > kMostIndices) return;
    use(texture, blend, false, vertices.size(), indices.size());
    // Read after use, which may have flushed and set the count back to 0. The caller's indices
    // count from its own first vertex: with 8 vertices present, index 2 becomes 10.
    const size_t first = impl_->vertexCount;
    for (const Vertex& vertex : vertices) {
        impl_->vertices[impl_->vertexCount++] = {transform_.apply(vertex.position), vertex.texture,
                                                 premultiplied(multiplied(vertex.color, tint_))};
    }
    for (const uint16_t index : indices)
        impl_->indices[impl_->indexCount++] = static_cast<uint16_t>(first + index);
}

// Level n of nested clipping lives in bit n: a pixel is inside when its bit and all lower ones are set.
void Renderer::beginStencil() {
    // What was collected so far belongs to the outer clip and has to be drawn under it.
    flush();
    if (!hasWindow() || impl_->clipLevel >= kClipLevels) return;
    const int bit = 1 << impl_->clipLevel;
    glEnable(GL_STENCIL_TEST);
    glStencilMask(bit);
    glClearStencil(0);
    glClear(GL_STENCIL_BUFFER_BIT);
    // At level 1, bit is 2: the test compares bit 0 alone, so the shape counts only inside the
    // outer clip, and the reference 3 written through mask 2 sets just bit 1. The clear above
    // obeys the same mask and spares the outer levels.
    glStencilFunc(GL_EQUAL, 2 * bit - 1, bit - 1);
    glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
}

void Renderer::endStencil() {
    // Sends the shape into the stencil while colours are still masked off; flushed later, it would
    // appear on the screen.
    flush();
    ++impl_->clipLevel;
    if (!hasWindow()) return;
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    applyClip();
}

void Renderer::endClip() {
    // The clipped content must be drawn before its level is dropped.
    flush();
    --impl_->clipLevel;
    if (hasWindow()) applyClip();
}

void Renderer::applyClip() {
    // Two levels give 3, so a pixel passes when bits 0 and 1 are both set. With no level left the
    // test is switched off.
    const int inside = (1 << impl_->clipLevel) - 1;
    glStencilMask(0xff);
    glStencilFunc(GL_EQUAL, inside, inside);
    glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
    if (inside == 0) glDisable(GL_STENCIL_TEST);
}

void Renderer::pushScissor(Rect world) {
    flush();
    if (!impl_->scissors.empty()) {
        const Rect outer = impl_->scissors.back();
        const float left = std::max(world.origin.x, outer.origin.x);
        const float bottom = std::max(world.origin.y, outer.origin.y);
        const float right = std::min(world.origin.x + world.size.width, outer.origin.x + outer.size.width);
        const float top = std::min(world.origin.y + world.size.height, outer.origin.y + outer.size.height);
        // Keeps the overlap of both: 80 to 150 within 0 to 100 leaves 80 to 100. Areas that don't
        // meet would give a negative size, which glScissor refuses, so it becomes 0 and nothing is
        // drawn.
        world = {{left, bottom}, {std::max(right - left, 0.0f), std::max(top - bottom, 0.0f)}};
    }
    impl_->scissors.push_back(world);
    applyScissor();
}

// Needs a matching pushScissor, since taking from an empty vector is undefined.
void Renderer::popScissor() {
    flush();
    impl_->scissors.pop_back();
    applyScissor();
}

void Renderer::applyScissor() {
    if (!hasWindow()) return;
    if (impl_->scissors.empty()) {
        glDisable(GL_SCISSOR_TEST);
        return;
    }
    const Rect world = impl_->scissors.back();
    const Rect area = drawingArea();
    // glScissor wants pixels of the surface, not window units: for a window 800 wide drawn 1600
    // wide from pixel 100, x 50 becomes 100 + 50 * 2 = 200.
    const float x = area.size.width / impl_->window.width;
    const float y = area.size.height / impl_->window.height;
    glEnable(GL_SCISSOR_TEST);
    glScissor(static_cast<GLint>(area.origin.x + world.origin.x * x),
              static_cast<GLint>(area.origin.y + world.origin.y * y),
              static_cast<GLsizei>(world.size.width * x + 0.5f),
              static_cast<GLsizei>(world.size.height * y + 0.5f));
}

}  // namespace engine
