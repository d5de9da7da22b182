#pragma once
#include <cstdint>
#include <tuple>
#include <vector>

#include "engine/rendering/mesh_on_chip.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/shaders.h"
#include "engine/rendering/view.h"

namespace engine {

class Camera;
class FigureRenderer;

// Draws the meshes that a camera sees: equal ones together, near ones first.
class SceneDrawer {
 public:
  explicit SceneDrawer(Shaders& shaders);
  ~SceneDrawer();

  // Finds the meshes in view, and uploads what the draws below share.
  void Begin(const Camera& camera);
  // Shows only the mesh `alone`, at these places, without the world's bend and in the light and air of `air`.
  void Begin(const View& view, const Mat4& toClip, const Surroundings& air, const Mesh* alone,
             const std::vector<Mat4>& places);
  bool PutOnChip(Mesh& mesh);  // uploads a mesh ahead of its first picture; false when the graphics chip has it already
  void DrawSolid();
  void DrawShadows(const std::vector<BlobShadow>& blobs);
  void DrawGlass();

  Renderer::DrawCounts Drawn;  // counted up by all draws

 private:
  struct Item {  // one piece of one renderer, with one material
    Program Program;
    const engine::Material* Material = nullptr;
    const Mesh* Mesh;
    const FigureRenderer* Figure = nullptr;  // has joints of its own, so it is drawn alone
    std::uint32_t Piece = 0;
    bool Mirrored = false;  // turned inside out by a negative scale
    float Distance = 0;
    MeshInstance Instance;

    // Items that are equal in these can share one draw call.
    auto Run() const { return std::tie(Program, Material, Mesh, Piece, Mirrored); }
  };
  using Items = std::vector<Item>;

  void SetCamera(const Mat4& toClip, const View& view, const Surroundings& air, bool bent);
  void Collect(const MeshRenderer& renderer);
  bool Sees(const Bounds& box) const;
  void Upload(Items& items);
  static bool GoesOnWith(const Item& first, const Item& next);
  void GroupIntoRuns(const Items& items);
  void SortRuns(const Items& items);
  void UseMaterial(const Item& item);
  void DrawRuns(const Items& items);
  void UseJoints(const FigureRenderer& figure);
  void DrawShapedShadow(const BlobShadow& shadow);

  Shaders& shaders_;
  std::uint32_t cameraBlock_ = 0, jointBlock_ = 0, instances_ = 0;
  Vec4 planes_[6];  // left, right, bottom, top, near, far
  float bendDown_ = 0, bendAside_ = 0;
  bool flat_ = false;  // an orthographic camera: all distances count as 0
  Vec3 eye_{0};
  Items solid_, shadows_, glass_;
  std::vector<MeshInstance> packed_;
  struct Run {
    std::size_t First, Count;  // equal items side by side
    std::uint32_t Indices;  // number of indices of one item, with the pieces that follow it directly in its mesh
  };
  std::vector<Run> runs_;  // each is drawn in one call
  std::unique_ptr<Mesh> blob_;
};

}  // namespace engine
