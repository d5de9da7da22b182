#include "engine/data/register.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/material.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/theme.h"

template <>
void engine::RegisterFolder<"engine/rendering">() {
  KeepWhileRunning<renderer>();

  Register<Camera>("Camera");
  Register<MeshRenderer>("MeshRenderer");
  Register<FigureRenderer>("FigureRenderer");

  Register<Material>("Material");
  Register<Theme>("Theme");
}
