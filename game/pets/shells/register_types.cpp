/*
 * Registers the settings, the manager and the pet controller extension for shells, each under the
 * name of its class.
 */
#include "engine/data/register.h"
#include "game/pets/shells/turtle_gameplay_manager.h"
#include "game/pets/shells/turtle_pet_controller_extension.h"

template <>
void engine::RegisterFolder<"game/pets/shells">() {
  using namespace Vantor::Pets;
  Register<AdditionalTurtleSettings>("AdditionalTurtleSettings");
  Register<TurtleGameplayManager>("TurtleGameplayManager");
  Register<TurtlePetControllerExtension>("TurtlePetControllerExtension");
}
