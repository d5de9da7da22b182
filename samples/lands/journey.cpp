/*
 * Moves its object forward at a steady speed, changes the theme at the border and begins again at
 * the end, from the place it had in OnCreate.
 */
#include "samples/lands/journey.h"

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/renderer.h"

namespace samples {

using namespace engine;

void Journey::Describe(TypeBuilder<Journey>& type) {
  type.Field("First", &Journey::First_)
      .Field("Next", &Journey::Next_)
      .Field("Border", &Journey::Border_)
      .Field("End", &Journey::End_)
      .Field("Speed", &Journey::Speed_);
}

void Journey::OnCreate() {
  start_ = Owner().Position();
  renderer->SetTheme(First_);
  renderer->PrepareSky(Next_);
}

void Journey::OnUpdate() {
  const Vec3 before = Owner().Position(), now = before + Forward * Speed_ * Time::Delta();
  Owner().SetPosition(now.z < End_ ? now : start_);
  // Comparing the places before and after the step makes this true in the crossing frame only,
  // however long the step is.
  if (before.z < Border_ && now.z >= Border_) renderer->ChangeTheme(Next_);
  if (now.z >= End_) renderer->SetTheme(First_);  // back at the start in one frame, the light too
}

}  // namespace samples
