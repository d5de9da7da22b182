#include "game/startup/gates/privacy_consent.h"

#include "engine/log/log.h"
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
#include "game/ui/popups/placeholder_popup.h"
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
  if (!BackendConnection().Online()) {
    LogError("Cannot reach internet");
    co_return std::nullopt;
  }
  const auto region = co_await FetchFlag<CCPARegionData>("RavAdod-UserConsentRegion",
                                                         &ServiceUtil::ParseJsonMessage<CCPARegionData>, false);
  co_return region ? std::optional(region->is_ccpa_region) : std::nullopt;
}

Task<bool> CCPAPopupPrompt::Ask() {
  const std::string allow = texts->Find("UI_CCPA_AllowButton"), refuse = texts->Find("UI_CCPA_DoNotAllowButton");
  return UI::ShowMessage(
      {.Text = Format("{0}\n\n{1}: {2}\n{3}: {4}", texts->Find("UI_CCPA_Message"), allow,
                      texts->Find("UI_CCPA_AllowExplanation"), refuse, texts->Find("UI_CCPA_DoNotAllowMessage")),
       .Title = texts->Find("UI_CCPA_Title"),
       .Ok = allow,
       .Cancel = refuse});
}

static Task<> UpdateConsentStat(bool didConsent) {
  try {
    co_await Services().Resolve<StatsSystem>().Update({}, {{"CCPA_Consent", didConsent ? 1 : 0}});
  } catch (const std::exception&) {
    LogException(std::current_exception(), "The answer about the player's data");
  }
}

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
  if (age < AgeOfConsent) co_return Prompt::RefuseForChild();
  const std::string answer = records->GetString(Prompt::CCPASavedResponseKey, "Unset");
  // The player may have answered on another device, and this one may hold the answer of another player.
  Analytics::SetSharesEvents(answer == Prompt::ConsentToSellString);
  SetDoNotSell(!Analytics::SharesEvents());  // same as the switch in the options
  if (answer != "Unset") co_return;
  const std::optional<bool> isAsked = co_await Prompt::CheckIsCCPARegion();
  if (!isAsked)
    LogError("[PromptCCPAConsentBootStep] Could not determine user location. Falling back on general location.");
  if (!isAsked.value_or(false)) co_return;
  const bool allowed = co_await Prompt::Ask();
  Prompt::HandleUserConsentChoice(allowed);
}

}  // namespace Vantor
