#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/animated.h"
#include "engine/animation/animation_clip.h"
#include "engine/data/event.h"

namespace engine {

class JointPose;

// Several tracks of clips and calls on one clock. A TimelinePlayer binds each track to an object.
class Timeline final : public DataAsset {
 public:
  static void Describe(TypeBuilder<Timeline>& type);

  struct Piece {
    static void Describe(TypeBuilder<Piece>& type);
    float At = 0;  // seconds from the start
    float Speed = 1;
    Ref<AnimationClip> Clip;
  };
  struct Marker {
    static void Describe(TypeBuilder<Marker>& type);
    float At = 0;  // seconds from the start
    std::string Call;  // an operation of a component of the bound object, or of the player's own when nothing is bound
  };
  struct Track {
    static void Describe(TypeBuilder<Track>& type);
    std::string Name;
    std::vector<Piece> Clips;
    std::vector<Marker> Markers;
  };
  std::vector<Track> Tracks;
  float Length = 0;  // seconds; 0: to the end of the last clip

  float End() const;
};

class TimelinePlayer final : public Animated {
 public:
  static void Describe(TypeBuilder<TimelinePlayer>& type);
  TimelinePlayer();
  ~TimelinePlayer() override;

  struct Binding {
    static void Describe(TypeBuilder<Binding>& type);
    std::string Track;
    Ref<Object> Target;  // a scene object, or a component of it
  };

  Ref<Timeline> Asset;
  std::vector<Binding> Bindings;
  bool PlaysAtOnce = false;  // plays each time its object is activated
  float Speed = 1;  // times as fast

  void Play();  // from the start, or on from where it was paused
  void Play(Ref<Timeline> timeline);
  void Pause();
  void Resume();
  void Stop();
  bool Playing() const { return state_ == State::Playing; }
  float Time() const { return time_; }  // seconds
  Event<TimelinePlayer&> Stopped;  // raised by Stop and at the timeline's end

  // Each track of the timeline moves the object that is bound to it.
  void SetBinding(const Timeline::Track& track, Ref<Object> target);
  void ClearBinding(const Timeline::Track& track);

  void OnEnable() override;
  void OnDisable() override;  // stops the timeline
  void OnRenew(const Component& original) override;
  void Advance(float seconds) override;
  void RaiseEvents() override;
  bool ComesLast() const override { return true; }

 private:
  enum class State : std::uint8_t { Stopped, Paused, Playing };
  struct Bound {  // one for each track
    Ref<Object> Target;
    std::unique_ptr<JointPose> Pose;
    std::vector<std::vector<int>> Joints;  // for each clip of the track the joints that it moves, from JointPose::Bind
  };
  Bound* Find(const Timeline::Track& track);
  void Bind(Bound& bound, const Timeline::Track& track, Object* target);
  void Ready();

  State state_ = State::Stopped;
  float time_ = 0, raisedUntil_ = 0;  // markers before raisedUntil_ have been called
  Ref<Timeline> ready_;  // the timeline that bound_ belongs to
  std::vector<Bound> bound_;
};

}  // namespace engine
