/*
 * Lets the scene's pet hop if the touch lies on its figure; without a pet the touch does nothing.
 */
#include "game/pets/hub/touched_pet.h"

#include "engine/scenes/scenes.h"
#include "game/hub/touched_figures.h"
#include "game/pets/pet_controller.h"

namespace Vantor::UI {

void TouchedPet::OnPointerClick(const engine::PointerEvent& touch) {
  auto* const pet = scenes->FindAny<Pets::PetController>();
  if (pet && Hub::TouchedFigures::IsOn(&pet->Owner(), touch)) pet->Hop();
}

}  // namespace Vantor::UI
