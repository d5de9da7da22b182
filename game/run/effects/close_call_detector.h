#pragma once
#include <string>

#include "engine/audio/sound_source.h"
#include "engine/data/describe.h"
#include "framework/effects/fx.h"
#include "game/names.h"

namespace Vantor {

// A trigger around the runner. The run is notified of each obstacle and guard that leaves it. Close calls of those that
// could have hurt him are also seen and heard.
class CloseCallDetector final : public Component {
 public:
  enum class AvoidDetectType { None, CloseCall, Bypass };
  friend EnumNames<AvoidDetectType> NamesOf(AvoidDetectType);

  static void Describe(TypeBuilder<CloseCallDetector>& type);
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

  // The guard in the trigger, or else the obstacle.
  bool IsCloseToSomething() const { return guard_ || obstacle_; }
  std::string CloseObjectName() const;  // empty without one

  void Notify();  // notifies the run as if an object was passed
  // Notifies the run of a close call, whatever the type, if something is close.
  void CheckForCloseCall(Collider* avoided);

 private:
  void Forget(const SceneObject& avoided);
  void ShowCloseCall(const SceneObject& avoided) const;

  AvoidDetectType AvoidDetectType_ = AvoidDetectType::None;
  // Effects of close calls; each may be null.
  Ref<FX> NearMissFX_;  // template
  Ref<SoundSource> Source_;
  Ref<SoundClip> NearMissSound_;

  Ref<SceneObject> guard_, obstacle_;
};

}  // namespace Vantor
