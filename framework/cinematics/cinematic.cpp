/*
 * Moves a cinematic between stopped, playing and paused, and lends it the participants' targets
 * meanwhile. Play gathers the participants and binds the targets; ChangeStatus then tells
 * listeners and participants, and the virtual method for the new status acts last. currentContext_
 * holds the status asked for and currentStatus_ the one reached. They differ while a change is
 * under way, which is how an outer call notices that a callback has asked for something else.
 */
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
  // Both tests are needed. While a play begins, currentStatus_ is still Stopped but Asked() is
  // Playing; while one ends, it is the other way round. A Play from a listener of either event is
  // ignored.
  if (currentStatus_ != CinematicStatus::Stopped || Asked() != CinematicStatus::Stopped) return;
  allParticipants_.clear();
  for (ICinematicParticipant* participant : participants) Add(allParticipants_, participant);
  // Goes through a copy, because Add may grow allParticipants_ and invalidate its iterators.
  // Newcomers are not asked for participants of their own: if one of two participants brings a
  // third, the loop still runs twice.
  for (const auto& participant : Participants(allParticipants_)) {
    for (ICinematicParticipant* additional : participant->AdditionalParticipants()) Add(allParticipants_, additional);
  }
  GatherAdditionalParticipants(allParticipants_);
  // Set before the binding, since a participant may call Stop in there, and the steps that follow
  // notice this through Asked().
  currentContext_ = {CinematicStatus::Playing, this};
  GatherContext(currentContext_);
  try {
    RebindCinematicBindings();
  } catch (...) {
    // Some targets may be under control already. With the status back at Stopped first, a Stop
    // called during the release returns at once.
    currentContext_.CinematicStatus = CinematicStatus::Stopped;
    ReleaseCinematicBindings();
    throw;
  }
  if (ChangeStatus(CinematicStatus::Playing)) PlayCinematicWithContext(currentContext_);
}

void Cinematic::Pause() {
  if (currentStatus_ != CinematicStatus::Playing || Asked() != CinematicStatus::Playing) return;
  currentContext_.CinematicStatus = CinematicStatus::Paused;
  if (ChangeStatus(CinematicStatus::Paused)) PauseCinematicWithContext(currentContext_);
}

void Cinematic::Resume() {
  if (currentStatus_ != CinematicStatus::Paused || Asked() != CinematicStatus::Paused) return;
  currentContext_.CinematicStatus = CinematicStatus::Playing;
  if (ChangeStatus(CinematicStatus::Playing)) ResumeCinematicWithContext(currentContext_);
}

void Cinematic::Stop() {
  // Tests only Asked(), so that Stop also works while Play is still binding and currentStatus_ is
  // still Stopped.
  if (Asked() == CinematicStatus::Stopped) return;
  currentContext_.CinematicStatus = CinematicStatus::Stopped;
  ReleaseCinematicBindings();
  if (ChangeStatus(CinematicStatus::Stopped)) StopCinematicWithContext(currentContext_);
}

bool Cinematic::ChangeStatus(CinematicStatus status) {
  // If a participant called Stop during the binding, that Stop has already run in full, and the
  // change to Playing is dropped here.
  if (Asked() != status) return false;
  const CinematicStatus before = currentStatus_;
  {
    // The destructor of Changing also runs when a listener throws, so that the status is never left half changed.
    const struct Changing {
      ~Changing() {
        // A Stop inside CinematicStart has already set Stopped, which the outer change must not
        // overwrite with Playing.
        if (Changed.Asked() == Status) Changed.currentStatus_ = Status;
      }
      Cinematic& Changed;
      CinematicStatus Status;
    } changing{*this, status};
    switch (status) {
      case CinematicStatus::Stopped: CinematicEnd(currentContext_); break;
      case CinematicStatus::Paused: CinematicPause(currentContext_); break;
      case CinematicStatus::Playing:
        (before == CinematicStatus::Paused ? CinematicResumed : CinematicStart)(currentContext_);
        break;
    }
  }
  // A copy, because a participant may stop the cinematic and play it anew in its callback, which
  // clears allParticipants_.
  for (const auto& participant : Participants(allParticipants_)) {
    if (Asked() != status) return false;
    if (participant) participant->CinematicStateChanged(currentContext_);
  }
  return Asked() == status;
}

// ---- bindings ----

Cinematic::Pair Cinematic::FindPair(const CinematicBinding& binding) const {
  for (const auto& participant : allParticipants_) {
    if (!participant) continue;
    for (CinematicBindingTarget* target : participant->BindingTargets()) {
      // A binding without an identifier matches nothing, not even a target that has none either.
      // If several targets share the identifier, the first one found wins.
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
    // If the participant stopped the cinematic in the call above, the bindings have been released
    // already, and going on would bind one after the end.
    if (Asked() != CinematicStatus::Playing) return;
    binding->Rebind(pair.Target);
  }
}

void Cinematic::ReleaseCinematicBindings() {
  for (CinematicBinding* binding : CinematicBindings()) {
    const Pair pair = FindPair(*binding);
    // The pair is looked up again, not remembered, so after a Play that failed halfway this also
    // reaches targets whose control had not started.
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

// The end of the timeline ends the cinematic. When Stop itself stops the director, Asked() is
// Stopped already, so a HandleStopped called meanwhile returns at once.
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
