#pragma once
#include <string>
#include <vector>

#include "engine/rendering/theme.h"
#include "framework/boot/scriptable_coroutine.h"
#include "game/startup/loading_display.h"

namespace Vantor {

// The start of the game as its player sees it: one step after the other, behind the loading view, which tells how far
// it is. A step that fails is named and can be tried again.
class SplashScreenLoadBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<SplashScreenLoadBootStep>& type);
  void CheckContent(const Reader& reader) const;
  Routine Run() override;

 private:
  Routine ShowLoadingView();
  Routine RunStep(std::size_t index);

  std::string SceneName_;  // of the scene with the first picture
  Ref<Theme> FirstSky_;  // of the title: painted while the steps are done
  std::vector<Ref<ScriptableCoroutine>> BootSteps_;  // their names are shown

  Ref<UI::LoadingDisplay> loadingUI_;  // null until there are views
};

}  // namespace Vantor
