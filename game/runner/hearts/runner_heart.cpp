/*
 * Moves one heart from its own update, in up to three phases: out of the chest, the change on
 * arrival, and back. Show and ShowCount set the look and leave the start to ComeOut; Hide turns
 * the heart round from wherever it is. The phases share one clock, which is therefore set to zero
 * at the start of each journey. The object is switched off at the end of the way back, which also
 * ends its updates.
 */
#include "game/runner/hearts/runner_heart.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "engine/tweens/ease.h"

namespace Ostrel::Nembra::RunnerMode {

void RunnerHeart::Describe(TypeBuilder<RunnerHeart>& type) {
  type.Field("HeartFill", &RunnerHeart::HeartFill_)
      .Field("HeartCount", &RunnerHeart::HeartCount_)
      .Field("ShowHideAnimationSpeed", &RunnerHeart::ShowHideAnimationSpeed_);
}

void RunnerHeart::Show(Vec3 chest, Vec3 end, Change change) {
  HeartCount_->Owner().SetActive(false);
  // A gained heart comes out empty, and Play fills it on arrival.
  HeartFill_->SetActive(change != Change::Gained);
  ComeOut(chest, end, change);
}

void RunnerHeart::ShowCount(int heartCount, int previousHeartCount, Vec3 chest, Vec3 end) {
  const bool isNew = previousHeartCount != heartCount;
  // The label keeps the previous number on the way out, and Play replaces it with this one. Zero
  // tells Play to leave the text alone.
  count_ = isNew ? heartCount : 0;
  HeartCount_->Owner().SetActive(true);
  HeartCount_->SetText(Format("{0}", previousHeartCount));
  HeartFill_->SetActive(true);
  ComeOut(chest, end, !isNew ? Change::None : previousHeartCount < heartCount ? Change::Gained : Change::Lost);
}

void RunnerHeart::ComeOut(Vec3 chest, Vec3 end, Change change) {
  from_ = chest;
  to_ = end;
  change_ = change;
  goesBack_ = false;
  time_ = 0;
  // Hearts are reused, and an earlier loss may have shrunk the fill to nothing.
  HeartFill_->SetLocalScale(Vec3(1));
  Owner().SetLocalPosition(chest);
  Owner().SetLocalScale(Vec3(0));
  Owner().SetActive(true);
}

void RunnerHeart::Hide(Vec3 chest) {
  from_ = Owner().LocalPosition();
  to_ = chest;
  goesBack_ = true;
  time_ = 0;
}

void RunnerHeart::OnUpdate() {
  constexpr float PlaySeconds = 0.3f;
  time_ += Time::Delta();
  const float way = std::min(time_ / ShowHideAnimationSpeed_, 1.f), grown = Eased(Ease::OutQuad, way);
  // OutBack carries the heart a little past its place before it settles, which the way back does
  // not do.
  Owner().SetLocalPosition(from_ + (to_ - from_) * Eased(goesBack_ ? Ease::OutQuad : Ease::OutBack, way));
  Owner().SetLocalScale(size_ * (goesBack_ ? 1 - grown : grown));
  if (way < 1) return;
  if (goesBack_) return HideAtOnce();
  // Counts only the time after arrival: with 0.5 seconds of travel, a time of 0.65 gives a share
  // of 0.5.
  const float share = std::min((time_ - ShowHideAnimationSpeed_) / PlaySeconds, 1.f);
  Play(share);
  // Cleared only after Play has run with a share of 1, where the swing and the tremble are both
  // zero, so the heart ends at rest.
  if (share == 1) change_ = Change::None;
}

// After its arrival a new heart swells, and a lost one trembles and runs out.
void RunnerHeart::Play(float share) {
  if (change_ == Change::None) return;
  const float swing = std::sin(share * 2 * Pi) * (1 - share);
  // Emptying the field makes the text change once and not in each frame.
  if (const int count = std::exchange(count_, 0)) HeartCount_->SetText(Format("{0}", count));
  if (change_ == Change::Gained) {
    HeartFill_->SetActive(true);
    HeartFill_->SetLocalScale(Vec3(1 + 0.5f * swing));
    return;
  }
  const float width = change_ == Change::LastLost ? 0.2f : 0.1f;  // metres
  Owner().SetLocalPosition(to_ + Vec3(width * std::sin(share * 10 * Pi) * (1 - share), 0, 0));
  const bool standsForMany = HeartCount_->Owner().ActiveItself();
  // A heart with a number still stands for the hearts that are left, so its fill stays.
  if (!standsForMany) HeartFill_->SetLocalScale(Vec3(1 - Eased(Ease::InBack, share)));
}

}  // namespace Ostrel::Nembra::RunnerMode
