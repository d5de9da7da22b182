/*
 * Keeps a list of jolts and works out how far they move a camera at a given place and time. Create
 * starts a jolt at the current game time, ImpulseEvent::At gives its swing, and Impulses::At
 * weakens each swing by distance and sums them. ImpulseListener adds that sum to the camera's
 * shake. The list shares its events with the callers of Create, who can end one early with Cancel.
 */
#include "engine/cameras/impulses.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/time.h"
#include "engine/math/noise.h"

namespace engine {

void ImpulseDefinition::Describe(TypeBuilder<ImpulseDefinition>& type) {
  type.Field("Channels", &ImpulseDefinition::Channels)
      .Field("Strength", &ImpulseDefinition::Strength)
      .Field("Frequency", &ImpulseDefinition::Frequency)
      .Field("AttackTime", &ImpulseDefinition::AttackTime)
      .Field("SustainTime", &ImpulseDefinition::SustainTime)
      .Field("DecayTime", &ImpulseDefinition::DecayTime)
      .Field("Radius", &ImpulseDefinition::Radius)
      .Field("Dissipation", &ImpulseDefinition::Dissipation);
}
void ImpulseListener::Describe(TypeBuilder<ImpulseListener>& type) {
  type.Field("Channels", &ImpulseListener::Channels).Field("Gain", &ImpulseListener::Gain);
}

void ImpulseEvent::Cancel(double time, bool withoutDecay) {
  // The minimum lets a cancel bring the end forward but never put it off.
  End = std::min(End, time);
  if (withoutDecay) Definition.DecayTime = 0;
}

Vec3 ImpulseEvent::At(double time) const {
  const auto age = static_cast<float>(time - Start), sinceEnd = static_cast<float>(time - End);
  // A DecayTime of 0 returns here from End on, so the division below never meets a zero.
  if (age < 0 || sinceEnd >= Definition.DecayTime) return Vec3(0);
  float strength = Definition.Strength;
  // With an AttackTime of 0 this is skipped, since age is not negative here.
  if (age < Definition.AttackTime) strength *= age / Definition.AttackTime;
  // The square lets the jolt fade out softly: 0.35 seconds into a decay of 0.7, a quarter of the
  // strength is left.
  if (sinceEnd > 0) strength *= (1 - sinceEnd / Definition.DecayTime) * (1 - sinceEnd / Definition.DecayTime);
  // Swings mostly along the velocity, and a little in all directions.
  const float turns = age * Definition.Frequency;
  const Vec3 aside = Wander3(turns * 2, 3) * Length(Velocity) * 0.35f;
  return (Velocity * std::cos(turns * 2 * Pi) + aside) * strength;
}

std::shared_ptr<ImpulseEvent> Impulses::Create(const ImpulseDefinition& definition, Vec3 position, Vec3 velocity) {
  const double now = CurrentTime();
  events_.push_back(std::make_shared<ImpulseEvent>(
      ImpulseEvent{definition, position, velocity, now, now + definition.AttackTime + definition.SustainTime}));
  return events_.back();
}
void Impulses::Clear() { events_.clear(); }
double Impulses::CurrentTime() const { return Time::Now(); }

void Impulses::RemoveFinished() {
  const double now = CurrentTime();
  // The same limit as in ImpulseEvent::At, so a jolt goes only when it adds nothing more.
  std::erase_if(events_, [=](const auto& event) { return now >= event->End + event->Definition.DecayTime; });
}

Vec3 Impulses::At(Vec3 place, int channels) const {
  Vec3 sum{0};
  for (const auto& event : events_) {
    const ImpulseDefinition& definition = event->Definition;
    if (!(definition.Channels & channels)) continue;
    const float beyond = Distance(place, event->Position) - definition.Radius;
    // With Radius and Dissipation both 100, a camera 150 metres away is 50 beyond and feels half.
    // Without Dissipation the jolt stops at the radius.
    const float felt = beyond <= 0                  ? 1
                       : definition.Dissipation > 0 ? std::max(0.f, 1 - beyond / definition.Dissipation)
                                                    : 0;
    sum += event->At(CurrentTime()) * felt;
  }
  return sum;
}

void ImpulseListener::AfterStage(VirtualCamera&, int stage, CameraState& state, float) {
  // Waits for the call after all stages: the position is final then, and the jolts are added once
  // instead of once per stage.
  if (stage == AllStages) state.Shake += impulses->At(state.Position, Channels) * Gain;
}

}  // namespace engine
