#pragma once
#include <vector>

#include "engine/animation/timeline_player.h"
#include "engine/data/event.h"
#include "framework/cinematics/cinematic_binding.h"
#include "framework/cinematics/cinematic_participant.h"

namespace Ostrel::Nembra::GameCore {

using ContextAction = Event<const CinematicContext&>;

// A scripted scene that takes control of what its participants offer, and gives it back at the end.
class Cinematic : public Component {
 public:
  // Without duplicates, in the order in which they were added.
  using Participants = std::vector<Ref<ICinematicParticipant>>;

  static void Describe(TypeBuilder<Cinematic>& type);

  CinematicStatus CurrentStatus() const { return currentStatus_; }
  void Play(const std::vector<ICinematicParticipant*>& participants);  // does nothing unless it is stopped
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
  bool ChangeStatus(CinematicStatus status);  // false: a listener has asked for another status meanwhile
  // The current status, or the next one while it changes: a listener of a change may ask for another.
  CinematicStatus Asked() const { return currentContext_.CinematicStatus; }

  Participants allParticipants_;  // the participants of the latest play
  CinematicContext currentContext_;
  CinematicStatus currentStatus_ = CinematicStatus::Stopped;
};

// A cinematic that plays a timeline and ends with it.
class TimelineCinematic final : public Cinematic {
 public:
  static void Describe(TypeBuilder<TimelineCinematic>& type);
  void OnStart() override;
  void OnDestroy() override { Stop(); }  // gives control back to the participants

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
  std::vector<Ref<ICinematicParticipant>> SceneParticipants_;  // participants in addition to those given to Play
  std::vector<Ref<CinematicBinding>> CinematicBindings_;
};

// Base of components through which scene objects take part.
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
