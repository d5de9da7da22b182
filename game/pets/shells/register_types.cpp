#include "engine/data/register.h"
#include "game/pets/shells/turtle_gameplay_manager.h"

template <>
void engine::RegisterFolder<"game/pets/shells">() {
  using namespace Vantor::Pets;
  Register<AdditionalTurtleSettings>("AdditionalTurtleSettings");
  Register<TurtleGameplayManager>("TurtleGameplayManager");
}
