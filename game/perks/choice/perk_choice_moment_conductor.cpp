/*
 * Leads a perk choice from dealing the hand to activating the chosen perks, while the run stands
 * still. TriggerPerkChoice draws the cards, shows them on a screen that is created at first use,
 * and pauses the game; the screen reports back to OnPerkSelectionComplete, which puts the hand
 * away, closes after a delay and then activates the perks. ShowRandomlyChosenPerk goes a shorter
 * way with one card and a popup, without a pause. The flag open_ guards the late steps, because a
 * run can end while cards are still moving.
 */
#include "game/perks/choice/perk_choice_moment_conductor.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/numbers.h"
#include "engine/tweens/tween.h"
#include "engine/ui/canvas_group.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/events/game_event_system.h"
#include "framework/events/game_event_tallies.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/characters/dovu_perk_helper.h"
#include "game/game_events.h"
#include "game/perks/choice/no_choice_ui.h"
#include "game/perks/choice/perk_choice_ui_controller.h"
#include "game/perks/perk_ui_cache.h"
#include "game/platform/developer.h"
#include "game/powers/powers_table.h"
#include "game/powers/values/vn_vars.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/sound/audio_manager.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/widgets/localized_text_helper.h"
#include "game/ui/widgets/words_for_tap.h"

namespace Vantor::PerkChoice {

using Perks::PerkDeckCard;

// Adds this perk to the tally as it stands at construction: a tally of 4 gives a total of 5. The
// value is fixed from then on.
PerkChosenEventData::PerkChosenEventData(int perkID, std::string perkStringID)
    : ChosenPerkID(perkID),
      ChosenPerkStringID(std::move(perkStringID)),
      total_(GameEventTallies::GetLifetimeCount(GameEvents::PerkChoiceComplete) + 1) {}
int PerkChosenEventData::EventID() const { return GameEvents::PerkChoiceComplete; }

void PerkChoiceMomentConductor::Describe(TypeBuilder<PerkChoiceMomentConductor>& type) {
  type.Field("PerkChoicePopup", &PerkChoiceMomentConductor::PerkChoicePopup_)
      .Field("NoChoicesPerkPopupUI", &PerkChoiceMomentConductor::NoChoicesPerkPopupUI_)
      .Field("PerkGainedFX", &PerkChoiceMomentConductor::PerkGainedFX_)
      .Field("CloseDelay", &PerkChoiceMomentConductor::CloseDelay_);
}

// The limit caps the number of cards: 5 cards to draw with a limit of 4 deal 4.
int PerkChoiceMomentConductor::HandSize() {
  return ToInt32(std::min(VNVars::PerkCardsDrawn->Value(), VNVars::MaxPerksHandSize->Value()));
}
// Capped by the hand size: 5 picks with a hand of 3 give 3. The deck may still deal fewer cards,
// which ShowCards takes into account.
int PerkChoiceMomentConductor::PickCount() {
  return std::min(HandSize(), ToInt32(VNVars::NumPerksSelectedAtOnce->Value()));
}

// ---- the choice ----

PerkChoiceUIController& PerkChoiceMomentConductor::Screen() {
  // The screen is kept for later choices, so its events are subscribed once and a choice is not
  // handled twice.
  if (!screen_) {
    screen_ = &Instantiate(*PerkChoicePopup_, &Owner());
    screen_->ChoiceComplete.Add(this, &PerkChoiceMomentConductor::OnPerkSelectionComplete);
    screen_->ChoiceMade.Add(this, [this](const PerkSelection& selection) { PerksSelected(selection); });
    screen_->OnLowPassActive.Add(this, [](bool on) {
      if (auto* const sounds = ServiceLocator::Find<AudioManager>()) sounds->ActiveLowPass(on);
    });
  }
  return *screen_;
}

void PerkChoiceMomentConductor::PreloadPerkChoice() {
  Screen().PreloadChoiceWidgets();
  // The new screen must stay hidden until a choice is triggered.
  screen_->Owner().SetActive(false);
}

bool PerkChoiceMomentConductor::TriggerPerkChoice() {
  auto* const run = IRunnerGameLifetime::ActiveInstance();
  if (!PerkChoicePopup_) return LogError("[PerkChoiceMomentConductor Perk Choice UI Prefab is null", this), false;
  // The null check of the run has to come first. The last condition refuses a second hand while a
  // choice is open.
  if (!run || !run->IsRunning() || !run->CurrentPerksDeck() || run->InPerkChoiceMoment()) return false;
  Perks::PerksDeck& deck = *run->CurrentPerksDeck();
  // Takes the wanted cards and clears the list in one step, so they count for this hand alone,
  // even if none of them can be dealt.
  const std::vector<int> wanted = std::exchange(OverrideNextPerkChoiceCards, {});
  const Cards hand = wanted.empty() ? deck.DrawXCards(HandSize()) : deck.DrawCardsForPerks(wanted);
  if (hand.empty()) return NothingToChoose(), false;

  run->SetInPerkChoiceMoment(true);
  // If showing the hand fails, Close takes back the pause and the run's flag, so the player is not
  // left in a frozen run.
  try {
    Screen().Owner().SetActive(true);
    screen_->ShowCards(hand, PickCount());
    auto& look = PartOf<CanvasGroup>(screen_->Owner());
    look.SetAlpha(0);
    // Game time is about to be paused, so the fade has to run on real time or the screen would
    // stay invisible.
    FadeTo(look, 1, 0.15f).SetUnscaled();
    HoldTime(true);
    // Automated tests take the whole hand without waiting for touches. This must follow HoldTime,
    // because OnPerkSelectionComplete does nothing while open_ is false.
    if (IsAutomatedTesting()) OnPerkSelectionComplete(hand);
    return true;
  } catch (const std::exception&) {
    LogException(std::current_exception(), "Perks cannot be chosen", this);
    Close();
    return false;
  }
}

// Pauses or resumes game time and the runner, and hides or shows the HUD.
void PerkChoiceMomentConductor::HoldTime(bool on) {
  // The exchange stores the new state and returns the old one, and equal states end here. So a
  // pause request is matched by one unpause, even if both Close and OnDestroy ask for it. During
  // shutdown the services may already be gone.
  if (std::exchange(open_, on) == on || !ServiceLocator::Exists()) return;
  if (auto* const time = ServiceLocator::Find<ITimeScaleManager>()) on ? time->RequestPause() : time->RequestUnpause();
  if (auto* const runner = IRunnerGameLifetime::ActiveInstancePawn()) runner->SetPaused(on);
  auto* const views = ServiceLocator::Find<UI::UIManager>();
  if (UI::UIView* const hud = views ? views->GetView(UI::ViewId::RunnerHud) : nullptr) hud->Owner().SetActive(!on);
}

void PerkChoiceMomentConductor::OnPerkSelectionComplete(const Cards& selectedPerks) {
  if (!open_) return;  // the run ended during the cards' animation
  // Done before the delay, since the screen counts its piles again right after this event.
  IRunnerGameLifetime::ActiveInstance()->CurrentPerksDeck()->DisposeHand();
  StartRoutine(ClosePerkChoiceWithDelay(selectedPerks));
}

// Takes the cards by value, because the routine outlives the caller's list.
Routine PerkChoiceMomentConductor::ClosePerkChoiceWithDelay(Cards selectedPerks) {
  FadeTo(PartOf<CanvasGroup>(screen_->Owner()), 0, CloseDelay_).SetUnscaled();
  co_await RealSeconds(CloseDelay_);
  if (!open_) co_return;  // the run ended during the delay
  // Closing resumes the game first, so the perks start in a running game.
  Close();
  for (const auto& card : selectedPerks) {
    // A perk that fails is logged and does not cost the player the other chosen ones.
    try {
      ActivatePerk(*card);
    } catch (const std::exception&) {
      LogException(std::current_exception(), "The perk " + card->Source.PerkDovuItemId());
    }
  }
}

void PerkChoiceMomentConductor::Close() {
  HoldTime(false);
  if (screen_) screen_->Owner().SetActive(false);
  if (auto* const run = IRunnerGameLifetime::ActiveInstance()) run->SetInPerkChoiceMoment(false);
}

void PerkChoiceMomentConductor::Cleanup() {
  OverrideNextPerkChoiceCards.clear();  // the next run must not deal these cards
  if (open_) Close();
}
// If this object goes while a choice is open, the game must not stay paused.
void PerkChoiceMomentConductor::OnDestroy() { HoldTime(false); }

// ---- activation ----

void TakePerk(RunnerPawnExtension& runner, const std::shared_ptr<Power>& power, const std::string& perk) {
  // Activation and listing come before the report, so listeners find the perk already among those
  // of the run.
  runner.ActivatePower(power);
  runner.AddPerkChosenToList(perk, power->ID());
  GameEventSystem::Report(GameEvents::PerkChoiceComplete, PerkChosenEventData(power->ID(), perk));
}

void PerkChoiceMomentConductor::ActivatePerk(const PerkDeckCard& card) {
  RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  const std::shared_ptr<Power> power = Power::CreateFrom(PowersTableEntryHandle{card.PerkID}.GetEntry());
  // Set before TakePerk, so the power knows the item it comes from when it is activated.
  power->InstanceData[typeid(Perks::PowerSourceInfo)] = Perks::PowerSourceInfo{card.Source.InventoryItem};
  TakePerk(runner, power, card.Source.PerkDovuItemId());

  if (!perkGained_) perkGained_ = &Instantiate(*PerkGainedFX_, &runner.Owner());
  // Several perks taken together share one effect, which is not started again until it is ready.
  if (perkGained_->ReadyToPlay()) perkGained_->Play();
  runner.BodyEffects().PulseGeneric();
}

static Routine RemoveLater(Ref<SceneObject> popup) {
  co_await Seconds(3);
  Destroy(popup.Get());
}

bool PerkChoiceMomentConductor::ShowRandomlyChosenPerk() {
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  if (!NoChoicesPerkPopupUI_) return LogError("[PerkChoiceMomentConductor No Choice UI Prefab is null", this), false;
  if (!run || !run->IsRunning() || !run->CurrentPerksDeck()) return false;
  const Cards hand = run->CurrentPerksDeck()->DrawXCards(1);
  if (hand.empty()) return NothingToChoose(), false;
  const PerkDeckCard& card = *hand.front();
  NoChoiceUI& popup = Instantiate(*NoChoicesPerkPopupUI_, &Owner());
  popup.TitleLabel->SetText(UI::LocalizedTextHelper::LocalizeDefault(card.DisplayData.PerkTitleKey));
  popup.DescriptionLabel->SetText(UI::DescriptionOfPower(card.DisplayData.PerkDescriptionKey));
  Perks::PerkUICache::Instance().ShowOn(*popup.IconImage, card.DisplayData.PerkIconImageAssetLocation);
  ActivatePerk(card);
  popup.StartRoutine(RemoveLater(&popup.Owner()));
  return true;
}

}  // namespace Vantor::PerkChoice
