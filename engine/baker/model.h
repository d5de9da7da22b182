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

// The recipe of a mesh: solids with colours, and joints that move them. The build bakes it; a recipe that is not baked
// yet is assembled without its shade.
class Model final : public Mesh {
 public:
  static void Describe(TypeBuilder<Model>& type);

  std::vector<baker::JointRecipe> Skeleton;  // parents first
  baker::Shapes Parts;
  baker::SeenFrom Seen = baker::SeenFrom::Around;
  std::vector<float> DetailFrom;  // metres from the camera at which a coarser form takes over; none: always the finest
  // X coordinates at which the nearest form is split, so that only the parts in view are drawn.
  std::vector<float> SplitAt;
  float ShadeReach = 1.6f;  // metres within which surfaces darken each other
  bool Sunlit = true;  // bakes the shadows that its parts cast on each other; false for models that move
  std::optional<Vec4> ShadowSheet;  // [left, near, right, far] of the ground that gets its shadows, metres
  int Seed = 1;  // another number gives other random details
  std::vector<std::string> Themes;  // names of the themes that use it, for which alone it is baked; none: all

  void OnLoad() override { ReadLater(); }
  void CheckContent(const Reader& reader) const;

  bool DependsOnTheme() const;
  bool UsedIn(const Theme& theme) const;
  std::uint64_t KeyOf(const Theme* theme) const;  // a hash of everything that baking depends on
  // `complaints` gets the faults of the recipe; null: faults are ignored.
  MeshGeometry Bake(const Theme* theme, bool shade = true, std::vector<std::string>* complaints = nullptr) const;
  std::filesystem::path BakedFile(const Theme* theme) const;  // null: the file for all themes

 private:
  baker::MeshBuilder Assemble(const Theme* theme, int detail, std::vector<std::string>* complaints = nullptr,
                              bool* usedTheme = nullptr) const;
  void ReadGeometry() override;
  MeshGeometry ReadAgain() const override;
  MeshGeometry ReadOrBake(const std::filesystem::path& file, const Theme* theme) const;
  std::optional<MeshGeometry> Dressed(const Theme& theme) override;
  // The best baked file for this theme; empty when there is none.
  std::filesystem::path FileFor(const Theme* theme) const;

  std::filesystem::path source_;  // the file that its geometry was read from before it was shown in a theme
};

}  // namespace engine
