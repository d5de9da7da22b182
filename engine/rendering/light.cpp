/*
 * Registers the light with the renderer when it is enabled and takes it out when disabled.
 */
#include "engine/rendering/light.h"

#include "engine/rendering/renderer.h"

namespace engine {

void Light::Describe(TypeBuilder<Light>& type) {
  type.Field("Colour", &Light::Colour).Field("Intensity", &Light::Intensity);
}
void Light::OnEnable() { renderer->Add(*this); }
void Light::OnDisable() { renderer->Remove(*this); }

}  // namespace engine
