/*
 * Plays one clip at a time on the joints of its owner. Begin takes the clip, resets the time and
 * shows the first pose; Advance then moves the time on, gathers the names of passed events in
 * passed_ and shows the new pose through Sample. RaiseEvents calls those operations later, in its
 * own phase.
 */
#include "engine/animation/animation_player.h"

#include <algorithm>

#include "engine/animation/joint_pose.h"

namespace engine {

void AnimationPlayer::Describe(TypeBuilder<AnimationPlayer>& type) {
  type.Base<Animated>()
      .Field("Clip", &AnimationPlayer::Clip)
      .Field("Clips", &AnimationPlayer::Clips)
      .Field("PlaysAtOnce", &AnimationPlayer::PlaysAtOnce)
      .Field("Speed", &AnimationPlayer::Speed)
      .Operation("Play", &AnimationPlayer::PlayDefault)
      .Operation("PlayClip", &AnimationPlayer::PlayNamed)
      .Operation("Stop", &AnimationPlayer::Stop)
      .Operation("Rewind", &AnimationPlayer::Rewind);
}

AnimationPlayer::AnimationPlayer() = default;
AnimationPlayer::~AnimationPlayer() = default;

AnimationClip* AnimationPlayer::Find(std::string_view clip) const {
  // The default clip wins over one of the same name in Clips; null entries there are passed over.
  if (Clip && Clip->Name() == clip) return Clip.Get();
  const auto found = std::find_if(Clips.begin(), Clips.end(), [&](const auto& c) { return c && c->Name() == clip; });
  return found == Clips.end() ? nullptr : found->Get();
}
AnimationClip* AnimationPlayer::Current() const { return current_ ? current_.Get() : Clip.Get(); }

bool AnimationPlayer::Playing(std::string_view clip) const { return playing_ && current_ && current_->Name() == clip; }

bool AnimationPlayer::Play() { return Begin(Clip.Get()); }
bool AnimationPlayer::Play(std::string_view clip) { return Begin(Find(clip)); }

bool AnimationPlayer::Begin(AnimationClip* clip) {
  if (!clip) return false;
  current_ = clip;
  playing_ = true;
  time_ = 0;
  // The bindings belong to the former clip; an empty list makes Sample bind the new one.
  joints_.clear();
  Sample();
  return true;
}
void AnimationPlayer::Stop() { playing_ = false; }
void AnimationPlayer::Rewind() {
  time_ = 0;
  Sample();
}

void AnimationPlayer::Sample() {
  const AnimationClip* clip = Current();
  if (!clip) return;
  if (!pose_) pose_ = std::make_unique<JointPose>(Owner());
  if (joints_.empty()) joints_ = pose_->Bind(*clip);
  pose_->Reset();
  pose_->Mix(*clip, joints_, clip->ShareAt(time_ / clip->Length), 1);
  pose_->EndLayer(1);
  pose_->Show();
}

void AnimationPlayer::OnEnable() {
  Animated::OnEnable();
  if (PlaysAtOnce) Play();
}

void AnimationPlayer::OnRenew(const Component& original) {
  TakeFieldsOf(original);
  current_ = nullptr;
  playing_ = false;
  time_ = 0;
  joints_.clear();
  passed_.clear();
}

void AnimationPlayer::Advance(float seconds) {
  const AnimationClip* clip = current_.Get();
  if (!playing_ || !clip) return;
  const float before = time_;
  time_ += seconds * Speed;
  // Counted in passes of the clip: with Length 2, a step from 1.9 to 2.1 seconds covers 0.95 to
  // 1.05 and so includes an event at 1.
  clip->EachPassed(before / clip->Length, time_ / clip->Length,
                   [&](const auto& event) { passed_.push_back(event.Call); });
  if (!clip->Loops && time_ >= clip->Length) {
    // Held exactly at the end, so that the last pose stays and Time() does not run past the clip.
    time_ = clip->Length;
    playing_ = false;
  }
  Sample();
}

void AnimationPlayer::RaiseEvents() {
  if (passed_.empty()) return;
  const Ref<AnimationPlayer> self = this;
  // The list is emptied first, so names gathered during the calls wait for the next round. A call
  // may destroy this player; `self` then stops further calls.
  for (const std::string& call : std::exchange(passed_, {})) {
    if (self) CallOperations(Owner(), call);
  }
}

}  // namespace engine
