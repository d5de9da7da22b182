/*
 * Names the parts of a bar for the type description and has no logic of its own.
 */
#pragma once
#include "engine/objects/scene_object.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/names.h"

namespace Vantor::UI {

// Holds the parts of a bar, which other components fill.
class ProgressBar final : public Component {
 public:
  static void Describe(TypeBuilder<ProgressBar>& type) {
    type.Field("ProgressBar", &ProgressBar::ProgressBar_)
        .Field("GoalProgressText", &ProgressBar::GoalProgressText_)
        .Field("CompletedGroup", &ProgressBar::CompletedGroup)
        .Field("cumulativeValueBar", &ProgressBar::CumulativeValueBar);
  }
  // Open to other components, like the value below, while the image and the text are private and
  // have no accessor here.
  Ref<SceneObject> CompletedGroup;
  float CumulativeValueBar = 0;

 private:
  Ref<Image> ProgressBar_;
  Ref<Label> GoalProgressText_;
};

}  // namespace Vantor::UI
