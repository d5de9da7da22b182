#pragma once
#include "engine/objects/scene_object.h"
#include "engine/ui/label.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// One of the hearts at the runner's back. It comes out of the chest, shows whether it is new or lost, and goes back. It
// moves without tweens, which would allocate memory in the busiest frames of a run.
class RunnerHeart final : public Component {
 public:
  enum class Change { None, Gained, Lost, LastLost };
  static void Describe(TypeBuilder<RunnerHeart>& type);

  // Positions are local, in metres.
  void Show(Vec3 chest, Vec3 end, Change change);
  void ShowCount(int heartCount, int previousHeartCount, Vec3 chest, Vec3 end);  // one heart with a number in it
  void Hide(Vec3 chest);
  void HideAtOnce() { Owner().SetActive(false); }

  void OnCreate() override { size_ = Owner().LocalScale(); }
  void OnUpdate() override;

 private:
  void ComeOut(Vec3 chest, Vec3 end, Change change);
  void Play(float share);

  Ref<SceneObject> HeartFill_;  // the red part
  Ref<Label> HeartCount_;
  float ShowHideAnimationSpeed_ = 0.5f;  // seconds from the chest to the heart's place

  Vec3 size_{1}, from_{0}, to_{0};
  Change change_ = Change::None;
  int count_ = 0;  // number that the heart shows at its largest; 0: none
  bool goesBack_ = false;
  float time_ = 0;  // seconds since the heart has left the chest
};

}  // namespace Ostrel::Nembra::RunnerMode
