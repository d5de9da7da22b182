/*
 * Registers the identifier, comment and animator preview types of the utilities folder, each under
 * its own name.
 */
#include "engine/data/register.h"
#include "framework/core/utilities/identifier.h"
#include "framework/core/utilities/markers.h"

template <>
void engine::RegisterFolder<"framework/core/utilities">() {
  using namespace Ostrel::Nembra::GameCore;
  Register<Identifier>("Identifier");
  Register<CommentComponent>("CommentComponent");
  Register<AnimatorWrapperOnGUIPreview>("AnimatorWrapperOnGUIPreview");
}
