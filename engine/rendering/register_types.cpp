/*
 * Makes the rendering folder's components and assets known to the engine under fixed names, and
 * hands it the global renderer and quality objects through KeepWhileRunning.
 */
#include "engine/data/register.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/detail_group.h"
#include "engine/rendering/ground_shadow.h"
#include "engine/rendering/light.h"
#include "engine/rendering/material.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/rendering/particle_system.h"
#include "engine/rendering/picture_effects.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/theme.h"

template <>
void engine::RegisterFolder<"engine/rendering">() {
  KeepWhileRunning<renderer>();
  KeepWhileRunning<quality>();

  Register<Camera>("Camera");
  Register<MeshRenderer>("MeshRenderer");
  Register<ThemeZone>("ThemeZone");
  Register<FigureRenderer>("FigureRenderer");
  Register<DetailGroup>("DetailGroup");
  Register<ParticleSystem>("ParticleSystem");
  Register<GroundShadow>("GroundShadow");
  Register<Light>("Light");
  Register<PictureEffects>("PictureEffects");

  Register<Material>("Material");
  // Quality::Levels asks the assets for this type at settings/quality, and throws if it finds none
  // there.
  Register<QualitySettings>("QualitySettings");
  Register<Theme>("Theme");
}
