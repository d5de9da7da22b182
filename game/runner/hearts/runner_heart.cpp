#include "game/runner/hearts/runner_heart.h"

#include "engine/text/format.h"

namespace Ostrel::Nembra::RunnerMode {

void RunnerHeart::Describe(TypeBuilder<RunnerHeart>& type) {
  type.Field("HeartFill", &RunnerHeart::HeartFill_)
      .Field("HeartCount", &RunnerHeart::HeartCount_)
      .Field("ShowHideAnimationSpeed", &RunnerHeart::ShowHideAnimationSpeed_);
}

Sequence& RunnerHeart::ComeOut(Vec3 end) {
  const Vec3 size = Owner().LocalScale();
  Owner().SetLocalScale(Vec3(0));
  ActiveSequence_.Kill();
  ActiveSequence_ = StartSequence(this);
  ActiveSequence_.Append(MoveLocalTo(Owner(), end, ShowHideAnimationSpeed_).SetEase(Ease::OutBack))
      .Join(ScaleTo(Owner(), size, ShowHideAnimationSpeed_));
  return ActiveSequence_;
}

void RunnerHeart::Show(Vec3 end, Change change) {
  HeartCount_->Owner().SetActive(false);
  HeartFill_->SetActive(change != Change::Gained);
  ComeOut(end).AppendCall([this, change] { Play(change); });
}

void RunnerHeart::ShowCount(int heartCount, int previousHeartCount, Vec3 end) {
  const bool gained = previousHeartCount < heartCount;
  HeartCount_->SetText(Format("{0}", gained ? previousHeartCount : heartCount));
  ComeOut(end).AppendCall([this, heartCount, gained] {
    if (!gained) return;
    HeartCount_->SetText(Format("{0}", heartCount));
    Play(Change::Gained);
  });
}

void RunnerHeart::Play(Change change) {
  constexpr float seconds = 0.3f;
  if (change == Change::None) return;
  if (change == Change::Gained) {
    HeartFill_->SetActive(true);
    PunchScale(*HeartFill_, Vec3(0.5f), seconds, 2);
    return;
  }
  ShakePosition(Owner(), Vec3(change == Change::LastLost ? 0.2f : 0.1f, 0, 0), seconds);
  ScaleTo(*HeartFill_, 0, seconds).SetEase(Ease::InBack);
}

void RunnerHeart::HideAndDestroyHeart(Vec3 end) {
  ActiveSequence_.Kill();
  ActiveSequence_ = StartSequence(this);
  ActiveSequence_.Append(MoveLocalTo(Owner(), end, ShowHideAnimationSpeed_))
      .Join(ScaleTo(Owner(), 0, ShowHideAnimationSpeed_))
      .AppendCall([this] { Destroy(&Owner()); });
}

}  // namespace Ostrel::Nembra::RunnerMode
