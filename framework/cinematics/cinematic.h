#pragma once
#include <vector>

#include "engine/animation/timeline_player.h"
#include "engine/data/event.h"
#include "framework/cinematics/cinematic_binding.h"
#include "framework/cinematics/cinematic_participant.h"

namespace Ostrel::Nembra::GameCore {

using ContextAction = Event<const CinematicContext&>;

// A scripted scene that takes over what its participants offer, and gives it back at its end.
class Cinematic : public Component {
 public:
  using Participants = std::vector<Ref<ICinematicParticipant>>;  // each one once, first come first

  static void Describe(TypeBuilder<Cinematic>& type);

  CinematicStatus CurrentStatus() const { return currentStatus_; }
  void Play(const std::vector<ICinematicParticipant*>& participants);  // only when stopped
  void Pause();
  void Resume();
  void Stop();

  ContextAction CinematicStart, CinematicPause, CinematicResumed, CinematicEnd;

 protected:
  virtual std::vector<CinematicBinding*> CinematicBindings() const = 0;
  virtual void GatherContext(CinematicContext& context) = 0;
  virtual void PlayCinematicWithContext(const CinematicContext& context) = 0;
  virtual void PauseCinematicWithContext(const CinematicContext& context) = 0;
  virtual void ResumeCinematicWithContext(const CinematicContext& context) = 0;
  virtual void StopCinematicWithContext(const CinematicContext& context) = 0;
  virtual void GatherAdditionalParticipants(Participants& participants) = 0;
  static void Add(Participants& participants, ICinematicParticipant* participant);

 private:
  struct Pair {
    ICinematicParticipant* Participant = nullptr;
    CinematicBindingTarget* Target = nullptr;
  };
  Pair FindPair(const CinematicBinding& binding) const;
  void RebindCinematicBindings();
  void ReleaseCinematicBindings();
  bool ChangeStatus(CinematicStatus status);  // false: somebody who was told has asked for another
  // The status it is in, or on its way to: whoever is told of a change may ask for the next.
  CinematicStatus Asked() const { return currentContext_.CinematicStatus; }

  Participants allParticipants_;  // of the last run
  CinematicContext currentContext_;
  CinematicStatus currentStatus_ = CinematicStatus::Stopped;
};

// Plays a timeline, and ends with it.
class TimelineCinematic final : public Cinematic {
 public:
  static void Describe(TypeBuilder<TimelineCinematic>& type);
  void OnStart() override;
  void OnDestroy() override { Stop(); }  // whoever it has taken over must go on without it

 protected:
  std::vector<CinematicBinding*> CinematicBindings() const override;
  void GatherContext(CinematicContext&) override {}
  void PlayCinematicWithContext(const CinematicContext&) override { TimelineDirector_->Play(); }
  void PauseCinematicWithContext(const CinematicContext&) override { TimelineDirector_->Pause(); }
  void ResumeCinematicWithContext(const CinematicContext&) override { TimelineDirector_->Resume(); }
  void StopCinematicWithContext(const CinematicContext&) override {
    if (TimelineDirector_) TimelineDirector_->Stop();
  }
  void GatherAdditionalParticipants(Participants& participants) override;

 private:
  void HandleStopped(TimelinePlayer&) { Stop(); }

  Ref<TimelinePlayer> TimelineDirector_;
  std::vector<Ref<ICinematicParticipant>> SceneParticipants_;  // who always takes part
  std::vector<Ref<CinematicBinding>> CinematicBindings_;
};

// The base of scene components that take part.
class SceneParticipant : public Component, public ICinematicParticipant {};

template <class T>
class SceneParticipantOf : public SceneParticipant {
 public:
  static void Describe(TypeBuilder<SceneParticipantOf>& type) {
    type.Field("Participant", &SceneParticipantOf::Participant_);
  }
  T* Participant() const { return Participant_.Get(); }
  void SetParticipant(T* participant) { Participant_ = participant; }

 private:
  Ref<T> Participant_;
};

}  // namespace Ostrel::Nembra::GameCore
