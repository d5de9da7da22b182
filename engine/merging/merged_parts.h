#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "engine/rendering/mesh_renderer.h"

namespace engine {

// A mesh in its place among others.
struct PlacedPart {
  Ref<engine::Mesh> Mesh;  // as it looks in its theme
  Mat4 Pose{1};  // seen from the object that gathers the parts
  Vec3 Tint{1};  // of all that the scene lights
};

// Draws the still parts below its object in few calls. Every 12 m along its forward axis become one mesh, in strips and
// levels of detail, with one sheet for all the shade that the parts throw on the floor.
//
//   merged.AddPart(*look.Find<MeshRenderer>());  // in any order, a few each frame
//   merged.Close();                              // that was the last one: now they are joined, a little in each frame
//
// Parts are not seen until they are joined. When the object is switched off, all is forgotten and its memory freed; a
// renderer that is switched on again draws itself as before.
class MergedParts final : public Component {
 public:
  static void Describe(TypeBuilder<MergedParts>& type);

  // False when it has to go on drawing itself: figures, what is see-through or has materials.
  bool AddPart(MeshRenderer& part);
  // The same for a shape without an object. Tints multiply what the scene lights, as a renderer's do.
  void AddPart(Mesh& mesh, const Mat4& pose, Vec3 tint = One);
  void Close();

  // Joins on for about so long, at least one part; true when all are seen. Frames do it by themselves. While the player
  // waits anyway, call it until it is true.
  bool Step(double milliseconds);
  bool Done() const { return closed_ && !joining_; }
  void Release();  // as when the object is switched off

  float ShadeBefore = 3, ShadeAfter = 3;  // metres by which its shade reaches over the floor of its neighbours; 0: none

  void OnUpdate() override;
  void OnDisable() override { Release(); }

 private:
  Routine Join();
  void Show(std::size_t chunk, MeshGeometry geometry);

  float Unevenness_ = 0.04f;  // by how much copies of one stone differ in brightness
  float Slice_ = 0.5f;  // milliseconds a frame

  std::vector<PlacedPart> parts_;
  std::vector<Owned<Mesh>> meshes_;
  std::vector<Ref<MeshRenderer>> chunks_;  // kept for the next life of the object
  std::optional<Routine> joining_;
  bool closed_ = false;
  double until_ = 0;  // by the clock on the wall: this slice's end
  inline static constinit std::uint64_t lastFrame_ = 0;  // in which one of them joined on
};

}  // namespace engine
