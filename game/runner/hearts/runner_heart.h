#pragma once
#include "engine/tweens/tween.h"
#include "engine/ui/label.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// One of the hearts at the runner's back. It comes out of the chest, shows what became of it, and goes back there.
class RunnerHeart final : public Component {
 public:
  enum class Change { None, Gained, Lost, LastLost };
  static void Describe(TypeBuilder<RunnerHeart>& type);

  // Places are local ones.
  void Show(Vec3 end, Change change);
  void ShowCount(int heartCount, int previousHeartCount, Vec3 end);  // one heart that stands for many
  void HideAndDestroyHeart(Vec3 end);

 private:
  Sequence& ComeOut(Vec3 end);
  void Play(Change change);

  Ref<SceneObject> HeartFill_;  // the red in it
  Ref<Label> HeartCount_;
  float ShowHideAnimationSpeed_ = 0.3f;  // seconds from the chest to its place
  Sequence ActiveSequence_;
};

}  // namespace Ostrel::Nembra::RunnerMode
