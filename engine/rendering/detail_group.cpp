/*
 * Measures in each late update how large the group appears to the main camera and shares out
 * visibility among its levels, finest first. The shares are kept between updates, because animated
 * fading moves on from the last ones. Disabling the group or replacing its levels makes the meshes
 * fully visible and drops these shares.
 */
#include "engine/rendering/detail_group.h"

#include <cmath>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/camera.h"

namespace engine {

EnumNames<DetailFade> NamesOf(DetailFade) {
  static constexpr std::pair<std::string_view, DetailFade> names[] = {{"None", DetailFade::None},
                                                                      {"CrossFade", DetailFade::CrossFade}};
  return names;
}

void DetailLevel::Describe(TypeBuilder<DetailLevel>& type) {
  type.Field("ScreenHeight", &DetailLevel::ScreenHeight)
      .Field("FadeWidth", &DetailLevel::FadeWidth)
      .Field("Renderers", &DetailLevel::Renderers);
}
void DetailGroup::Describe(TypeBuilder<DetailGroup>& type) {
  type.Field("Levels", &DetailGroup::Levels_)
      .Field("Fade", &DetailGroup::Fade_)
      .Field("AnimatesFading", &DetailGroup::AnimatesFading_);
}

void DetailGroup::SetLevels(std::vector<DetailLevel> levels) {
  // Must run before the levels are replaced: it reaches the meshes through the old list, and those
  // would otherwise keep their last share.
  OnDisable();
  Levels_ = std::move(levels);
}

void DetailGroup::OnDisable() {  // everything is shown again
  for (const DetailLevel& level : Levels_) {
    for (const Ref<MeshRenderer>& mesh : level.Renderers) {
      if (mesh) mesh->SetVisibleShare(1);
    }
  }
  visibleShares_.clear();
}

float DetailGroup::HeightOnScreen() const {
  const Camera* const camera = Camera::Main();
  if (!camera) return 1;
  Bounds all{Owner().Position(), Zero};
  for (const DetailLevel& level : Levels_) {
    for (const Ref<MeshRenderer>& mesh : level.Renderers) {
      if (mesh) all.Encapsulate(mesh->WorldBounds());
    }
  }
  const float distance = std::max(Distance(camera->Owner().Position(), all.Centre), 0.01f);
  // The diagonal of the bounds over the height in view at that distance: a diagonal of 2 seen from
  // 10 away at 60 degrees gives 2 / 11.5, about 0.17.
  return Length(all.Size()) / (2 * distance * std::tan(camera->FieldOfView * ToRadians / 2));
}

void DetailGroup::OnLateUpdate() {
  const float height = HeightOnScreen();
  const bool fades = Fade_ == DetailFade::CrossFade;
  // A share of -1 marks a level not shown yet, which takes its wanted share at once instead of
  // fading in.
  visibleShares_.resize(Levels_.size(), -1);
  float rest = 1;  // the visible share that finer levels leave to the coarser ones
  for (std::size_t i = 0; i < Levels_.size(); ++i) {
    const DetailLevel& level = Levels_[i];
    float share = height >= level.ScreenHeight ? 1.f : 0.f;
    if (share > 0 && fades && !AnimatesFading_ && level.FadeWidth > 0 && level.ScreenHeight > 0) {
      // With ScreenHeight 0.5 and FadeWidth 0.2, a height of 0.55 gives 0.1 / 0.2 = 0.5. The next
      // level, if it has no fade of its own, then gets the remaining 0.5.
      share = std::min((height / level.ScreenHeight - 1) / level.FadeWidth, 1.f);
    }
    const float wanted = rest * share;
    rest -= wanted;
    visibleShares_[i] = fades && AnimatesFading_ && visibleShares_[i] >= 0
                            ? MoveTowards(visibleShares_[i], wanted, Time::Delta() * 2)
                            : wanted;
    for (const Ref<MeshRenderer>& mesh : level.Renderers) {
      if (mesh) mesh->SetVisibleShare(visibleShares_[i]);
    }
  }
}

}  // namespace engine
