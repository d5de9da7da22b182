#pragma once
#include <cstdint>
#include <vector>

#include "engine/objects/component.h"
#include "engine/rendering/mesh_renderer.h"

namespace engine {

enum class DetailFade : std::uint8_t { None, CrossFade };
EnumNames<DetailFade> NamesOf(DetailFade);

struct DetailLevel {
  static void Describe(TypeBuilder<DetailLevel>& type);
  float ScreenHeight = 0.1f;  // part of the picture's height below which the next level takes over
  float FadeWidth = 0;  // part of that height over which the two mix
  std::vector<Ref<MeshRenderer>> Renderers;
};

// Levels of detail: shows one of several sets of meshes, by how large the object appears. Below the last level it is
// not drawn.
class DetailGroup final : public Component {
 public:
  static void Describe(TypeBuilder<DetailGroup>& type);

  const std::vector<DetailLevel>& Levels() const { return Levels_; }
  void SetLevels(std::vector<DetailLevel> levels);  // finest first
  DetailFade Fade() const { return Fade_; }
  void SetFade(DetailFade fade) { Fade_ = fade; }
  bool AnimatesFading() const { return AnimatesFading_; }
  void SetAnimatesFading(bool on) { AnimatesFading_ = on; }

  void OnLateUpdate() override;
  void OnDisable() override;
  void OnRenew(const Component& original) override { TakeFieldsOf(original); }

 private:
  float HeightOnScreen() const;
  std::vector<DetailLevel> Levels_;
  DetailFade Fade_ = DetailFade::None;
  bool AnimatesFading_ = false;  // fades within half a second after each change of level, at any distance
  std::vector<float> visibleShares_;  // one for each level, 0 to 1
};

}  // namespace engine
