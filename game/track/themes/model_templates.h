#pragma once
#include <vector>

#include "game/track/themes/look_template.h"

namespace Ostrel::Nembra::RunnerMode {

// Keeps the templates of models that stand alone.
class ModelTemplates {
 public:
  SceneObject& Of(Mesh& model, const ModelPlacement& placement);

 private:
  struct Made {
    Ref<Mesh> Model;
    ModelPlacement Placement;
    Owned<SceneObject> Look;
  };
  std::vector<Made> made_;
};
inline constinit ModelTemplates* modelTemplates = nullptr;

}  // namespace Ostrel::Nembra::RunnerMode
