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
  std::int8_t Glow = -1;  // below 0: lit by the scene. 0 to 127: lit the same in every theme, and glows so much
  std::uint8_t Colour[3] = {255, 255, 255};
  std::uint8_t Shade = 255;  // how much light the surfaces around it let through
  std::uint8_t Sun[4] = {255, 255, 255, 255};  // how much sun reaches it on a road that leads north, east, south, west
  std::uint8_t Joint = 0;  // index of the joint that moves it
  std::uint8_t OnFloor = 0;  // 1: part of the floor, whose shade comes from shadow sheets
  std::uint8_t Unused[2] = {};
  std::uint16_t Uv[2] = {};  // 0 to 65535 for 0 to 1
};
static_assert(sizeof(MeshVertex) == 32);

struct MeshJoint {
  std::string Name;
  int Parent = -1;  // always before its children
  Vec3 Position{0};  // place at rest, measured from the parent; no joint is turned at rest
};

// Triangles that are drawn together, or not at all.
struct MeshPiece {
  std::uint32_t FirstIndex = 0, IndexCount = 0;
  engine::Bounds Bounds;
  float From = 0, To = 1e9f;  // metres from the camera between which it is drawn: near pieces have more detail
  bool Shadow = false;  // carries the shadow sheet instead of a surface
  bool Aside = false;  // faces away from the road: drawn only when the camera stands beside it
  std::uint8_t Unused[2] = {0, 0};  // the compiler's gap would be written to mesh files with random bytes
};

// The whole geometry of a mesh, in memory.
struct MeshGeometry {
  std::vector<MeshVertex> Vertices;
  std::vector<std::uint32_t> Indices;  // clockwise seen from outside
  std::vector<MeshPiece> Pieces;  // empty: the whole mesh is one piece
  std::vector<MeshJoint> Joints;  // only figures have joints, at most 48
  PackedPicture ShadowSheet;  // one channel for each heading
  Vec4 ShadowArea{0};  // [left, near, right, far] of the ground that the sheet covers, metres
};

// A shape that can be drawn. Those under assets/models are recipes; others are made at run time.
class Mesh : public DataAsset {
 public:
  Mesh();
  explicit Mesh(MeshGeometry geometry);
  ~Mesh() override;

  // A mesh from a file frees its vertices once the graphics chip has them. The next call reads the file again, and from
  // then on they stay. Drawing needs only Pieces().
  const MeshGeometry& Geometry() const;
  const std::vector<MeshPiece>& Pieces() const { return Read().geometry_.Pieces; }
  void SetGeometry(MeshGeometry geometry);  // seen from the next frame on

  // For meshes that are made at run time and only drawn: frees their vertices for good once the graphics chip has them.
  void KeepOnlyOnChip() { source_ = Source::None; }

  const engine::Bounds& Bounds() const { return Read().bounds_; }  // around all pieces, at rest
  const std::vector<MeshJoint>& Joints() const { return Read().geometry_.Joints; }
  int TriangleCount() const;  // number of triangles that are drawn close to the camera

  // The form that the mesh has in a theme; null: any. Meshes that take colours from the theme have a form for each,
  // which is read at the first call. All others look the same everywhere.
  Mesh& In(const Theme* theme) { return !theme || theme == theme_ ? *this : FormFor(*theme); }

  // Frees the forms that meshes have in all other themes; In() reads them again when needed. Not to be called while
  // MergedParts join a road, since they refer to forms.
  static void KeepOnlyFormsFor(const Theme& theme);

 protected:
  // The geometry in another theme; none when it looks the same. For the first theme asked for, the mesh itself is
  // changed.
  virtual std::optional<MeshGeometry> Dressed(const Theme& /*theme*/) { return {}; }
  // Reads the geometry when it is first needed: most meshes that are loaded with a land or a screen show much later, or
  // never.
  virtual void ReadGeometry() {}
  virtual MeshGeometry ReadAgain() const { return {}; }  // reads the geometry once more after its vertices were freed
  void ReadLater() {
    corners_ = Corners::InFile;
    source_ = Source::File;
  }
  bool IsRead() const { return corners_ != Corners::InFile; }
  // The theme whose form the mesh itself has; null before the first call of In.
  const Theme* Worn() const { return theme_; }

 private:
  friend class SceneDrawer;
  friend class Renderer;
  struct OnChip;  // the mesh's data on the graphics chip, made when the mesh is first drawn
  struct Form {
    const Theme* Theme;
    Owned<Mesh> Shape;  // null: looks like the mesh itself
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
  std::vector<Form> forms_;  // the mesh's forms in all other themes that it was shown in: few
  std::unique_ptr<OnChip> onChip_;
  enum class Corners : std::uint8_t { Here, InFile, OnChip } corners_ = Corners::Here;
  // From where freed vertices can be read again.
  enum class Source : std::uint8_t { Memory, File, None } source_ = Source::Memory;
  bool cornersStay_ = false;  // Geometry was called after the vertices were freed: from then on they stay in memory
};

}  // namespace engine
