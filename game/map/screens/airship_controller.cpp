/*
 * Flies the airship to the player's cell and lets it hover there. The flight moves the owner,
 * while hovering moves only the child with the model, so the two never work against each other.
 * destination_ links the parts: MoveAirshipToPosition sets it, Fly steers towards it in each
 * frame, and OnEnable jumps to it.
 */
#include "game/map/screens/airship_controller.h"

#include <cmath>

#include "engine/loop/time.h"
#include "engine/math/curve.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/renderer.h"

namespace Vantor::ExplorationScoutMode {

static constexpr float GroundHeight = 0.17f;  // metres; height of a cell
static constexpr float NoWay = 1e-3f;  // metres; shorter distances need no flight

void AirshipController::Describe(TypeBuilder<AirshipController>& type) {
  type.Field("HoverAmount", &AirshipController::HoverAmount_)
      .Field("HoverSpeed", &AirshipController::HoverSpeed_)
      .Field("Airship", &AirshipController::Airship_)
      .Field("AirshipHeight", &AirshipController::AirshipHeight_)
      .Field("AirshipFlightDuration", &AirshipController::AirshipFlightDuration_)
      .Field("GameState", &AirshipController::GameState_);
}

// Before the first destination is set, destination_ is only the origin, so the owner stays where
// it is.
void AirshipController::OnEnable() {
  // A page that covered the map has ended the flight.
  if (hasPlace_) Owner().SetPosition(destination_);
  GameState_->OnAirshipEnabled();
}
void AirshipController::OnDisable() { GameState_->OnAirshipDisabled(); }

void AirshipController::OnLateUpdate() {
  // The angle is reduced to one turn before the cast, because a float is too coarse for large
  // angles. At 2 radians a second, one swing takes about 3.14 seconds.
  const float height = HoverAmount_ * std::sin(static_cast<float>(std::fmod(Time::Now() * HoverSpeed_, Pi * 2)));
  Airship_->SetLocalPosition({0, height, 0});
  // Measured from the owner, not the model, so the blob does not bob. With the default height it
  // lies 1.5 - 0.17 = 1.33 m below the owner, on top of the cell.
  renderer->DrawBlob(
      {.Ground = Owner().Position() - Up * (AirshipHeight_ - GroundHeight), .Radius = 0.2f, .Strength = 0.5f});
}

// The first call places the airship without a flight.
void AirshipController::MoveAirshipToPosition(Vec3 destination) {
  if (!std::exchange(hasPlace_, true)) {
    destination_ = destination;
    return Owner().SetPosition(destination);
  }
  // Compared with the last destination, not the present position, so that a repeated call does not
  // restart a flight under way.
  if (Distance(destination, destination_) < NoWay) return;
  destination_ = destination;
  // Routines are not needed while hidden: OnEnable will place the airship at the stored
  // destination.
  if (!Owner().ActiveInScene()) return;
  StartRoutine(flight_, Fly());
}

Routine AirshipController::Turn(Vec3 way) {
  constexpr float Seconds = 0.15f;
  // A way of almost no length gives no direction to look in.
  if (Length(way) < NoWay) co_return;
  const Quat from = Owner().Rotation(), to = LookRotation(way);
  for (float passed = 0; passed < Seconds; passed += Time::Delta()) {
    Owner().SetRotation(glm::slerp(from, to, passed / Seconds));
    co_await NextFrame();
  }
  // The share in the loop stays below 1, so the exact rotation is set here.
  Owner().SetRotation(to);
}

Routine AirshipController::Fly() {
  StartRoutine(Turn(destination_ - Owner().Position()));
  // Has to live across frames, because SmoothDamp reads and updates it in each step.
  Vec3 velocity{0};
  while (Distance(Owner().Position(), destination_) > NoWay) {
    Owner().SetPosition(SmoothDamp(Owner().Position(), destination_, velocity, AirshipFlightDuration_, Time::Delta()));
    co_await NextFrame();
  }
  // Removes the rest of up to NoWay at which the loop stops.
  Owner().SetPosition(destination_);
}

}  // namespace Vantor::ExplorationScoutMode
