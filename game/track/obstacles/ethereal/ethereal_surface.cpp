/*
 * Switches a bridge or ramp between a body and an outline, and lets the runner pass through the
 * body in some directions. On enabling, it starts hidden and registers as soon as a manager
 * exists; from then on the manager calls Show and Hide. A contact that should not stop the runner
 * turns the body's collider into a trigger, and his exit makes it solid again.
 */
#include "game/track/obstacles/ethereal/ethereal_surface.h"

#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/track/runner/runner_pawn_interface.h"

namespace Ostrel::Nembra::RunnerMode {

static IEtherealManager* Manager() { return ServiceLocator::Find<IEtherealManager>(); }

void EtherealSurface::Describe(TypeBuilder<EtherealSurface>& type) {
  type.Field("Body", &EtherealSurface::Body_)
      .Field("Outline", &EtherealSurface::Outline_)
      .Field("FX", &EtherealSurface::FX_)
      .Field("PhaseThreshold", &EtherealSurface::PhaseThreshold_);
}

void EtherealSurface::CheckContent(const Reader& reader) const {
  if (!Body_ || !Outline_ || !FX_) reader.Complain("Body, Outline and FX are needed");
}

// ---- hidden and shown ----

void EtherealSurface::OnEnable() {
  // Must come before registering, because the manager may show the surface during registration.
  Hide();
  StartRoutine(Register());
}

Routine EtherealSurface::Register() {
  co_await Until([] { return Manager() != nullptr; });
  Manager()->RegisterEtherealSurface(*this);
}

void EtherealSurface::OnDisable() {
  if (Body_ && Outline_ && FX_) Hide();  // they may be gone while a scene is removed
  if (Manager()) Manager()->UnregisterEtherealSurface(*this);
}

void EtherealSurface::Show() {
  Wake(true);
  SetSolid(true);  // no exit was reported if the runner was inside while the look went back to its pool
  FX_->Play();
}

void EtherealSurface::Hide() {
  // The effect stops before Wake deactivates the object that owns it.
  FX_->StopImmediately();
  Wake(false);
}

void EtherealSurface::Wake(bool on) {
  Body_->SetActive(on);
  Outline_->SetActive(!on);
  FX_->Owner().SetActive(on);
}

bool EtherealSurface::IsRamp() const { return FX_->Name().find("Ramp") != std::string::npos; }

// ---- passing through ----

void EtherealSurface::HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) {
  constexpr float Exact = 1e-4f, StepHeight = 0.3f;  // metres that the runner can step up
  const Vec3 normal = info.Hit.Normal;
  // About -1 when he runs head-on into a face, 0 when the face is parallel to his way, as a side,
  // top or underside is.
  const float sight = Dot(pawn.Transform().Forward(), normal);
  const float height = std::abs(info.Hit.Point.y - pawn.Transform().Position().y);
  // The height check keeps low edges and the top solid: with a threshold of 0, landing gives sight
  // 0 and would pass, but the contact is at his feet, less than 0.3 m up.
  const bool isAgainstIt = sight <= PhaseThreshold_ + Exact && height >= StepHeight;
  // An underside has the normal (0, -1, 0), and -1 is less than 0.0001 - 1. This case does not
  // depend on PhaseThreshold.
  const bool isBelowIt = std::abs(sight) < Exact && normal.y < Exact - 1;
  if (isAgainstIt || isBelowIt) SetSolid(false);
}

void EtherealSurface::HandlePawnColliderExited(IRunnerPawn&) { SetSolid(true); }

void EtherealSurface::SetSolid(bool on) { PartOf<Collider>(*Body_).SetTrigger(!on); }

}  // namespace Ostrel::Nembra::RunnerMode
