#include "game/run/popups/pause_menu.h"

#include <algorithm>

#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "game/characters/characters_system.h"
#include "game/perks/dovu_perk_helper.h"
#include "game/perks/power_icon_with_tooltip.h"
#include "game/powers/active_powers.h"
#include "game/powers/power.h"
#include "game/run/flow/runner_game_lifetime.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::UI {

void PauseMenu::Describe(TypeBuilder<PauseMenu>& type) {
  type.Base<UIView>()
      .Field("PausePanel", &PauseMenu::PausePanel_)
      .Field("ComfirmExitPopup", &PauseMenu::ComfirmExitPopup_)
      .Field("Score", &PauseMenu::Score_)
      .Field("Distance", &PauseMenu::Distance_)
      .Field("Coins", &PauseMenu::Coins_)
      .Field("ActivePerks", &PauseMenu::ActivePerks_)
      .Field("ActiveTraits", &PauseMenu::ActiveTraits_)
      .Field("Tooltip", &PauseMenu::Tooltip_)
      .Field("Countdown", &PauseMenu::Countdown_)
      .Operation("Resume", &PauseMenu::HandleUnpauseButtonClicked)
      .Operation("AskToLeave", &PauseMenu::ShowConfirmExitPopup)
      .Operation("Stay", &PauseMenu::HideConfirmExitPopup)
      .Operation("Leave", &PauseMenu::HandleExitRunButtonClicked)
      .Operation("ShowOptions", &PauseMenu::ShowOptionsMenu)
      .Operation("ExplainPerks", &PauseMenu::ExplainPerks)
      .Operation("ExplainTraits", &PauseMenu::ExplainTraits);
}

void PauseMenu::Initialize() {
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  const auto* const runner = run ? run->ActivePawn() : nullptr;
  if (!runner) return;
  Score_->SetText(Format("{0:N0}", runner->GetScore()));
  Distance_->SetText(Format("{0:N0} m", run->GetCurrentRunMeters()));
  Coins_->SetText(Format("{0:N0}", run->CoinsCollectedThisRun()));
  ShowCarried(*ActivePerks_, "Perk_");
  ShowCarried(*ActiveTraits_, "Trait_");
}

void PauseMenu::ShowCarried(SceneObject& row, std::string_view kind) const {
  std::vector<std::shared_ptr<Power>> powers;
  IRunnerGameLifetime::ActivePowers()->GetAllActivePowers(powers);
  SceneObject& icons = *row.Child("Icons");
  const Ref<SceneObject> sample = icons.Child(0);
  std::vector<engine::RectTransform*> shown;
  for (const auto& power : powers) {
    const std::string& name = power->Name();
    const std::size_t at = name.find(kind);
    if (at == std::string::npos) continue;
    const auto* const trait = Characters::CharactersSystem::Instance().FindTrait(name.substr(at));
    const ItemPtr perk = trait ? nullptr : Perks::DovuPerkHelper::LookupPerk(name.substr(at));
    if (!trait && !perk) continue;
    SceneObject& icon = Instantiate(*sample, &icons);
    auto& look = *icon.Find<PowerIconWithTooltip>();
    trait ? look.Initialize(*trait, Tooltip_.Get()) : look.Initialize(*perk, Tooltip_.Get());
    shown.push_back(icon.Find<engine::RectTransform>());
  }
  for (int i = icons.ChildCount() - static_cast<int>(shown.size()) - 1; i >= 0; --i) Destroy(icons.Child(i));
  constexpr float Room = 536, Largest = 96, Gap = 12;  // pixels
  const float size = std::min(Largest, Room / static_cast<float>(shown.size()) - Gap);
  for (engine::RectTransform* const icon : shown) icon->SetSizeDelta({size, size});  // what a layout asks for
  row.SetActive(!shown.empty());
}

void PauseMenu::ExplainPerks() {
  Tooltip_->Show(Vec2(ActivePerks_->Position()), texts->Find("PauseMenu_PerksDetailesPopup"),
                 texts->Find("PauseMenu_PerksDetailesPopup_Desc"));
}
void PauseMenu::ExplainTraits() {
  Tooltip_->Show(Vec2(ActiveTraits_->Position()), texts->Find("PauseMenu_TraitDetailsPopup"),
                 texts->Find("PauseMenu_TraitsDetailsPopup_Desc"));
}

void PauseMenu::HandleUnpauseButtonClicked() {
  if (std::exchange(isResuming_, true)) return;
  PausePanel_->SetActive(false);
  Countdown_->OnCountdownComplete.Add(this, [this] { UnpauseButtonClicked(); });
  Countdown_->Play();
}

void PauseMenu::AskToLeave(bool ask) {
  PausePanel_->SetActive(!ask);
  ComfirmExitPopup_->SetActive(ask);
}

void PauseMenu::HandleExitRunButtonClicked() {
  auto* const run = IRunnerGameLifetime::ActiveInstance();
  if (!run) return Close();
  RunnerGameLifetime::PrevRun.IsForcingEndRun = true;  // the end begins inside the call
  run->HandlePauseMenuExitButtonClicked();
}

void PauseMenu::ShowOptionsMenu() { Manager().LoadView(ViewId::Options); }

void PauseMenu::OnBackPressed() {
  if (!isResuming_) AskToLeave(!ComfirmExitPopup_->ActiveItself());
}

}  // namespace Vantor::UI
