/*
 * Holds the geometry of meshes, moves it to the graphics chip and draws instances of it from
 * there. A mesh may start unread, is read on first use, and can drop its vertices once PutOnChip
 * has uploaded them; corners_ tells where they are and source_ whether they can be read again.
 * Pieces and joints stay in memory through that. A mesh also keeps its forms for different themes:
 * the first theme changes the mesh itself, later ones get an entry in forms_.
 */
#include "engine/rendering/mesh.h"

#include <epoxy/gl.h>

#include <cmath>
#include <cstddef>
#include <utility>

#include "engine/data/assets.h"
#include "engine/loop/cost_of.h"
#include "engine/rendering/mesh_on_chip.h"
#include "engine/rendering/screen.h"
#include "engine/rendering/shaders.h"

namespace engine {

Mesh::Mesh() = default;
Mesh::Mesh(MeshGeometry geometry) { SetGeometry(std::move(geometry)); }
Mesh::~Mesh() = default;

void Mesh::SetGeometry(MeshGeometry geometry) {
  geometry_ = std::move(geometry);
  corners_ = Corners::Here;
  // The uploaded data belongs to the old geometry and has to be made anew.
  onChip_.reset();
  // Geometry without pieces gets a single one around all vertices, so code that walks Pieces()
  // needs no special case.
  if (geometry_.Pieces.empty() && !geometry_.Vertices.empty()) {
    Vec3 low = geometry_.Vertices[0].Position, high = low;
    for (const MeshVertex& vertex : geometry_.Vertices) {
      low = glm::min(low, vertex.Position);
      high = glm::max(high, vertex.Position);
    }
    MeshPiece all;
    all.IndexCount = static_cast<std::uint32_t>(geometry_.Indices.size());
    all.Bounds = Bounds::Between(low, high);
    geometry_.Pieces.push_back(all);
  }
  // Starts with the first piece, so that the default box takes no part in the union.
  bounds_ = geometry_.Pieces.empty() ? engine::Bounds{} : geometry_.Pieces[0].Bounds;
  for (const MeshPiece& piece : geometry_.Pieces) bounds_.Encapsulate(piece.Bounds);
}

// Sets cornersStay_ at each call, even while the vertices are still here, so that a later upload
// doesn't free those of a file mesh. With Source::None freed vertices can't come back, and the
// lists returned are empty.
const MeshGeometry& Mesh::Geometry() const {
  auto& self = const_cast<Mesh&>(Read());
  self.cornersStay_ = true;
  if (corners_ == Corners::OnChip && source_ == Source::File) {
    self.corners_ = Corners::Here;
    MeshGeometry again = ReadAgain();
    again.Pieces = std::move(self.geometry_.Pieces);
    self.geometry_ = std::move(again);
  }
  return geometry_;
}

// Finds or makes the form for a theme. An entry with a null Shape records that the theme changes
// nothing, so Dressed is not asked again.
Mesh& Mesh::FormFor(const Theme& theme) {
  for (const Form& form : forms_) {
    if (form.Theme == &theme) return form.Shape ? *form.Shape : *this;
  }
  const bool first = !theme_;
  // Set before Dressed runs, so Worn() already returns this theme there; for later themes it still
  // returns the first.
  if (first) theme_ = &theme;
  std::optional<MeshGeometry> geometry = Dressed(theme);
  if (first) {
    if (geometry) SetGeometry(std::move(*geometry));
    return *this;
  }
  forms_.push_back({&theme, geometry ? MakeOwned<Mesh>(std::move(*geometry)) : nullptr});
  return forms_.back().Shape ? *forms_.back().Shape : *this;
}

void Mesh::KeepOnlyFormsFor(const Theme& theme) {
  assets->EachLoaded([&](const std::string&, Object& asset) {
    auto* const mesh = dynamic_cast<Mesh*>(&asset);
    if (mesh && mesh->source_ == Source::File) mesh->KeepOnlyFormFor(theme);
  });
}
void Mesh::KeepOnlyFormFor(const Theme& theme) {
  std::erase_if(forms_, [&](const Form& form) { return form.Theme != &theme; });
  // The mesh itself has the wanted form, or has never been given one: nothing more to free.
  if (!theme_ || theme_ == &theme) return;
  // Never shown in this theme: back to the unread state, so that the next use reads the file and
  // In() dresses the mesh afresh.
  if (forms_.empty()) {
    geometry_ = {};
    corners_ = Corners::InFile;
    onChip_.reset();
    // The form becomes the mesh itself. If its Shape is null, the mesh already looks right and
    // stays as it is.
    theme_ = nullptr;
  } else if (const Owned<Mesh> shape = std::move(forms_[0].Shape)) {
    SetGeometry(std::move(shape->geometry_));
    // Must follow SetGeometry, which drops onChip_. Moving the data over saves a second upload.
    onChip_ = std::move(shape->onChip_);
    theme_ = &theme;
    forms_.clear();
    if (onChip_) LeaveToChip();
  }
}

int Mesh::TriangleCount() const {
  std::uint32_t indices = 0;
  for (const MeshPiece& piece : Pieces()) indices += piece.From == 0 && !piece.Shadow ? piece.IndexCount : 0;
  return static_cast<int>(indices / 3);
}

MeshInstance::MeshInstance(const Mat4& toWorld, std::uint32_t tint) : Tint(tint) {
  // The matrix is stored by columns, so this gathers its first three rows; the last is 0, 0, 0, 1
  // for a placement and is not sent.
  for (int row = 0; row < 3; ++row) Rows[row] = {toWorld[0][row], toWorld[1][row], toWorld[2][row], toWorld[3][row]};
  // Adding 4 keeps the number positive, between 2 and 6, so that the cast rounds down and the
  // remainder below works. Halfway between north and east gives 4.5: heading 4, part 0.5, and
  // weights of 128 for north and 127 for east.
  const float quarters = std::atan2(toWorld[2].x, toWorld[2].z) / (Pi / 2) + 4;  // turned to the right; 4 is north
  const int heading = static_cast<int>(quarters);
  const float part = quarters - static_cast<float>(heading);
  for (std::uint8_t& weight : Heading) weight = 0;
  Heading[heading % 4] = static_cast<std::uint8_t>(std::lround((1 - part) * 255));
  // The rest up to 255 instead of a second rounding, so that both weights add up to exactly 255.
  Heading[(heading + 1) % 4] = static_cast<std::uint8_t>(255 - Heading[heading % 4]);
}

// Below 65536 vertices the highest index is 65535, which fits 16 bits and halves the index buffer.
Mesh::OnChip::OnChip(const MeshGeometry& geometry) : shortIndices_(geometry.Vertices.size() < 65536) {
  const CostOf cost("new meshes");
  glGenVertexArrays(1, &array_);
  glBindVertexArray(array_);
  glGenBuffers(1, &vertices_);
  glBindBuffer(GL_ARRAY_BUFFER, vertices_);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(geometry.Vertices.size() * sizeof(MeshVertex)),
               geometry.Vertices.data(), GL_STATIC_DRAW);
  const auto read = [](GLuint place, GLint count, GLenum type, bool normalized, std::size_t offset) {
    glEnableVertexAttribArray(place);
    glVertexAttribPointer(place, count, type, normalized, sizeof(MeshVertex), reinterpret_cast<const void*>(offset));
  };
  read(Attribute::Position, 3, GL_FLOAT, false, offsetof(MeshVertex, Position));
  // Four bytes take in the neighbouring member as well: Glow follows Normal, and Shade follows
  // Colour.
  read(Attribute::Normal, 4, GL_BYTE, true, offsetof(MeshVertex, Normal));
  read(Attribute::Colour, 4, GL_UNSIGNED_BYTE, true, offsetof(MeshVertex, Colour));
  read(Attribute::Sun, 4, GL_UNSIGNED_BYTE, true, offsetof(MeshVertex, Sun));
  if (!geometry.Joints.empty()) read(Attribute::Joint, 1, GL_UNSIGNED_BYTE, false, offsetof(MeshVertex, Joint));
  if (!geometry.ShadowSheet.Empty()) read(Attribute::Uv, 2, GL_UNSIGNED_SHORT, true, offsetof(MeshVertex, Uv));
  // These advance once per instance rather than per vertex. Draw sets their pointers, as the
  // instances lie elsewhere at each call.
  for (const GLuint place : {Attribute::Row0, Attribute::Row1, Attribute::Row2, Attribute::Tint, Attribute::Heading}) {
    glEnableVertexAttribArray(place);
    glVertexAttribDivisor(place, 1);
  }

  glGenBuffers(1, &indices_);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
  if (shortIndices_) {
    const std::vector<std::uint16_t> small(geometry.Indices.begin(), geometry.Indices.end());
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(small.size() * 2), small.data(), GL_STATIC_DRAW);
  } else {
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(geometry.Indices.size() * 4), geometry.Indices.data(),
                 GL_STATIC_DRAW);
  }
  // Unbound so that later index buffer bindings don't change this vertex array.
  glBindVertexArray(0);
  if (!geometry.ShadowSheet.Empty()) {
    const Picture sheet = geometry.ShadowSheet;
    ShadowSheet = std::make_unique<Texture>(sheet.Width, sheet.Height, PixelFormat::Values);
    ShadowSheet->Update(0, 0, sheet.Width, sheet.Height, sheet.Pixels);
  }
}

Mesh::OnChip::~OnChip() {
  // A mesh can outlive the screen; the GL calls are skipped then.
  if (!screen) return;
  glDeleteVertexArrays(1, &array_);
  glDeleteBuffers(1, &vertices_);
  glDeleteBuffers(1, &indices_);
}

void Mesh::PutOnChip() {
  // Read() loads an unread mesh first. The upload has to come before LeaveToChip, which may empty
  // the vertices.
  onChip_ = std::make_unique<OnChip>(Read().geometry_);
  LeaveToChip();
}

void Mesh::LeaveToChip() {
  // Memory meshes have nowhere to read their vertices from again and keep them, as do file meshes
  // whose Geometry() was called.
  if (source_ == Source::Memory || (source_ == Source::File && cornersStay_)) return;
  corners_ = Corners::OnChip;
  // A new object, since lists that are only emptied keep their memory.
  geometry_ = MeshGeometry{.Vertices = {},
                           .Indices = {},
                           .Pieces = std::move(geometry_.Pieces),
                           .Joints = std::move(geometry_.Joints),
                           .ShadowSheet = {},
                           .ShadowArea = geometry_.ShadowArea};
}

// Expects the buffer with the MeshInstances to be bound to GL_ARRAY_BUFFER, since the attribute
// pointers take whatever is bound there. `offset` is where the first instance starts, in bytes.
void Mesh::OnChip::Draw(std::uint32_t firstIndex, std::uint32_t indices, std::size_t offset, int instances) const {
  glBindVertexArray(array_);
  const auto read = [&](GLuint place, GLint count, GLenum type, std::size_t member) {
    glVertexAttribPointer(place, count, type, type != GL_FLOAT, sizeof(MeshInstance),
                          reinterpret_cast<const void*>(offset + member));
  };
  for (int row = 0; row < 3; ++row)
    read(Attribute::Row0 + row, 4, GL_FLOAT, offsetof(MeshInstance, Rows) + row * sizeof(Vec4));
  read(Attribute::Tint, 4, GL_UNSIGNED_BYTE, offsetof(MeshInstance, Tint));
  read(Attribute::Heading, 4, GL_UNSIGNED_BYTE, offsetof(MeshInstance, Heading));
  // Bytes, not indices: index 300 lies at 600 with short indices and at 1200 with long ones.
  const std::size_t first = firstIndex * (shortIndices_ ? 2 : 4);
  glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(indices),
                          shortIndices_ ? GL_UNSIGNED_SHORT : GL_UNSIGNED_INT, reinterpret_cast<const void*>(first),
                          instances);
}

}  // namespace engine
