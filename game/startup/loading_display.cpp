/*
 * Shows how far loading has come, and which build is running. Callers push a step name and a
 * fraction, and each new fraction also decides anew whether the bar may be seen. That depends on a
 * flag of the view and on whether the application is ready, so the bar goes away at the first
 * update after the start is over. The build text comes from a file or from the runtime build info,
 * and both write to the same label.
 */
#include "game/startup/loading_display.h"

#include "engine/data/json_text.h"
#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/text/format.h"
#include "framework/boot/application_lifetime.h"
#include "game/platform/runtime_build_info.h"

namespace Vantor::UI {

void LoadingDisplay::Describe(TypeBuilder<LoadingDisplay>& type) {
  type.Base<UIView>()
      .Field("LoadingPercentTextDisplay", &LoadingDisplay::LoadingPercentTextDisplay_)
      .Field("LoadingStepTextDisplay", &LoadingDisplay::LoadingStepTextDisplay_)
      .Field("InformationText", &LoadingDisplay::InformationText_)
      .Field("ProgressBarImage", &LoadingDisplay::ProgressBarImage_)
      .Field("ProgressBar", &LoadingDisplay::ProgressBar_)
      .Field("BackgroundOverlay", &LoadingDisplay::BackgroundOverlay_)
      .Field("ProgressBarEnabled", &LoadingDisplay::ProgressBarEnabled_);
}

namespace {
struct BuildData {
  std::string Changelist, BuildDate, ApplicationVersion;
  bool IsDebug = false;
  // The described names start with an underscore, unlike the members, so the JSON text has to use
  // keys such as _Changelist.
  static void Describe(TypeBuilder<BuildData>& type) {
    type.Field("_Changelist", &BuildData::Changelist)
        .Field("_IsDebug", &BuildData::IsDebug)
        .Field("_BuildDate", &BuildData::BuildDate)
        .Field("_ApplicationVersion", &BuildData::ApplicationVersion);
  }
};
}  // namespace

void LoadingDisplay::LoadGameData(Label& informationText) {
  // Cleared first, so that a missing or unreadable file leaves an empty label instead of an old
  // text.
  informationText.SetText("");
  try {
    const std::optional<std::string> file = ReadFile(BuildDataPath_);
    if (!file) return Log(Format("No BuildData.json file exists at `{0}`", BuildDataPath_));
    const auto build = FromJson<BuildData>(*file);
    informationText.SetText(Format("Changelist: {0} Version: {1}  Debug: {2}",
                                   build.Changelist.empty() ? "UNDEFINED" : build.Changelist, build.ApplicationVersion,
                                   build.IsDebug ? "TRUE" : "FALSE"));
  } catch (const std::exception& error) {
    LogWarning(error.what());
  }
}

bool LoadingDisplay::ShowFancyLoadingScreen() {
  const auto* application = ApplicationLifetime::Instance();
  // Without an application object the game counts as still starting.
  return !application || !application->IsApplicationReady();
}

void LoadingDisplay::OnCreate() {
  UIView::OnCreate();
  SetLoadingStepName("Loading...");
  SetLoadingPercent(0);
  LoadGameData(*InformationText_);
}

void LoadingDisplay::OnEnable() {
  // The overlay is the opposite of the start picture: while the game starts it is off, afterwards
  // it is on.
  SetBackgroundOverlay(!ShowFancyLoadingScreen());
  UpdateProgressBar();
  StartRoutine(LoadAndDisplayRuntimeBuildInfo());
}

void LoadingDisplay::SetLoadingStepName(const std::string& stepName) {
  // An empty name is refused, and the former step stays on the screen.
  if (stepName.empty()) return LogWarning("Null or empty string passed to loadingDisplay");
  LoadingStepTextDisplay_->SetText(stepName);
}

void LoadingDisplay::SetLoadingPercent(float percent) {
  LoadingPercentTextDisplay_->SetText(Format("Loading... {0:P}", percent));
  ProgressBarImage_->SetFillAmount(percent);
  UpdateProgressBar();
}

void LoadingDisplay::SetBackgroundOverlay(bool value) { BackgroundOverlay_->SetActive(value); }

void LoadingDisplay::SetProgressBarEnabled(bool value) {
  ProgressBarEnabled_ = value;
  UpdateProgressBar();
}

void LoadingDisplay::UpdateProgressBar() {
  // Both conditions must hold. The build text is switched together with the bar, so it is hidden
  // between scenes too.
  const bool visible = ProgressBarEnabled_ && ShowProgressBars();
  ProgressBar_->SetActive(visible);
  InformationText_->Owner().SetActive(visible);
}

Routine LoadingDisplay::LoadAndDisplayRuntimeBuildInfo() {
  // Replaces what LoadGameData wrote, because the version may not be known for some frames.
  InformationText_->SetText("");
  co_await Until([] { return !RuntimeBuildInfo::ApplicationVersion().empty(); });
  // Read after the wait, as only the version is waited for. An empty changelist shows as UNDEFINED
  // CL, while 123 shows as (123).
  const std::string& changelist = RuntimeBuildInfo::Changelist();
  InformationText_->SetText(RuntimeBuildInfo::ParseVersionNumber(RuntimeBuildInfo::ApplicationVersion()) + " | " +
                            (changelist.empty() ? "UNDEFINED CL" : "(" + changelist + ")") + " ");
}

}  // namespace Vantor::UI
