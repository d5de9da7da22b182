/*
 * Registers Body under the text name "Body" for its folder.
 */
#include "engine/data/register.h"
#include "framework/core/bodies/body.h"

template <>
void engine::RegisterFolder<"framework/core/bodies">() {
  using Ostrel::Nembra::GameCore::Body;
  Register<Body>("Body");
}
