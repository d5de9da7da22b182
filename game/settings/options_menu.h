#pragma once
#include <string>
#include <vector>

#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "game/account/records/options_save_data.h"
#include "game/account/session/auth_provider_status_button.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor {

// The screen with the settings for sound, picture and account.
class OptionsMenu final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<OptionsMenu>& type);
  void OnCreate() override;
  void OnDisable() override;

 private:
  void OnBackPressed() override;
  void OnNoWayBack() override { Close(); }  // covers the whole screen, as a page does
  void ShowOptions();
  void ShowAccount();
  void HandleMusicVolumeChange(float newVolume);
  void HandleSFXVolumeChange(float newVolume);
  void ShowQuality(int level);
  void UpdateGraphicsQualitySliderSelection(float quality);
  void SetFrameRate(float value);
  void SetColourVision(float value);
  void ApplyScreenShakeIntensity(float intensity);
  void OnOptionChanged(float);
  Routine SaveInAMoment();
  void ShowSharing();
  void ChangeAge();
  void CopyUserId();
  void PromptClearSaveData();
  Task<> ClearSaveData();
  Task<> AskAgeAndConsent();
  void CloseApp();
  Task<> Link(Ref<AuthProviderStatusButton> button);
  void OpenSupport();
  void OpenTerms();
  OptionsSaveData& Options() const;

  std::string SupportUrl_, TosUrl_;  // https addresses; an empty one hides its button
  Ref<Button> ResumeButton_, BtnSupport_, BtnTos_, BtnPrivacy_, BtnClearSaveData_, BtnCopyId_;
  Ref<Slider> ScreenShakeSlider_, FrameRateSlider_, GraphicsTierSlider_, MusicVolumeSlider_, SFXVolumeSlider_;
  Ref<Slider> ColourVisionSlider_;
  std::vector<Ref<SceneObject>> GraphicsQualityIcons_;  // one for each quality level
  Ref<Label> FrameRateDescriptionText_, ColourVisionText_;
  Ref<Label> UserIdText_, BuildInfoAppVersion_, BuildInfoCL_;
  Ref<SceneObject> SharingRow_;  // row with the switch for sharing statistics
  Ref<SceneObject> CloseAppPrompt_;  // tells the player to restart the game
  Ref<SceneObject> LaterButton_;  // on CloseAppPrompt_
  Ref<SceneObject> AuthProviderContainer_, AuthProviderButton_;  // the second is a template
  RoutineHandle saving_;
};

}  // namespace Vantor
