#include "framework/cinematics/cinematic.h"

#include <algorithm>

namespace Ostrel::Nembra::GameCore {

void Cinematic::Describe(TypeBuilder<Cinematic>& type) {
  type.Field("CinematicStart", &Cinematic::CinematicStart)
      .Field("CinematicPause", &Cinematic::CinematicPause)
      .Field("CinematicResumed", &Cinematic::CinematicResumed)
      .Field("CinematicEnd", &Cinematic::CinematicEnd)
      .Operation("Pause", &Cinematic::Pause)
      .Operation("Resume", &Cinematic::Resume)
      .Operation("Stop", &Cinematic::Stop);
}

void Cinematic::Add(Participants& participants, ICinematicParticipant* participant) {
  const Ref<ICinematicParticipant> newcomer = participant;
  if (newcomer && std::find(participants.begin(), participants.end(), newcomer) == participants.end()) {
    participants.push_back(newcomer);
  }
}

void Cinematic::Play(const std::vector<ICinematicParticipant*>& participants) {
  if (currentStatus_ != CinematicStatus::Stopped) return;
  allParticipants_.clear();
  for (ICinematicParticipant* participant : participants) Add(allParticipants_, participant);
  for (const auto& participant : Participants(allParticipants_)) {
    for (ICinematicParticipant* additional : participant->AdditionalParticipants()) Add(allParticipants_, additional);
  }
  GatherAdditionalParticipants(allParticipants_);
  currentContext_ = {CinematicStatus::Playing, this};
  GatherContext(currentContext_);
  try {
    RebindCinematicBindings();
  } catch (...) {
    ReleaseCinematicBindings();
    throw;
  }
  ChangeStatus(CinematicStatus::Playing);
  PlayCinematicWithContext(currentContext_);
}

void Cinematic::Pause() {
  if (currentStatus_ != CinematicStatus::Playing) return;
  currentContext_.CinematicStatus = CinematicStatus::Paused;
  ChangeStatus(CinematicStatus::Paused);
  PauseCinematicWithContext(currentContext_);
}

void Cinematic::Resume() {
  if (currentStatus_ != CinematicStatus::Paused) return;
  currentContext_.CinematicStatus = CinematicStatus::Playing;
  ChangeStatus(CinematicStatus::Playing);
  ResumeCinematicWithContext(currentContext_);
}

void Cinematic::Stop() {
  if (currentStatus_ == CinematicStatus::Stopped) return;
  currentContext_.CinematicStatus = CinematicStatus::Stopped;
  ReleaseCinematicBindings();
  ChangeStatus(CinematicStatus::Stopped);
  StopCinematicWithContext(currentContext_);
}

void Cinematic::ChangeStatus(CinematicStatus status) {
  switch (status) {
    case CinematicStatus::Stopped: CinematicEnd(currentContext_); break;
    case CinematicStatus::Paused: CinematicPause(currentContext_); break;
    case CinematicStatus::Playing:
      (currentStatus_ == CinematicStatus::Paused ? CinematicResumed : CinematicStart)(currentContext_);
      break;
  }
  currentStatus_ = status;
  for (const auto& participant : Participants(allParticipants_)) {
    if (participant) participant->CinematicStateChanged(currentContext_);
  }
}

// ---- bindings ----

Cinematic::Pair Cinematic::FindPair(const CinematicBinding& binding) const {
  for (const auto& participant : allParticipants_) {
    if (!participant) continue;
    for (CinematicBindingTarget* target : participant->BindingTargets()) {
      if (target && binding.BindingKey() && target->BindingId() == binding.BindingKey())
        return {participant.Get(), target};
    }
  }
  return {};
}

void Cinematic::RebindCinematicBindings() {
  for (CinematicBinding* binding : CinematicBindings()) {
    const Pair pair = FindPair(*binding);
    if (!pair.Target) continue;
    pair.Participant->StartCinematicBindingControl(*pair.Target);
    binding->Rebind(pair.Target);
  }
}

void Cinematic::ReleaseCinematicBindings() {
  for (CinematicBinding* binding : CinematicBindings()) {
    const Pair pair = FindPair(*binding);
    if (pair.Target) pair.Participant->StopCinematicBindingControl(*pair.Target);
    binding->Release();
  }
}

// ---- with a timeline ----

void TimelineCinematic::Describe(TypeBuilder<TimelineCinematic>& type) {
  type.Base<Cinematic>()
      .Field("TimelineDirector", &TimelineCinematic::TimelineDirector_)
      .Field("SceneParticipants", &TimelineCinematic::SceneParticipants_)
      .Field("CinematicBindings", &TimelineCinematic::CinematicBindings_);
}

void TimelineCinematic::OnStart() { TimelineDirector_->Stopped.Add(this, &TimelineCinematic::HandleStopped); }

std::vector<CinematicBinding*> TimelineCinematic::CinematicBindings() const {
  std::vector<CinematicBinding*> bindings;
  for (const auto& binding : CinematicBindings_) {
    if (auto* one = binding.EvenDestroyed()) bindings.push_back(one);
  }
  return bindings;
}

void TimelineCinematic::GatherAdditionalParticipants(Participants& participants) {
  for (const auto& participant : SceneParticipants_) Add(participants, participant.Get());
}

}  // namespace Ostrel::Nembra::GameCore
