#pragma once
#include "engine/audio/sound_source.h"
#include "engine/data/describe.h"
#include "framework/effects/fx.h"
#include "game/names.h"

namespace Vantor {

// A zone around the runner. What leaves it lies behind: the run hears of each obstacle, or of those, and guards, that
// the runner avoided by a hair.
class CloseCallDetector final : public Component {
 public:
  enum class AvoidDetectType { None, CloseCall, Bypass };
  friend EnumNames<AvoidDetectType> NamesOf(AvoidDetectType);

  static void Describe(TypeBuilder<CloseCallDetector>& type);
  void OnTriggerExit(Collider& other) override;

 private:
  void ShowCloseCall(const SceneObject& avoided) const;

  AvoidDetectType AvoidDetectType_ = AvoidDetectType::None;
  // Of close calls; all may be null.
  Ref<FX> NearMissFX_;  // a template
  Ref<SoundSource> Source_;
  Ref<SoundClip> NearMissSound_;
};

}  // namespace Vantor
