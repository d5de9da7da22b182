#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/startup/loading_progress.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// The loading view. At the start of the game it tells how far that is; over a change of scenes it is a picture only.
class LoadingDisplay final : public UIView, public ILoadingProgress {
 public:
  static void Describe(TypeBuilder<LoadingDisplay>& type);

  void SetLoadingStepName(const std::string& stepName) override;  // what is being done
  void SetLoadingPercent(float percent) override;  // 0 to 1
  void SetBackgroundOverlay(bool value);
  void SetProgressBarEnabled(bool value);

  static bool ShowFancyLoadingScreen();  // while the game starts
  static bool ShowProgressBars() { return ShowFancyLoadingScreen(); }

  void OnCreate() override;
  void OnEnable() override;

 private:
  void UpdateProgressBar();
  Routine LoadAndDisplayRuntimeBuildInfo();

  Ref<Label> LoadingPercentTextDisplay_, LoadingStepTextDisplay_;
  Ref<Label> InformationText_;  // version of the game
  Ref<Image> ProgressBarImage_;  // fills
  Ref<SceneObject> ProgressBar_;  // the whole of it, with both texts
  Ref<SceneObject> BackgroundOverlay_;  // the picture, when no other one lies behind the view
  bool ProgressBarEnabled_ = false;
};

}  // namespace Vantor::UI
