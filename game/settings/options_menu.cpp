/*
 * Fills the options window from the save data, the sound volumes and the current quality level,
 * and carries each change of a control back to them. Most settings act at once, and a delayed save
 * follows when the control rests. The graphics quality is only noted while the menu is open and
 * applied in OnDisable. The account part links accounts, deletes them, and asks again for age and
 * consent; these tasks run on after the click. Linking and consent may end in a prompt to close
 * the app, which OnBackPressed treats specially.
 */
#include "game/settings/options_menu.h"

#include <SDL_clipboard.h>

#include "engine/log/log.h"
#include "engine/loop/engine.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/ground_shadow.h"
#include "engine/rendering/quality.h"
#include "engine/storage/preferences.h"
#include "engine/system/browser.h"
#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "engine/ui/toggle.h"
#include "framework/debug/native_debug.h"
#include "framework/effects/colorblind_post_process.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/save_data.h"
#include "game/account/session/game_coordinator.h"
#include "game/account/session/link_account.h"
#include "game/account/session/new_account_util.h"
#include "game/account/session/play_games_auth_provider.h"
#include "game/ads/applovin_initializer.h"
#include "game/analytics/event_journal.h"
#include "game/analytics/start_events.h"
#include "game/platform/runtime_build_info.h"
#include "game/settings/graphics_quality_controller.h"
#include "game/sound/audio_manager.h"
#include "game/startup/gates/age_question.h"
#include "game/startup/gates/privacy_consent.h"
#include "game/ui/popups/placeholder_popup.h"
#include "game/ui/popups/try.h"

namespace Vantor {

// For each quality level: the greatest value of the slider that selects it, and the value at which the knob rests.
static constexpr float QualitySteps[] = {0.2f, 0.353f, 0.686f, 1};
// Indexed by the saved FrameRateSetting, so the order must match the numbers of that enum.
static constexpr const char* FrameRateDescriptionStrings[] = {"30 FPS", "60 FPS", "Uncapped"};

// Colours that the player sees less, in the order of the slider.
static constexpr std::pair<ColorblindMode, const char*> ColourVisions[] = {
    {ColorblindMode::Normal, "Options_SeesAll"},
    {ColorblindMode::Protanopia, "Options_SeesLessRed"},
    {ColorblindMode::Deuteranopia, "Options_SeesLessGreen"},
    {ColorblindMode::Tritanopia, "Options_SeesLessBlue"}};

// CloseApp is described as an operation because OnCreate connects no button to it.
void OptionsMenu::Describe(TypeBuilder<OptionsMenu>& type) {
  type.Base<UIView>()
      .Field("SupportUrl", &OptionsMenu::SupportUrl_)
      .Field("TosUrl", &OptionsMenu::TosUrl_)
      .Field("ResumeButton", &OptionsMenu::ResumeButton_)
      .Field("BtnSupport", &OptionsMenu::BtnSupport_)
      .Field("BtnTos", &OptionsMenu::BtnTos_)
      .Field("BtnPrivacy", &OptionsMenu::BtnPrivacy_)
      .Field("BtnClearSaveData", &OptionsMenu::BtnClearSaveData_)
      .Field("BtnCopyId", &OptionsMenu::BtnCopyId_)
      .Field("ScreenShakeSlider", &OptionsMenu::ScreenShakeSlider_)
      .Field("FrameRateSlider", &OptionsMenu::FrameRateSlider_)
      .Field("GraphicsTierSlider", &OptionsMenu::GraphicsTierSlider_)
      .Field("GraphicsQualityIcons", &OptionsMenu::GraphicsQualityIcons_)
      .Field("MusicVolumeSlider", &OptionsMenu::MusicVolumeSlider_)
      .Field("SFXVolumeSlider", &OptionsMenu::SFXVolumeSlider_)
      .Field("ColourVisionSlider", &OptionsMenu::ColourVisionSlider_)
      .Field("ColourVisionText", &OptionsMenu::ColourVisionText_)
      .Field("FrameRateDescriptionText", &OptionsMenu::FrameRateDescriptionText_)
      .Field("UserIdText", &OptionsMenu::UserIdText_)
      .Field("BuildInfoAppVersion", &OptionsMenu::BuildInfoAppVersion_)
      .Field("BuildInfoCL", &OptionsMenu::BuildInfoCL_)
      .Field("SharingRow", &OptionsMenu::SharingRow_)
      .Field("CloseAppPrompt", &OptionsMenu::CloseAppPrompt_)
      .Field("LaterButton", &OptionsMenu::LaterButton_)
      .Field("AuthProviderContainer", &OptionsMenu::AuthProviderContainer_)
      .Field("AuthProviderButton", &OptionsMenu::AuthProviderButton_)
      .Operation("CloseApp", &OptionsMenu::CloseApp);
}

static ISaveDataStorage<SaveSystem::SaveData>& Storage() {
  return Services().Resolve<ISaveDataStorage<SaveSystem::SaveData>>();
}
OptionsSaveData& OptionsMenu::Options() const { return Storage().Data()->OptionsSaveData; }

void OptionsMenu::OnCreate() {
  UIView::OnCreate();
  ShowOptions();
  ShowAccount();
  ShowSharing();
  // Every toggle in the row passes its new state on as the player's consent.
  SharingRow_->FindInChildren<Toggle>(Which::All)->Changed.Add(this, &CCPAPopupPrompt::HandleUserConsentChoice);
  ResumeButton_->Clicked.Add(this, [this] { Close(); });
  BtnSupport_->Clicked.Add(this, &OptionsMenu::OpenSupport);
  BtnTos_->Clicked.Add(this, &OptionsMenu::OpenTerms);
  BtnPrivacy_->Clicked.Add(this, &OptionsMenu::ChangeAge);
  BtnClearSaveData_->Clicked.Add(this, &OptionsMenu::PromptClearSaveData);
  BtnCopyId_->Clicked.Add(this, &OptionsMenu::CopyUserId);
  // A button without an address to open is hidden.
  BtnSupport_->Owner().SetActive(!SupportUrl_.empty());
  BtnTos_->Owner().SetActive(!TosUrl_.empty());
}

// Showing the current level does not choose it, so it may still adapt itself.
void OptionsMenu::ShowOptions() {
  const OptionsSaveData& options = Options();
  // The controls get their values without an event and before their handlers are added. Otherwise,
  // opening the menu would count as a change by the player.
  MusicVolumeSlider_->SetWithoutEvent(SoundManager::Volume(SoundType::Music));
  SFXVolumeSlider_->SetWithoutEvent(SoundManager::Volume(SoundType::Effects));
  ScreenShakeSlider_->SetWithoutEvent(options.ScreenShakeIntensity);
  FrameRateSlider_->SetWithoutEvent(static_cast<float>(options.FrameRateSetting));
  // The clamp keeps a saved number outside 0 to 2 from reading past the three texts.
  FrameRateDescriptionText_->SetText(FrameRateDescriptionStrings[std::clamp(options.FrameRateSetting, 0, 2)]);
  ShowQuality(std::clamp(quality->Level(), 0, 3));
  const auto* const vision = std::ranges::find(ColourVisions, static_cast<ColorblindMode>(options.ColorblindMode),
                                               &std::pair<ColorblindMode, const char*>::first);
  // The slider stands for a place in ColourVisions, not for the number of the mode. A saved mode
  // that is not in the list is shown as the first entry, Normal.
  const auto place = vision == std::end(ColourVisions) ? 0 : vision - ColourVisions;
  ColourVisionSlider_->SetWithoutEvent(static_cast<float>(place));
  ColourVisionText_->SetText(texts->Find(ColourVisions[place].second));

  MusicVolumeSlider_->Changed.Add(this, &OptionsMenu::HandleMusicVolumeChange);
  SFXVolumeSlider_->Changed.Add(this, &OptionsMenu::HandleSFXVolumeChange);
  ScreenShakeSlider_->Changed.Add(this, &OptionsMenu::ApplyScreenShakeIntensity);
  FrameRateSlider_->Changed.Add(this, &OptionsMenu::SetFrameRate);
  ColourVisionSlider_->Changed.Add(this, &OptionsMenu::SetColourVision);
  GraphicsTierSlider_->Changed.Add(this, &OptionsMenu::UpdateGraphicsQualitySliderSelection);
  // Added after the sliders' own handlers, which write the value that OnOptionChanged announces
  // and saves. The volume sliders are left out, since their handlers write nothing to the options.
  for (const auto& slider : {ScreenShakeSlider_, FrameRateSlider_, ColourVisionSlider_, GraphicsTierSlider_})
    slider->Changed.Add(this, &OptionsMenu::OnOptionChanged);
}

void OptionsMenu::ShowAccount() {
  const auto orUndefined = [](const std::string& text) { return text.empty() ? "UNDEFINED" : text; };
  BuildInfoAppVersion_->SetText("App Version : " + orUndefined(RuntimeBuildInfo::ApplicationVersion()));
  BuildInfoCL_->SetText("CL : " + orUndefined(RuntimeBuildInfo::Changelist()));
  const auto& coordinator = Services().Resolve<GameCoordinator>();
  UserIdText_->SetText("User ID : " + coordinator.NakamaSystem().UserId());

  // Clears the container first, so that the new button is the only one in it. Without a platform
  // service for games there is nothing to link, and the container is hidden.
  AuthProviderContainer_->DestroyChildren();
  if (!ServiceLocator::Find<IPlatformGames>()) return AuthProviderContainer_->SetActive(false);
  // The template has to contain an AuthProviderStatusButton, because the result of Find is used
  // directly.
  auto& button = *Instantiate(*AuthProviderButton_, AuthProviderContainer_.Get()).Find<AuthProviderStatusButton>();
  button.Setup(coordinator.SocialAuthProvider());
  // Link still needs the button after it has waited for the sign-in, so it gets a Ref instead of a
  // plain reference.
  button.Clicked().Add(this, [this, link = Ref(&button)] { Link(link); });
}

// A change of the quality takes effect only now.
void OptionsMenu::OnDisable() {
  const int chosen = Options().GraphicsQualitySetting;
  // A negative number means that the player has chosen nothing, so the level is not forced and may
  // go on adapting itself.
  if (chosen >= 0 && chosen != quality->Level()) {
    // The tier may have reduced the resolution and switched off the shadows. The player's choice
    // replaces the tier, so both return to full before the level is forced.
    quality->SetResolution(1);
    GroundShadow::AreDrawn = true;
    if (auto* const controller = GraphicsQualityController::Instance()) controller->ForceQualityLevel(chosen);
  }
  // Saves at once, without relying on the delayed save of a change made just before closing.
  Storage().Save({});
}

void OptionsMenu::OnOptionChanged(float) {
  // Listeners hear of every step while a slider is dragged; only the save waits.
  Options().NotifyOptionsChanged();
  StartRoutine(saving_, SaveInAMoment());
}

// Each change starts this anew, so a dragged slider is saved once it rests: a save waits for the disk.
Routine OptionsMenu::SaveInAMoment() {
  co_await RealSeconds(0.3);
  Storage().Save({});
}

// ---- sound and picture ----

void OptionsMenu::HandleMusicVolumeChange(float newVolume) {
  // SoundManager has the volume that ShowOptions reads back, and AudioManager is told separately.
  // Both need the same value.
  SoundManager::SetVolume(SoundType::Music, newVolume);
  Services().Resolve<AudioManager>().SetVolume(newVolume, SoundType::Music);
}
void OptionsMenu::HandleSFXVolumeChange(float newVolume) {
  SoundManager::SetVolume(SoundType::Effects, newVolume);
  Services().Resolve<AudioManager>().SetVolume(newVolume, SoundType::Effects);
}

// The level must be from 0 to 3, as it is an index into QualitySteps. Moving the knob to its
// resting place raises no event, which would otherwise lead back here from the slider's handler.
void OptionsMenu::ShowQuality(int level) {
  GraphicsTierSlider_->SetWithoutEvent(QualitySteps[level]);
  for (int i = 0; const auto& icon : GraphicsQualityIcons_) icon->SetActive(i++ == level);
}
void OptionsMenu::UpdateGraphicsQualitySliderSelection(float quality) {
  // A value of 0.3 is above 0.2 but not above 0.353, so it selects level 1 and the knob moves to
  // 0.353. That value selects level 1 again, so a resting knob keeps its level. The parameter
  // hides the engine's quality object inside this method.
  const auto* const step = std::ranges::find_if(QualitySteps, [=](float most) { return quality <= most; });
  // A value above 1 fits no step; the minimum then takes the last one instead of the end of the
  // array.
  const int level = static_cast<int>(std::min(step, std::end(QualitySteps) - 1) - QualitySteps);
  ShowQuality(level);
  // Only noted here. OnDisable compares it with the level in use and applies it.
  Options().GraphicsQualitySetting = level;
}

void OptionsMenu::SetFrameRate(float value) {
  // The fraction is cut off, so 1.9 still means 60 FPS.
  const int setting = std::clamp(static_cast<int>(value), 0, 2);
  FrameRateDescriptionText_->SetText(FrameRateDescriptionStrings[setting]);
  // Stores the setting and touches the frame rate limit only if it is a new one, so moving the
  // slider within one step has no effect on it.
  if (std::exchange(Options().FrameRateSetting, setting) != setting) GraphicsQualityController::SetFrameRate(setting);
}

void OptionsMenu::SetColourVision(float value) {
  const auto& [mode, text] = ColourVisions[std::clamp(static_cast<int>(value), 0, 3)];
  ColourVisionText_->SetText(texts->Find(text));
  // Saves the number of the mode, not the place on the slider, so ShowOptions has to search for
  // the place again.
  Options().ColorblindMode = static_cast<int>(mode);
  ColorblindPostProcess::CorrectFor(mode);
}

void OptionsMenu::ApplyScreenShakeIntensity(float intensity) { Options().ScreenShakeIntensity = intensity; }

// ---- the account ----

void OptionsMenu::OpenSupport() { browser->Open(SupportUrl_); }
void OptionsMenu::OpenTerms() { browser->Open(TosUrl_); }
void OptionsMenu::CopyUserId() {
  Log("CopyUserID pressed");
  SDL_SetClipboardText(Services().Resolve<GameCoordinator>().NakamaSystem().UserId().c_str());
  // The label confirms the copy and keeps this text, as nothing here sets it back.
  BtnCopyId_->Owner().FindInChildren<Label>()->SetText(texts->Find("Options_Copied"));
}

Task<> OptionsMenu::Link(Ref<AuthProviderStatusButton> button) {
  const auto outcome = co_await UI::Try(*this, LinkAccount(button->AuthProvider()));
  // Runs for every outcome that Try returns, so the button also shows the right status after an
  // attempt that linked nothing.
  button->UpdateAuthProviderStatus();
  if (outcome != LinkOutcome::SwitchAtNextStart) co_return;
  LaterButton_->SetActive(false);  // what the player still earned would stay with the account that he leaves
  // The switch happens at the next start, so the app has to be closed. With the later button
  // hidden, OnBackPressed does not dismiss this prompt either.
  CloseAppPrompt_->SetActive(true);
}

// The click only starts the task and does not wait for the player's answer.
void OptionsMenu::PromptClearSaveData() { ClearSaveData(); }
Task<> OptionsMenu::ClearSaveData() {
  // Nothing is requested before the player confirms; a false answer leaves the account as it is.
  const bool sure = co_await UI::ShowMessage({.Text = texts->Find("UI_Settings_DeleteAccountMessage"),
                                              .Title = texts->Find("Misc_Warning"),
                                              .Ok = texts->Find("UI_Settings_DeleteAccountButton"),
                                              .Cancel = texts->Find("Misc_Cancel"),
                                              .TapToClose = true,
                                              .CannotBeUndone = true});
  if (sure) co_await UI::Try(*this, NewAccountUtil::RequestNewAccount(true));  // quits the game
}

// Children are not asked to share.
void OptionsMenu::ShowSharing() {
  SharingRow_->SetActive(preferences->GetInt("ReportedAge") >= AgeOfConsent);
  // Set without an event, so that showing the current state is not taken for a decision about
  // consent.
  SharingRow_->FindInChildren<Toggle>(Which::All)->SetWithoutEvent(Analytics::SharesEvents());
}

void OptionsMenu::ChangeAge() { AskAgeAndConsent(); }

// A network without a question of its own shows nothing, and nothing is reported.
static Task<> AskVideoNetwork() {
  Ads::VideoNetwork& network = Services().Resolve<Ads::ApplovinInitializer>().Network();
  std::optional<Ads::ConsentError> failure;
  try {
    co_await network.AskForConsentAgain();
  } catch (const Cancelled&) {
    // Caught ahead of the general handler, so that a cancelled task ends as cancelled and is not
    // logged as a failure of the network.
    throw;
  } catch (const Ads::ConsentError& error) {
    failure = error;
  } catch (const std::exception& error) {
    // Other errors are wrapped with their text alone, so that the log line below has one form for
    // all failures.
    failure.emplace(error.what());
  }
  const std::string details =  // existing reports expect these texts
      failure ? Format(" cmpcode:{0} errcode:{1} msg:{2}", failure->ConsentCode, failure->Code, failure->what())
              : " No errors";
  // No value means that consent is not set. The log then shows false for both, and the second
  // entry tells this apart from a refusal.
  const std::optional<bool> consent = network.Consent();
  NativeDebug::Log(Format("GDPR Popup Complete. Has consent? '{0}', is consent set? '{1}' {2}", consent.value_or(false),
                          consent.has_value(), details));
  // A failure goes to the log only. The event is therefore sent just for attempts without one, and
  // its response is the text for no errors.
  if (failure) co_return;
  Analytics::ConsentFlowEvent event;
  event.ConsentPlacement = "Applovin";
  event.Response = details;
  event.Retrigger = true;
  event.LogEvent();
}

Task<> OptionsMenu::AskAgeAndConsent() {
  // The age comes first, because it decides whether the questions about consent may be asked at
  // all.
  if (co_await AskAge(true) >= AgeOfConsent) {
    const std::optional<bool> isAsked = co_await CCPAPopupPrompt::CheckIsCCPARegion();
    // If the region could not be determined, it counts as one without this question, and the
    // earlier answer stays untouched.
    if (isAsked.value_or(false)) CCPAPopupPrompt::HandleUserConsentChoice(co_await CCPAPopupPrompt::Ask());
    co_await AskVideoNetwork();
  } else {
    // Below the age of consent nothing is asked: both the sharing of data and the video network
    // are refused directly.
    CCPAPopupPrompt::RefuseForChild();
    Services().Resolve<Ads::ApplovinInitializer>().Network().RefuseConsent();
  }
  // The new age may show or hide the row, and the answers may have changed its toggles.
  ShowSharing();
  CloseAppPrompt_->SetActive(true);
}

void OptionsMenu::OnBackPressed() {
  if (!CloseAppPrompt_->ActiveItself()) return UIView::OnBackPressed();
  // While the later button is visible, going back closes the prompt, as if the player had put it
  // off. When Link has hidden that button, the prompt stays open and closing the app is the way
  // on.
  CloseAppPrompt_->SetActive(!LaterButton_->ActiveItself());
}

void OptionsMenu::CloseApp() { engine::Engine::Quit(); }

}  // namespace Vantor
