#pragma once
#include "engine/audio/sound_source.h"
#include "engine/data/describe.h"
#include "framework/effects/fx.h"
#include "game/names.h"

namespace Vantor {

// A trigger around the runner. An object that leaves it was passed: depending on the type, the run is notified of each
// obstacle, or only of obstacles and guards that the runner avoided narrowly.
class CloseCallDetector final : public Component {
 public:
  enum class AvoidDetectType { None, CloseCall, Bypass };
  friend EnumNames<AvoidDetectType> NamesOf(AvoidDetectType);

  static void Describe(TypeBuilder<CloseCallDetector>& type);
  void OnTriggerExit(Collider& other) override;

  void Notify();  // notifies the run as if an object was passed
  // Notifies the run of a close call, whatever the type, unless the avoided object is harmless.
  void CheckForCloseCall(Collider* avoided);

 private:
  void ShowCloseCall(const SceneObject& avoided) const;

  AvoidDetectType AvoidDetectType_ = AvoidDetectType::None;
  // Effects of close calls; each may be null.
  Ref<FX> NearMissFX_;  // template
  Ref<SoundSource> Source_;
  Ref<SoundClip> NearMissSound_;
};

}  // namespace Vantor
