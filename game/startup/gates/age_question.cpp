/*
 * Shows the age popup, waits for an answer, and stores it in the preferences, where the boot steps
 * for age and privacy look for it. The result then goes to analytics, and through a task of its
 * own to the player's records and the live service. AskAge does not wait for that task, so a start
 * without a sign-in is not held up.
 */
#include "game/startup/gates/age_question.h"

#include "engine/log/log.h"
#include "engine/storage/preferences.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/analytics/analytics_service_manager.h"
#include "game/analytics/start_events.h"
#include "game/startup/gates/legal_age_gate_popup.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "services/live/satori_system.h"

namespace Vantor {

using UI::LegalAgeGatePopup;
using UI::UIManager;
using UI::ViewId;

// Waits for the records, since the first question comes before the sign-in.
static Task<> SendAgePropertyWhenDovuReady(int age) {
  using CustomMetaData::CustomMetaDataSystem;
  co_await Until([] { return CustomMetaDataSystem::Instance() && CustomMetaDataSystem::Instance()->Synced(); });
  CustomMetaDataSystem::Instance()->SetInt("AgeValue", age);
  Log("Age sent to Custom MetaData System");
  // Nobody awaits this task, so a failed update is logged here. The preferences and records have
  // the age by then.
  try {
    co_await Services().Resolve<SatoriSystem>().UpdateProperties({}, {{"Age", std::to_string(age)}});
  } catch (const std::exception&) {
    LogException(std::current_exception(), "The player's age");
  }
}

Task<int> AskAge(bool isAskedAgain) {
  auto& views = Services().Resolve<UIManager>();
  const TaskSource<int> answer;
  const Ref<LegalAgeGatePopup> popup =
      co_await views.Load<LegalAgeGatePopup>(ViewId::LegalAgeGate, [answer, isAskedAgain](LegalAgeGatePopup& asks) {
        // The popup ignores the back key while Left has no listener, so only a repeated question
        // can be left. Cancelling ends the wait below before anything is saved.
        if (isAskedAgain) asks.Left.Add([answer] { answer.Cancel(); });
        asks.ResponseProvided.Add([answer](int years) { answer.Set(years); });
      });
  if (!popup) throw InvalidOperation("Nobody can ask the player's age.");
  const int years = co_await answer.Get();
  // The popup only raises ResponseProvided and stays open, so it is closed here.
  views.PopDownTo(ViewId::LegalAgeGate, true);

  // An answer of 15 is saved as 1, and 16 stays 16. It must not become 0, which the privacy step
  // takes for a missing age.
  const int age = years < AgeOfConsent ? 1 : years;
  preferences->SetInt("SetAge", 1);
  preferences->SetInt("ReportedAge", age);
  preferences->Save();
  Log("Age set in playerprefs " + std::to_string(age));

  Analytics::AnalyticsServiceManager::SetUserProperty("underage", years < AgeOfConsent ? "True" : "False");
  SendAgePropertyWhenDovuReady(age);
  Analytics::ConsentFlowEvent event;
  event.ConsentPlacement = "AgeGate";
  event.Response = std::to_string(age);
  event.Retrigger = isAskedAgain;
  event.LogEvent();
  co_return age;
}

}  // namespace Vantor
