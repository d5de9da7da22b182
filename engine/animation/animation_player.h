#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/animated.h"
#include "engine/animation/animation_clip.h"

namespace engine {

class JointPose;

// Plays single clips, without states: the small movements of screens and props.
class AnimationPlayer final : public Animated {
 public:
  static void Describe(TypeBuilder<AnimationPlayer>& type);
  AnimationPlayer();
  ~AnimationPlayer() override;

  Ref<AnimationClip> Clip;  // the clip that Play() plays
  std::vector<Ref<AnimationClip>> Clips;  // clips besides the default one, played by name
  bool PlaysAtOnce = true;  // plays Clip each time its object is activated

  // Starts the clip from its beginning, in place of the current one. False when there is no such clip.
  bool Play();
  bool Play(std::string_view clip);
  void Stop();  // leaves the joints where they are
  void Rewind();  // shows the start of the clip played last
  bool Playing() const { return playing_; }
  bool Playing(std::string_view clip) const;
  AnimationClip* Find(std::string_view clip) const;  // null when there is none

  // The clip that was played last, or the default one.
  AnimationClip* Current() const;
  float Time() const { return time_; }  // seconds since the start of the current clip
  void SetTime(float seconds) { time_ = seconds; }
  void Sample();  // shows the pose at Time(), playing or not
  float Speed = 1;

  void OnEnable() override;
  void OnRenew(const Component& original) override;
  void Advance(float seconds) override;
  void RaiseEvents() override;

 private:
  bool Begin(AnimationClip* clip);
  void PlayDefault() { Play(); }  // called by events that a file wires
  void PlayNamed(std::string clip) { Play(clip); }

  Ref<AnimationClip> current_;
  std::unique_ptr<JointPose> pose_;
  std::vector<int> joints_;  // the joints that the current clip moves, from JointPose::Bind
  std::vector<std::string> passed_;
  float time_ = 0;
  bool playing_ = false;
};

}  // namespace engine
