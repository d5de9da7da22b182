#pragma once
#include <string>
#include <vector>

#include "engine/data/asset_link.h"
#include "engine/rendering/theme.h"
#include "framework/boot/scriptable_coroutine.h"
#include "game/startup/loading_display.h"

namespace Vantor {

// The visible start of the game: runs the boot steps one after the other behind the loading view, which shows the
// progress. If a step fails, the player sees its name and can try again.
class SplashScreenLoadBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<SplashScreenLoadBootStep>& type);
  void CheckContent(const Reader& reader) const;
  Routine Run() override;

 private:
  Routine ShowLoadingView();
  Routine HideSplash();
  Routine RunStep(Ref<ScriptableCoroutine> step, std::size_t index);

  std::string SceneName_;  // name of the scene with the first picture
  Ref<Theme> FirstSky_;  // sky of the title scene, which is prepared while the steps run
  // Their names are shown to the player. Each is loaded when it begins, with all that the steps before it have
  // downloaded.
  std::vector<AssetLink<ScriptableCoroutine>> BootSteps_;

  Ref<UI::LoadingDisplay> loadingUI_;  // null before the views are loaded
};

}  // namespace Vantor
