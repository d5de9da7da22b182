#include "game/startup/gates/age_question.h"

#include "engine/log/log.h"
#include "engine/storage/preferences.h"
#include "framework/objects/service_locator.h"
#include "game/startup/gates/legal_age_gate_popup.h"
#include "game/ui/framework/ui_manager.h"

namespace Vantor {

using UI::LegalAgeGatePopup;
using UI::UIManager;
using UI::ViewId;

Task<int> AskAge() {
  auto& views = ServiceLocator::Current().Resolve<UIManager>();
  const TaskSource<int> answer;
  const Ref<LegalAgeGatePopup> popup = co_await views.Load<LegalAgeGatePopup>(
      ViewId::LegalAgeGate,
      [answer](LegalAgeGatePopup& asks) { asks.ResponseProvided.Add([answer](int years) { answer.Set(years); }); });
  if (!popup) throw InvalidOperation("Nobody can ask the player's age.");
  const int years = co_await answer.Get();
  views.PopDownTo(ViewId::LegalAgeGate, true);

  const int age = years < AgeOfConsent ? 1 : years;
  preferences->SetInt("SetAge", 1);
  preferences->SetInt("ReportedAge", age);
  preferences->Save();
  Log("Age set in playerprefs " + std::to_string(age));
  co_return age;
}

}  // namespace Vantor
