#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/math/bounds.h"
#include "engine/rendering/packed_picture.h"

namespace engine {

class Theme;

// 32 bytes, as the shaders read them.
struct MeshVertex {
  Vec3 Position{0};
  std::int8_t Normal[3] = {0, 127, 0};
  std::int8_t Glow = -1;  // below 0: lit by the scene. 0 to 127: keeps its own light in every theme, and glows so much
  std::uint8_t Colour[3] = {255, 255, 255};
  std::uint8_t Shade = 255;  // what the corners around it let through
  std::uint8_t Sun[4] = {255, 255, 255, 255};  // how much sun reaches it on a road that leads north, east, south, west
  std::uint8_t Joint = 0;  // that moves it
  std::uint8_t OnFloor = 0;  // 1: one runs on it, and it takes its shade from shadow sheets
  std::uint8_t Unused[2] = {};
  std::uint16_t Uv[2] = {};  // 0 to 65535 for 0 to 1
};
static_assert(sizeof(MeshVertex) == 32);

struct MeshJoint {
  std::string Name;
  int Parent = -1;  // always before its children
  Vec3 Position{0};  // at rest, from the parent; no joint is turned at rest
};

// Triangles that are drawn together, or not at all.
struct MeshPiece {
  std::uint32_t FirstIndex = 0, IndexCount = 0;
  engine::Bounds Bounds;
  float From = 0, To = 1e9f;  // metres from the camera between which it is drawn: near pieces have more detail
  bool Shadow = false;  // carries the shadow sheet instead of a surface
  bool Aside = false;  // faces away from the road: drawn only when the camera stands beside it
};

// All that makes a shape, in memory.
struct MeshGeometry {
  std::vector<MeshVertex> Vertices;
  std::vector<std::uint32_t> Indices;  // clockwise seen from outside
  std::vector<MeshPiece> Pieces;  // none: all is one piece
  std::vector<MeshJoint> Joints;  // of a figure, at most 48
  PackedPicture ShadowSheet;  // one channel for each heading
  Vec4 ShadowArea{0};  // [left, near, right, far] of the ground that the sheet covers, metres
};

// A shape that can be drawn. Those under assets/models are recipes; others are made at run time.
class Mesh : public DataAsset {
 public:
  Mesh();
  explicit Mesh(MeshGeometry geometry);
  ~Mesh() override;

  // A recipe's corners leave this memory once the graphics chip has them. The first who asks for them here has their
  // file read again, and from then on they stay. To draw, the pieces are enough.
  const MeshGeometry& Geometry() const;
  const std::vector<MeshPiece>& Pieces() const { return Read().geometry_.Pieces; }
  void SetGeometry(MeshGeometry geometry);  // seen from the next frame on

  // For what is made at run time and only drawn: its corners leave for good.
  void KeepOnlyOnChip() { source_ = Source::None; }

  const engine::Bounds& Bounds() const { return Read().bounds_; }  // around all pieces, at rest
  const std::vector<MeshJoint>& Joints() const { return Read().geometry_.Joints; }
  int TriangleCount() const;  // of what is drawn close by

  // As it looks in that theme; null: in any. Recipes that take colours from the theme have a form for each, which is
  // read when it is first asked for. All others look the same everywhere.
  Mesh& In(const Theme* theme) { return !theme || theme == theme_ ? *this : FormFor(*theme); }

  // What recipes look like in all other themes leaves the memory, until somebody asks for it again. Not while a road is
  // being joined: it holds on to forms.
  static void KeepOnlyFormsFor(const Theme& theme);

 protected:
  // Its geometry in another theme; none when it looks as it does now. It changes itself for the first one asked for.
  virtual std::optional<MeshGeometry> Dressed(const Theme& /*theme*/) { return {}; }
  // Most that is loaded with a land or a screen is seen much later, or never: its geometry waits until somebody asks.
  virtual void ReadGeometry() {}
  virtual MeshGeometry ReadAgain() const { return {}; }  // as it is now, when its corners have left this memory
  void ReadLater() {
    corners_ = Corners::InFile;
    source_ = Source::File;
  }
  bool IsRead() const { return corners_ != Corners::InFile; }
  const Theme* Worn() const { return theme_; }  // by itself; null before the first was asked for

 private:
  friend class SceneDrawer;
  friend class Renderer;
  struct OnChip;  // what the graphics chip holds, made when it is first drawn
  struct Form {
    const Theme* Theme;
    Owned<Mesh> Shape;  // null: looks like this one
  };
  Mesh& FormFor(const Theme& theme);
  void KeepOnlyFormFor(const Theme& theme);
  const Mesh& Read() const {
    if (!IsRead()) const_cast<Mesh*>(this)->ReadGeometry();
    return *this;
  }
  void PutOnChip();
  void LeaveToChip();

  MeshGeometry geometry_;
  engine::Bounds bounds_;
  const Theme* theme_ = nullptr;
  std::vector<Form> forms_;  // few: in all other themes that were seen
  std::unique_ptr<OnChip> onChip_;
  enum class Corners : std::uint8_t { Here, InFile, OnChip } corners_ = Corners::Here;
  enum class Source : std::uint8_t { Memory, File, None } source_ = Source::Memory;  // who brings them back
  bool cornersStay_ = false;  // somebody has asked for them
};

}  // namespace engine
