/*
 * Declares the store that owns templates built from models, and the global pointer through which
 * TemplateOf reaches it.
 */
#pragma once
#include <vector>

#include "game/track/themes/look_template.h"

namespace Ostrel::Nembra::RunnerMode {

// Stores the templates made by TemplateOf.
class ModelTemplates {
 public:
  SceneObject& Of(Mesh& model, const ModelPlacement& placement);

 private:
  struct Made {
    Ref<Mesh> Model;
    ModelPlacement Placement;
    Owned<SceneObject> Look;
  };
  // References returned by Of point to the owned objects, so they survive when this vector grows.
  std::vector<Made> made_;
};
inline constinit ModelTemplates* modelTemplates = nullptr;

}  // namespace Ostrel::Nembra::RunnerMode
