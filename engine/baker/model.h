#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/baker/shade.h"
#include "engine/baker/shape.h"
#include "engine/math/rect.h"
#include "engine/rendering/mesh.h"

namespace engine {

namespace baker {

struct JointRecipe {
  static void Describe(TypeBuilder<JointRecipe>& type);
  std::string Name, Parent;
  Vec3 At{0};  // metres from its parent
};

}  // namespace baker

// The recipe of a mesh: solids with colours, and joints that move them. The build bakes it; a recipe that was not baked
// yet is put together without its shade.
class Model final : public Mesh {
 public:
  static void Describe(TypeBuilder<Model>& type);

  std::vector<baker::JointRecipe> Skeleton;  // parents first
  baker::Shapes Parts;
  baker::SeenFrom Seen = baker::SeenFrom::Around;
  std::vector<float> DetailFrom;  // metres from the camera at which a coarser form takes over; none: always the finest
  std::vector<float> SplitAt;  // x: close by, what lies on either side is drawn only when it is in view
  float ShadeReach = 1.6f;  // metres: how far corners darken each other
  bool Sunlit = true;  // bakes the shadows of its parts on each other; not for what moves
  std::optional<Vec4> ShadowSheet;  // [left, near, right, far] of the ground that takes its shadows, metres
  int Seed = 1;  // another one rolls the dice anew
  std::vector<std::string> Themes;  // names of those that use it; none: all. Only for these it is baked

  void OnLoad() override { ReadLater(); }
  void CheckContent(const Reader& reader) const;

  bool DependsOnTheme() const;
  bool UsedIn(const Theme& theme) const;
  std::uint64_t KeyOf(const Theme* theme) const;  // changes with all that baking depends on
  MeshGeometry Bake(const Theme* theme, bool shade = true, std::vector<std::string>* complaints = nullptr) const;
  std::filesystem::path BakedFile(const Theme* theme) const;  // null when it looks the same everywhere

 private:
  baker::MeshBuilder Assemble(const Theme* theme, int detail, std::vector<std::string>* complaints = nullptr,
                              bool* usedTheme = nullptr) const;
  void ReadGeometry() override;
  MeshGeometry ReadAgain() const override;
  MeshGeometry ReadOrBake(const std::filesystem::path& file, const Theme* theme) const;
  std::optional<MeshGeometry> Dressed(const Theme& theme) override;
  std::filesystem::path FileFor(const Theme* theme) const;  // of what is baked, the best for it; empty when nothing is

  std::filesystem::path source_;  // that its geometry was read from before it wore a theme
};

}  // namespace engine
