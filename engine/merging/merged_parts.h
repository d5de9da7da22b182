#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "engine/rendering/mesh_renderer.h"

namespace engine {

// A mesh and its place.
struct PlacedPart {
  Ref<engine::Mesh> Mesh;  // the form that the mesh has in its theme
  Mat4 Pose{1};  // place in the axes of the object with the MergedParts
  Vec3 Tint{1};  // multiplies all colours that the scene lights
};

// Draws the static parts below its object in few calls. Every 12 m along its forward axis become one mesh, in strips
// and levels of detail, with one sheet for all the shade that the parts cast on the floor.
//
//   merged.AddPart(*look.Find<MeshRenderer>());  // in any order, a few each frame
//   merged.Close();                              // that was the last one: now they are joined, a little in each frame
//
// Parts are invisible until they are joined. Deactivating the object forgets them all and frees their memory; a
// renderer that is enabled again draws itself as before.
class MergedParts final : public Component {
 public:
  static void Describe(TypeBuilder<MergedParts>& type);

  // False when the part must go on drawing itself: figures, and parts that are transparent or have materials.
  bool AddPart(MeshRenderer& part);
  // The same for a mesh without an object. `tint` multiplies the colours that the scene lights, as a renderer's does.
  void AddPart(Mesh& mesh, const Mat4& pose, Vec3 tint = One);
  void Close();

  // Joins parts for about this time, at least one; true when all are visible. Runs by itself in each frame. While the
  // player waits anyway, call it until it returns true.
  bool Step(double milliseconds);
  bool Done() const { return closed_ && !joining_; }
  void Release();  // forgets all parts, as deactivating the object does

  float ShadeBefore = 3, ShadeAfter = 3;  // metres by which its shade reaches over the floor of its neighbours; 0: none

  void OnUpdate() override;
  void OnDisable() override { Release(); }

 private:
  Routine Join();
  void Show(std::size_t chunk, MeshGeometry geometry);

  float Unevenness_ = 0.04f;  // by how much copies of one stone differ in brightness
  float Slice_ = 0.5f;  // milliseconds of work in each frame

  std::vector<PlacedPart> parts_;
  std::vector<Owned<Mesh>> meshes_;
  std::vector<Ref<MeshRenderer>> chunks_;  // reused when the object is activated again
  std::optional<Routine> joining_;
  bool closed_ = false;
  double until_ = 0;  // end of the current slice, in seconds of Time::Wall
  inline static constinit std::uint64_t lastFrame_ = 0;  // number of the frame in which one of them last worked
};

}  // namespace engine
