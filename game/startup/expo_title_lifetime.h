#pragma once
#include "engine/animation/animator.h"
#include "engine/rendering/theme.h"
#include "engine/routines/task.h"
#include "engine/scenes/scenes.h"
#include "game/names.h"
#include "game/sky/lighting_properties_manager.h"

namespace Vantor::Expo {

// The runner on the title screen, in the light of the next run's land.
class ExpoTitleLifetime final : public Component {
 public:
  static void Describe(TypeBuilder<ExpoTitleLifetime>& type);
  void OnCreate() override;  // puts the chosen runner in the place of the authored one
  void OnEnable() override;
  void OnStart() override;
  void OnLateUpdate() override;

  Task<> StartTitle();  // ends with the animation of the start
  void ChangeToIdleAnimation();

 private:
  void OnActiveSceneChanged(Scene* before, Scene* now);

  Ref<Theme> Theme_;  // light and colours of the scene before the first run has ended
  Ref<Animator> TitleAnimator_;  // its controller has the integer "IntroState" and the layer "Body"
  Ref<Sky::LightingPropertiesManager> SceneLight_;  // on while the title is the active scene
};

}  // namespace Vantor::Expo
