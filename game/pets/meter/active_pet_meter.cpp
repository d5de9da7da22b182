/*
 * Draws the charge of the pet in the current run, turns collected berries into charge and shows
 * short texts about the pet. The pet system owns the charge: berries reach it through AddPetFood
 * once they land, and its OnFillPercentChanged leads back here to the bar, the animator and the
 * texts. OnEnable and OnDisable pair the subscriptions to the pet system, while OnStart wires the
 * button, the berry flight and the game events. Each text carries the condition that ends it, so
 * no method here has to hide one.
 */
#include "game/pets/meter/active_pet_meter.h"

#include <cmath>
#include <utility>

#include "engine/animation/animator.h"
#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "engine/ui/text/texts.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/game_events.h"
#include "game/pets/active_pet_system.h"
#include "game/pets/shells/turtle_gameplay_manager.h"
#include "game/runner/pet_food/pet_food.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/spawning/i_chosen_runner.h"
#include "game/ui/widgets/localized_text_helper.h"
#include "game/ui/widgets/words_for_tap.h"

namespace Vantor::UI {

void ActivePetMeter::Describe(TypeBuilder<ActivePetMeter>& type) {
  type.Field("ActivePetWidget", &ActivePetMeter::ActivePetWidget_)
      .Field("ActivePetMeter", &ActivePetMeter::ActivePetMeter_)
      .Field("ActivePetIcon", &ActivePetMeter::ActivePetIcon_)
      .Field("Animator", &ActivePetMeter::Animator_)
      .Field("CollectVfx", &ActivePetMeter::CollectVfx_)
      .Field("AlertText", &ActivePetMeter::AlertText_)
      .Field("ActivateText", &ActivePetMeter::ActivateText_)
      .Field("PetFoodInFlight", &ActivePetMeter::PetFoodInFlight_)
      .Field("HideActivateTextAfterXSeconds", &ActivePetMeter::HideActivateTextAfterXSeconds_)
      .Field("ActivateTextDuration", &ActivePetMeter::ActivateTextDuration_)
      .Field("MeterVisibilityController", &ActivePetMeter::Hider);
}

Pets::ActivePetSystem* ActivePetMeter::ActivePetManager() {
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  return run ? run->ActivePet() : nullptr;
}

// Also false without a run or a pet, so a text that lasts as long as the pet helps ends with the
// run.
bool ActivePetMeter::IsPetActive() {
  const Pets::ActivePetSystem* const pet = ActivePetManager();
  return pet && pet->IsActivated();
}

// True without a pet, because this is the condition that ends the hungry text, which should not
// wait for a pet that is gone.
bool ActivePetMeter::HasEaten() {
  const Pets::ActivePetSystem* const pet = ActivePetManager();
  return !pet || pet->CurrentFillPercent() > 0;
}

void ActivePetMeter::OnEnable() {
  ShowFill(0);
  ActivePetWidget_->SetActive(false);
  Pets::ActivePetSystem* const pet = ActivePetManager();
  if (!pet) return;
  pet->OnFillPercentChanged.Add(this, &ActivePetMeter::OnActivePetFillValueChange);
  pet->Initialized.Add(this, &ActivePetMeter::SetupActivePet);
  // The pet may have been initialized before this subscription, so the setup also runs once
  // directly.
  SetupActivePet();
  // Has to follow SetupActivePet, since the bar is left alone while the widget is inactive.
  OnActivePetFillValueChange(pet->CurrentFillPercent());
}

void ActivePetMeter::OnStart() {
  Hider.Initialize(PartOf<RectTransform>(*ActivePetWidget_));
  PartOf<Button>(*ActivePetWidget_).Clicked.Add(this, &ActivePetMeter::CallPet);
  PetFoodInFlight_.Arrived.Add(this, [this](int berries) {
    // The pet is looked up on arrival, because the run may have ended during the flight. The
    // berries count even if the meter is hidden; only the punch and the particles are left out
    // then.
    if (auto* const pet = ActivePetManager()) pet->AddPetFood(berries);
    if (Hider.IsHidden()) return;
    PunchScale(*PetFoodInFlight_.Target().Parent(), Vec3(0.2f), 0.2f, 1);
    PlayAnew(CollectVfx_);
  });
  GameEventSystem::ListenFor(GameEvents::PlayerActivatedPet, [this](const IGameEventData*) {
    TriggerActivateVfx();
    ShowBonus();
  }).SetOwner(this);
  if (auto* const runner = IRunnerGameLifetime::ActiveInstancePawn()) {
    runner->OnDamageTaken.Add(this, &ActivePetMeter::HandlePawnDamageTaken);
  }
}

void ActivePetMeter::OnDisable() {
  Pets::ActivePetSystem* const pet = ActivePetManager();
  if (!pet) return;
  // Mirrors the two Add calls of OnEnable, so that enabling again does not leave them doubled.
  pet->OnFillPercentChanged.Remove(this, &ActivePetMeter::OnActivePetFillValueChange);
  pet->Initialized.Remove(this, &ActivePetMeter::SetupActivePet);
}

void ActivePetMeter::SetupActivePet() {
  const auto runner = ServiceLocator::Find<IChosenRunner>();
  const Ref<Sprite> picture = runner ? runner->PetPicture() : nullptr;
  ActivePetWidget_->SetActive(picture != nullptr);
  if (picture) ActivePetIcon_->SetSprite(picture);
  const Pets::ActivePetSystem* const pet = ActivePetManager();
  // The first fill above 0 makes HasEaten true and so removes this text.
  if (pet && pet->WasNeverCalled && !HasEaten()) ShowPetSystemText(texts->Find("Pet_Hungry"), &HasEaten);
}

void ActivePetMeter::OnUpdate() {
  Pets::ActivePetSystem* const pet = ActivePetManager();
  if (!pet) return;
  const bool isReady = pet->CurrentFillPercent() >= 1 && !pet->IsActivated();
  // The text names the control of one device, so it is shown again when the player switches.
  // ShowActivatePetText stores the new device, which limits this to once per switch.
  if (isReady && device_ != input->LastDevice()) ShowActivatePetText();
  // A meter that is about to change or is ready for use gathers no idle time.
  if (PetFoodInFlight_.Any() || pet->CurrentFillPercent() >= 1) return;
  Hider.AddTimeSpentIdle(Time::Delta());
}

void ActivePetMeter::CallPet() {
  Pets::ActivePetSystem* const pet = ActivePetManager();
  if (!pet || !IRunnerGameLifetime::ActiveInstancePawn()->IsActionAllowed(StandardRunnerAction::Tap)) return;
  pet->ActivatePet();
  Hider.ShowMeter();
}

// ---- berries ----

void ActivePetMeter::ProcessPetFoodCollected(const Coins::PetFood& food) {
  Hider.ShowMeter();
  PetFoodInFlight_.Start(food.Owner().Position(), food.Amount());
}

void ActivePetMeter::SetAnimationTrigger(std::string_view trigger) {
  // A trigger stays set until a transition consumes it, so a leftover "MeterFull" could otherwise
  // still play after "Damage".
  for (const char* const other : {"Reset", "MeterFull", "Activate", "Damage"})
    Animator_->ResetTrigger(Animator::StringToHash(other));
  Animator_->SetTrigger(trigger);
}

void ActivePetMeter::ShowFill(float fill) {
  ActivePetMeter_->SetFillAmount(fill);
  Animator_->SetFloat("MeterValue", fill);
}

void ActivePetMeter::OnActivePetFillValueChange(float fill) {
  // The previous fill is replaced even if the method returns early below. Going from 0.9 to 1 is a
  // change, but a second report of 1 is not, which keeps the text and "MeterFull" from repeating.
  const bool hasChanged = !Approximately(std::exchange(PrevFillPercent_, fill), fill);
  const Pets::ActivePetSystem* const pet = ActivePetManager();
  if (!ActivePetWidget_->ActiveItself() || !pet) return;
  if (hasChanged && fill >= 1 && !pet->IsActivated()) {
    ShowActivatePetText();
    SetAnimationTrigger("MeterFull");
  }
  if (hasChanged && fill <= 0) SetAnimationTrigger("Reset");
  // OnEnable empties the bar without touching PrevFillPercent_. If the fill was 0.5 before and
  // still is, nothing has changed, yet the bar shows 0 and must be redrawn.
  if (!hasChanged && Approximately(ActivePetMeter_->FillAmount(), fill)) return;
  Hider.ShowMeter();
  ShowFill(fill);
}

static int HeartsLeft() {
  const auto* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  return runner ? runner->Health().HitPointsRemaining() : 0;  // the text may outlast the run
}

// A hit banishes the active pet, except one whose shells take hits. Puddles also reach a runner whom nothing can hurt.
void ActivePetMeter::HandlePawnDamageTaken(const Damage& damage) {
  Pets::ActivePetSystem* const pet = ActivePetManager();
  const auto* const shells = Pets::TurtleGameplayManager::ActiveInstance();
  if (!pet || !pet->IsActivated() || (shells && shells->IsActive())) return;
  const auto* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (damage.DamageOverTime() && runner->HasInvincibilityOfType(InvincibilityType::NoDamage)) return;
  // A hit whose damage was brought down to 0 or less counts as taken by the pet. Damage over time
  // does not, so a puddle banishes the pet without the text.
  const bool tookHit = !damage.DamageOverTime() && damage.ModifiedValue <= 0;
  pet->BanishPet(false);
  GameEventSystem::Report(GameEvents::DamageTakenWhilePetActive);
  ShowFill(0);
  // Comes after BanishPet: if that drops the fill to 0, "Reset" may be set, and this call clears
  // it in favour of "Damage".
  SetAnimationTrigger("Damage");
  constexpr double Read = 2.5;  // seconds
  if (!tookHit) return;
  // The hearts are counted when the text appears. With 2 hearts then, it ends after 2.5 seconds or
  // as soon as fewer than 2 are left.
  ShowPetSystemText(texts->Find("Pet_TookHit"), [end = Time::Now() + Read, hearts = HeartsLeft()] {
    return Time::Now() > end || HeartsLeft() < hearts;  // the next hit hurts
  });
}

// ---- texts ----

void ActivePetMeter::ShowPetSystemText(std::string message, std::function<bool()> disableCondition) {
  AlertText_->ShowText(std::move(message), std::move(disableCondition));
}

void ActivePetMeter::ShowTimedPetSystemText(std::string_view act, float secondsToShowText) {
  ShowPetSystemText(HowTo(act), [end = Time::Now() + secondsToShowText] {
    return !IsPetActive() || Time::Now() > end;
  });
}

std::string ActivePetMeter::HowTo(std::string_view act) {
  // The act is part of the key: "Fire" looks up "Pet_ToFire", and the words for the tap are
  // formatted into the text found.
  return Format(texts->Find(Format("Pet_To{0}", act)), WordsForTap());
}

void ActivePetMeter::ShowBonus() {
  if (!IsPetActive()) return;
  // The default core power gives "Pet_Trait_ObstacleShield". A trait without such a text shows
  // nothing.
  const std::string bonus = "Pet_" + ActivePetManager()->CurrentPet()->CorePower().TraitID();
  if (!LocalizedTextHelper::Exists(bonus)) return;
  ShowPetSystemText(texts->Find(bonus), [] { return !IsPetActive(); });
}

void ActivePetMeter::ShowActivatePetText() {
  device_ = input->LastDevice();
  // With infinity the time test stays false, so the text lasts until the fill drops below 1 or the
  // pet is gone.
  const double end =
      HideActivateTextAfterXSeconds_ ? Time::Now() + ActivateTextDuration_ : std::numeric_limits<double>::infinity();
  ActivateText_->ShowText(input->LastDeviceIsPointer() ? texts->Find("Pet_TapToActivate") : HowTo("Activate"), [end] {
    const Pets::ActivePetSystem* const pet = ActivePetManager();
    return !pet || pet->CurrentFillPercent() < 1 || Time::Now() > end;
  });
}

}  // namespace Vantor::UI
