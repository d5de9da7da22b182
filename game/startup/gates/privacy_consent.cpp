/*
 * Decides at each start whether data about the player may be shared, and asks him where the law
 * requires it. The boot step first reads the saved age, then the saved answer, and applies that
 * answer to advertising and analytics before any question. Only without an answer does it look up
 * the region and show the popup, whose result goes through HandleUserConsentChoice into the
 * player's records. The age question must come earlier in the boot, and the records must exist by
 * then, as they are used without waiting.
 */
#include "game/startup/gates/privacy_consent.h"

#include "engine/data/assets.h"
#include "engine/log/log.h"
#include "engine/objects/scene_object.h"
#include "engine/storage/preferences.h"
#include "engine/ui/text/texts.h"
#include "framework/debug/native_debug.h"
#include "framework/json/fetch_flag.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/account/session/backend_connection.h"
#include "game/ads/applovin_initializer.h"
#include "game/analytics/analytics_service_manager.h"
#include "game/analytics/event_journal.h"
#include "game/analytics/start_events.h"
#include "game/hub/exploration_controller.h"
#include "game/startup/gates/age_question.h"
#include "services/backend/stats_system.h"

namespace Vantor {

using Ads::SetDoNotSell;
using CustomMetaData::CustomMetaDataSystem;

namespace {
struct CCPARegionData {
  bool is_ccpa_region = false;
  static void Describe(TypeBuilder<CCPARegionData>& type) {
    type.Field("is_ccpa_region", &CCPARegionData::is_ccpa_region);
  }
};
}  // namespace

Task<std::optional<bool>> CCPAPopupPrompt::CheckIsCCPARegion() {
  // Empty means unknown, which is different from false. The boot step asks in neither case, but
  // logs an error for the unknown one.
  if (!BackendConnection().Online()) {
    LogError("Cannot reach internet");
    co_return std::nullopt;
  }
  const auto region = co_await FetchFlag<CCPARegionData>("RavAdod-UserConsentRegion",
                                                         &ServiceUtil::ParseJsonMessage<CCPARegionData>, false);
  co_return region ? std::optional(region->is_ccpa_region) : std::nullopt;
}

void CCPAPopupPrompt::Describe(TypeBuilder<CCPAPopupPrompt>& type) {
  type.Base<Menu>()
      .Field("TitleText", &CCPAPopupPrompt::TitleText_)
      .Field("MessageNext", &CCPAPopupPrompt::MessageNext_)
      .Field("ConfirmButton", &CCPAPopupPrompt::ConfirmButton_)
      .Field("ConfirmButtonText", &CCPAPopupPrompt::ConfirmButtonText_)
      .Field("ConfirmButtonExplanationText", &CCPAPopupPrompt::ConfirmButtonExplanationText_)
      .Field("CancelButton", &CCPAPopupPrompt::CancelButton_)
      .Field("CancelButtonText", &CCPAPopupPrompt::CancelButtonText_)
      .Field("CancelButtonExplanationText", &CCPAPopupPrompt::CancelButtonExplanationText_)
      .Field("TapToCloseArea", &CCPAPopupPrompt::TapToCloseArea_);
}

// The listeners look up Callback_ only when a button is clicked, so SetCallback can follow after
// the popup is created.
void CCPAPopupPrompt::OnCreate() {
  SetHasFocus(true);
  ConfirmButton_->Clicked.Add(this, [this] { Respond(ResponseType::Confirmed); });
  CancelButton_->Clicked.Add(this, [this] { Respond(ResponseType::Cancelled); });
  TapToCloseArea_->Clicked.Add(this, [this] { Respond(ResponseType::Closed); });
}

// PlayerCanClose keeps its default of false, so the area beside the popup is inactive. As the back
// key does nothing either, the two buttons are the only ways out.
CCPAPopupPrompt& CCPAPopupPrompt::Show(std::function<void(ResponseType)> callback) {
  auto& popup = Instantiate(assets->Get<CCPAPopupPrompt>("ui/views/ccpa_popup"));
  popup.SetCallback({.Message = texts->Find("UI_CCPA_Message"),
                     .Callback = std::move(callback),
                     .Title = texts->Find("UI_CCPA_Title"),
                     .Confirm = texts->Find("UI_CCPA_AllowButton"),
                     .Cancel = texts->Find("UI_CCPA_DoNotAllowButton"),
                     .ConfirmExplanation = texts->Find("UI_CCPA_AllowExplanation"),
                     .CancelExplanation = texts->Find("UI_CCPA_DoNotAllowMessage")});
  return popup;
}

// The optional decides whether a button exists: no value hides the button and its explanation,
// while an empty string would leave a button without words.
static void SetAnswer(Button& button, Label& text, Label& explanation, const std::optional<std::string>& says,
                      const std::string& explains) {
  button.Owner().SetActive(says.has_value());
  explanation.Owner().SetActive(says.has_value());
  text.SetText(says.value_or(""));
  explanation.SetText(explains);
}

void CCPAPopupPrompt::SetCallback(Prompt prompt) {
  TitleText_->SetText(prompt.Title);
  MessageNext_->SetText(prompt.Message);
  SetAnswer(*ConfirmButton_, *ConfirmButtonText_, *ConfirmButtonExplanationText_, prompt.Confirm,
            prompt.ConfirmExplanation);
  SetAnswer(*CancelButton_, *CancelButtonText_, *CancelButtonExplanationText_, prompt.Cancel, prompt.CancelExplanation);
  Callback_ = std::move(prompt.Callback);
  TapToCloseArea_->Owner().SetActive(prompt.PlayerCanClose);
}

// The callback belongs to the popup, so it has to run before the popup is destroyed. A prompt
// without a callback just closes.
void CCPAPopupPrompt::Respond(ResponseType response) {
  if (Callback_) Callback_(response);
  ClosePopup();
}
void CCPAPopupPrompt::ClosePopup() { Destroy(&Owner()); }

// The listener holds a copy of the source, which keeps the answer reachable after this method has
// returned. Any response other than Confirmed counts as a refusal.
Task<bool> CCPAPopupPrompt::Ask() {
  const TaskSource<bool> answer;
  Show([answer](ResponseType response) { answer.Set(response == ResponseType::Confirmed); });
  return answer.Get();
}

// The caller does not wait for this task, so a failure is logged here and the choice stays in
// force.
static Task<> UpdateConsentStat(bool didConsent) {
  try {
    co_await Services().Resolve<StatsSystem>().Update({}, {{"CCPA_Consent", didConsent ? 1 : 0}});
  } catch (const std::exception&) {
    LogException(std::current_exception(), "The answer about the player's data");
  }
}

// Advertising takes the opposite of the answer, analytics the answer itself. A refusal gives
// SetDoNotSell(true), SetSharesEvents(false), the record "DoNotSell", the property "no" and the
// stat 0. The record is what later starts read, and once it is written the player is not asked
// again.
void CCPAPopupPrompt::HandleUserConsentChoice(bool allowed) {
  SetDoNotSell(!allowed);
  Analytics::SetSharesEvents(allowed);
  CustomMetaDataSystem::Instance()->SetString(CCPASavedResponseKey, allowed ? ConsentToSellString : DoNotSellString);
  Analytics::AnalyticsServiceManager::SetUserProperty("CCPA_Consent", allowed ? "yes" : "no");
  UpdateConsentStat(allowed);
  NativeDebug::Log(
      Format("Value of DoNotSell after CCPA flow completed. IsDoNotSell={0} IsDoNotSellSet=True", !allowed));
  Analytics::ConsentFlowEvent event;
  event.ConsentPlacement = "ConsumerPrivacyCCPA";
  event.Response = allowed ? ConsentToSellString : DoNotSellString;
  event.LogEvent();
}

// Replaces any earlier answer in the records too, so a saved "Allowed" does not survive. Unlike
// HandleUserConsentChoice, it sends no user property, stat or consent event.
void CCPAPopupPrompt::RefuseForChild() {
  SetDoNotSell(true);
  Analytics::SetSharesEvents(false);  // an adult may have allowed it on this device
  CustomMetaDataSystem::Instance()->SetString(CCPASavedResponseKey, DoNotSellString);
}

Routine PromptCCPAConsentBootStep::Run() {
  if (ExplorationController::SkipHub) co_return;  // developers are not asked their age either
  using Prompt = CCPAPopupPrompt;
  const Ref<CustomMetaDataSystem> records = CustomMetaDataSystem::Instance();
  const int age = preferences->GetInt("ReportedAge");
  if (age == 0) LogError("Error: CCPA Initialized Too Early: Age Must Be Entered Before checking CCPA");
  // AskAge saves 1 for players below 16, and a missing age reads as 0, so both end here. An age of
  // 16 or more goes on.
  if (age < AgeOfConsent) co_return Prompt::RefuseForChild();
  // "Unset" stands in for a missing record and is never written by this code, so it cannot be
  // confused with a real answer.
  const std::string answer = records->GetString(Prompt::CCPASavedResponseKey, "Unset");
  // The player may have answered on another device, and this one may hold the answer of another player.
  Analytics::SetSharesEvents(answer == Prompt::ConsentToSellString);
  // Sharing is on only for a saved "Allowed". With "Unset" or "DoNotSell" this passes true, so
  // nothing is shared while the question below is open.
  SetDoNotSell(!Analytics::SharesEvents());  // same as the switch in the options
  if (answer != "Unset") co_return;
  const std::optional<bool> isAsked = co_await Prompt::CheckIsCCPARegion();
  if (!isAsked)
    LogError("[PromptCCPAConsentBootStep] Could not determine user location. Falling back on general location.");
  // An unknown region counts as one without the question. Nothing is saved in that case or for a
  // plain no, so the next start looks up the region again.
  if (!isAsked.value_or(false)) co_return;
  const bool allowed = co_await Prompt::Ask();
  Prompt::HandleUserConsentChoice(allowed);
}

}  // namespace Vantor
