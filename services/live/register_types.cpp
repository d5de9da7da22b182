/*
 * Registers SatoriSystem with the engine by name, for the folder "services/live".
 */
#include "engine/data/register.h"
#include "services/live/satori_system.h"

template <>
void engine::RegisterFolder<"services/live">() {
  Register<services::SatoriSystem>("SatoriSystem");
}
