/*
 * Uploads a triangle list in one go and draws it batch by batch, choosing program, blending,
 * stencil mask and clip area for each. DrawOnScreen and DrawInWorld set up the transform and depth
 * state around the shared Draw, while DrawPass runs a picture through the grading program without
 * a list. Mask batches write to the stencil buffer, and later batches test against it, so the
 * order of batches matters. The methods switch GL state back after drawing instead of saving what
 * was there before.
 */
#include "engine/rendering/flat_drawer.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cmath>
#include <cstddef>

#include "engine/rendering/material.h"

namespace engine {
namespace {

// No material means Alpha. As colours already contain their alpha, the source factor is ONE: white
// at half alpha is stored as 0.5 and over a ground of 0.2 gives 0.5 + 0.2 * (1 - 0.5) = 0.6.
// Multiply leaves the ground unchanged where the source is fully transparent, since 0 + ground *
// (1 - 0) remains.
void SetBlend(const Material* material) {
  switch (material ? material->Blend() : Blend::Alpha) {  // textures are premultiplied
    case Blend::Solid: return glBlendFunc(GL_ONE, GL_ZERO);
    case Blend::Alpha: return glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    case Blend::Add: return glBlendFunc(GL_ONE, GL_ONE);
    case Blend::Multiply: return glBlendFunc(GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA);
  }
}

// Add writes 1 and Remove writes 0 into the stencil buffer with colour writes off, so mask shapes
// stay invisible. Inside then draws where the value is 1, the remaining kind where it is not.
// Masks don't count how often they overlap: a single Remove clears a pixel that two Adds have set.
void SetMask(Mask mask) {
  const bool draws = mask != Mask::Add && mask != Mask::Remove;
  glColorMask(draws, draws, draws, draws);
  if (mask == Mask::None) return glDisable(GL_STENCIL_TEST);
  glEnable(GL_STENCIL_TEST);
  glStencilFunc(draws ? (mask == Mask::Inside ? GL_EQUAL : GL_NOTEQUAL) : GL_ALWAYS, mask == Mask::Remove ? 0 : 1, 255);
  glStencilOp(GL_KEEP, GL_KEEP, draws ? GL_KEEP : GL_REPLACE);
}

// The top byte of a vertex colour is its alpha; one vertex below 255 is enough to keep blending
// on.
bool CoversAllBelow(const TriangleList& list, const FlatBatch& batch) {
  const auto first = list.Indices.begin() + batch.FirstIndex;
  return std::all_of(first, first + batch.IndexCount, [&](auto i) { return list.Vertices[i].Colour >> 24 == 255; });
}

struct Look {
  engine::Program Program = Program::Flat;
  Vec4 Value{0};  // the shader's uValue behind those for the place
};

// Shaders without a case here, Lit among them, are drawn as Flat with a zero value.
Look LookOf(const Material* material) {
  if (!material) return {};
  const ShaderValues& values = material->Values;
  switch (material->Shader()) {
    case Shader::Grey: return {Program::Grey, values.Vector("_TintColor")};
    case Shader::Line: return {Program::Line, values.Vector("_Progress")};
    case Shader::Frame: return {Program::Frame};
    default: return {};
  }
}

}  // namespace

FlatDrawer::FlatDrawer(Shaders& shaders) : shaders_(shaders), white_(std::make_unique<Texture>(1, 1)) {
  const std::uint8_t white[] = {255, 255, 255, 255};
  white_->Update(0, 0, 1, 1, white);
  glGenVertexArrays(1, &array_);
  glGenBuffers(1, &vertices_);
  glGenBuffers(1, &indices_);
  glBindVertexArray(array_);
  glBindBuffer(GL_ARRAY_BUFFER, vertices_);
  // The vertex array remembers this index buffer but not the GL_ARRAY_BUFFER binding, which is why
  // Draw binds vertices_ again and not indices_.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
  const auto read = [](GLuint place, GLint count, GLenum type, std::size_t offset) {
    glEnableVertexAttribArray(place);
    // Types other than float are normalized, so colour bytes of 0 to 255 arrive as 0 to 1.
    glVertexAttribPointer(place, count, type, type != GL_FLOAT, sizeof(FlatVertex),
                          reinterpret_cast<const void*>(offset));
  };
  read(Attribute::Position, 3, GL_FLOAT, offsetof(FlatVertex, Position));
  read(Attribute::Uv, 2, GL_FLOAT, offsetof(FlatVertex, Uv));
  read(Attribute::Colour, 4, GL_UNSIGNED_BYTE, offsetof(FlatVertex, Colour));
  glBindVertexArray(0);
}

FlatDrawer::~FlatDrawer() {
  glDeleteVertexArrays(1, &array_);
  glDeleteBuffers(1, &vertices_);
  glDeleteBuffers(1, &indices_);
}

// The list's origin is the lower left corner. With an area 1920 wide, x = 960 becomes 960 * 2 /
// 1920 - 1 = 0, the middle. Depth testing is off, so later batches cover earlier ones.
void FlatDrawer::DrawOnScreen(const TriangleList& list, Vec2 area, int width, int height) {
  Mat4 place(1);  // from the list's units to clip space, which goes from -1 to 1
  place[0].x = 2 / area.x;
  place[1].y = 2 / area.y;
  place[3] = {-1, -1, 0, 1};
  glDisable(GL_DEPTH_TEST);
  Draw(list, place, false, Vec2(width, height) / area);
  glEnable(GL_DEPTH_TEST);
}

void FlatDrawer::DrawInWorld(const TriangleList& list, const Mat4& toWorld) {
  // Depth is not written, so see-through triangles can't hide what is drawn behind them later.
  glDepthMask(GL_FALSE);
  Draw(list, toWorld, true, Vec2(0));
  glDepthMask(GL_TRUE);
}

// Limits drawing to `area`. False if no pixel of the picture lies in it.
static bool ClipTo(const Rect& area, Vec2 pixelsPerUnit) {
  // The upper limit keeps an unbounded clip area from overflowing the int conversion.
  const Vec2 low = glm::max(area.Min, Vec2(0)) * pixelsPerUnit, high = glm::min(area.Max, Vec2(1e5f)) * pixelsPerUnit;
  const int x = static_cast<int>(std::lround(low.x)), y = static_cast<int>(std::lround(low.y));
  // Rounds both edges and subtracts, rather than rounding the size, so that neighbouring areas
  // meet without a gap: at 1.5 pixels per unit, 10 to 21 becomes 15 to 32, and an area that starts
  // at 21 starts at pixel 32.
  const int width = static_cast<int>(std::lround(high.x)) - x, height = static_cast<int>(std::lround(high.y)) - y;
  if (width <= 0 || height <= 0) return false;
  glEnable(GL_SCISSOR_TEST);
  glScissor(x, y, width, height);
  return true;
}

void FlatDrawer::Draw(const TriangleList& list, const Mat4& place, bool inWorld, Vec2 pixelsPerUnit) {
  if (list.Empty()) return;
  glBindVertexArray(array_);
  glBindBuffer(GL_ARRAY_BUFFER, vertices_);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.Vertices.size() * sizeof(FlatVertex)),
               list.Vertices.data(), GL_STREAM_DRAW);
  // Goes to the index buffer of the bound vertex array, so array_ must be bound first.
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.Indices.size() * 4), list.Indices.data(),
               GL_STREAM_DRAW);
  glDisable(GL_CULL_FACE);
  // glm stores columns; after transposing, rows[0] to rows[2] are the first three rows of `place`.
  const Mat4 rows = glm::transpose(place);
  for (const FlatBatch& batch : list.Batches) {
    if (batch.IndexCount == 0) continue;
    const Texture* texture = batch.Texture;
    if (!texture && batch.Material) texture = batch.Material->Values.Texture("_MainTex");
    if (!inWorld && !ClipTo(batch.Clip, pixelsPerUnit)) continue;
    const float covered = batch.Mask == Mask::Add || batch.Mask == Mask::Remove ? 0.5f : 0;
    Look look = LookOf(batch.Material);
    // Plain untextured batches get Fill. Other programs keep their look and read the white texture
    // instead.
    if (!texture && look.Program == Program::Flat) look.Program = Program::Fill;
    if (!texture) texture = white_.get();
    shaders_.Use(look.Program);
    shaders_.SetValues({rows[0], rows[1], rows[2], Vec4(covered, inWorld ? 1 : 0, 0, 0), look.Value});
    SetBlend(batch.Material);
    // Without a material the blend is Alpha, which at full alpha merely replaces what is below, so
    // blending can be turned off.
    const bool solid = look.Program == Program::Fill && !batch.Material && CoversAllBelow(list, batch);
    solid ? glDisable(GL_BLEND) : glEnable(GL_BLEND);
    SetMask(batch.Mask);
    glBindTexture(GL_TEXTURE_2D, texture->Handle());
    // The offset is in bytes, at 4 per index.
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.IndexCount), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(std::size_t(batch.FirstIndex) * 4));
    ++Drawn.Calls;
    Drawn.Triangles += static_cast<int>(batch.IndexCount / 3);
  }
  // Colour writes and the scissor test also affect clearing, so a mask or clip area left over from
  // the last batch would spoil later drawing.
  SetMask(Mask::None);
  glDisable(GL_SCISSOR_TEST);
  glDisable(GL_BLEND);
  glEnable(GL_CULL_FACE);
}

void FlatDrawer::DrawPass(const Material& material, const Texture& picture) {
  const ShaderValues& values = material.Values;
  // A row that the material lacks falls back to the identity, which passes that colour channel
  // through unchanged.
  const auto row = [&](const char* name, Vec4 plain) { return values.Has(name) ? values.Vector(name) : plain; };
  shaders_.Use(Program::Grade);
  shaders_.SetValues({row("_Red", {1, 0, 0, 0}), row("_Green", {0, 1, 0, 0}), row("_Blue", {0, 0, 1, 0}),
                      values.Vector("_Vignette"), values.Vector("_Grain")});
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  glBindVertexArray(array_);
  glBindTexture(GL_TEXTURE_2D, picture.Handle());
  glDrawArrays(GL_TRIANGLES, 0, 3);
  glEnable(GL_CULL_FACE);
  glEnable(GL_DEPTH_TEST);
  ++Drawn.Calls;
}

}  // namespace engine
