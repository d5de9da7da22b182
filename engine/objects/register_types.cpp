/*
 * Makes Renewal known by name among the types of its folder.
 */
#include "engine/objects/renewal.h"

template <>
void engine::RegisterFolder<"engine/objects">() {
  Register<Renewal>("Renewal");
}
