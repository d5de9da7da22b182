#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/startup/loading_progress.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// The loading view. Shows the progress while the game starts; between scenes it shows only a picture.
class LoadingDisplay final : public UIView, public ILoadingProgress {
 public:
  static void Describe(TypeBuilder<LoadingDisplay>& type);

  void SetLoadingStepName(const std::string& stepName) override;  // stepName: the current step
  void SetLoadingPercent(float percent) override;  // 0 to 1
  void SetBackgroundOverlay(bool value);
  void SetProgressBarEnabled(bool value);

  // Writes into a label from which sources the game was built. Their file lies only in a developer's working folder.
  static void LoadGameData(Label& informationText);

  static bool ShowFancyLoadingScreen();  // true while the game starts
  static bool ShowProgressBars() { return ShowFancyLoadingScreen(); }

  void OnCreate() override;
  void OnEnable() override;

 private:
  static constexpr const char* BuildDataPath_ = "Assets/Build/BuildInfo.json";

  void UpdateProgressBar();
  Routine LoadAndDisplayRuntimeBuildInfo();

  Ref<Label> LoadingPercentTextDisplay_, LoadingStepTextDisplay_;
  Ref<Label> InformationText_;  // the game's version
  Ref<Image> ProgressBarImage_;  // its fill shows the progress
  Ref<SceneObject> ProgressBar_;  // the bar with both texts
  Ref<SceneObject> BackgroundOverlay_;  // picture that is shown if there is none behind the view
  bool ProgressBarEnabled_ = false;
};

}  // namespace Vantor::UI
