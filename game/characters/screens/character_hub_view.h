#pragma once
#include <optional>

#include "engine/input/input.h"
#include "game/characters/characters_assets.h"
#include "game/characters/screens/character_info_widget.h"
#include "game/characters/screens/earned_trait_panel.h"
#include "game/gear/card.h"
#include "game/perks/choice/perk_choice_filtered_perks_display.h"
#include "game/ui/effects/sheen_animation.h"
#include "game/ui/framework/ui_view.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::Characters {

// The page of one runner, whose figure stands in the scene: the chosen runner, or one that the player only looks at.
class UI_ViewCharacterHub final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UI_ViewCharacterHub>& type);
  void OnCreate() override;
  void OnDestroy() override;

  bool IsFromList = false;  // the player has just chosen the runner in the list

 private:
  void OnBackPressed() override;
  void GoBack();
  void OnUpdate() override;
  void HandleShowStarted() override;
  void HandleHideCompleted() override;
  void FillData();
  void FillPerkCards();
  void FillNextUpgrade(const CharacterInstance& runner);
  void FillWayToRunner(const CharacterInstance& runner);
  void FillSkills(const CharacterInstance& runner);
  void FillGearSlots(const CharacterInstance& runner);
  void OnInventoryChanged(InventorySystem&);
  void FillPet();
  bool ShowPrice(const Button& button, const Amounts& price);

  Task<> OnUpgradePressed();
  void ShowCurrencyMissingMessage(const Amounts& missing);
  Task<> PlayUpgradeFeedback(bool hasPerk);
  Task<> FlyTo(Ref<SceneObject> target);
  void PunchTarget(SceneObject& target);
  Task<> Invite();
  void ExplainHearts();
  void Explain(const SceneObject& fact, const std::string& words);
  void ShowPerkCards();
  void OpenGearSlot(int slot);

  Ref<CharacterInfoWidget> CharacterInfoWidget_;
  Ref<Button> SelectButton_;
  Ref<SceneObject> SelectCallToAction_;  // shown while another runner can be levelled up
  Ref<Button> PerkCardsButton_;
  Ref<Label> PerkCardsAmount_;
  Ref<PerkChoice::PerkChoiceFilteredPerksDisplay> PerkCardsView_;
  Ref<SceneObject> RunnerParts_;  // everything about the runner; hidden while the perk cards are open
  Ref<UI::UI_Tooltip> Tooltip_;

  Ref<CharactersAssets> CharactersAssets_;
  Ref<SceneObject> Skills_, SkillTemplate_;  // one button for each special skill; most runners have none

  Ref<SceneObject> Carried_;  // the line with gear and pet
  std::vector<Ref<UI::Card>> GearSlotWidgets_;
  Ref<UI::Card> PetCard_;
  Ref<SceneObject> CallToAction_;  // shown while there is a new pet

  Ref<Button> NextUpgradeButton_;
  Ref<Image> NextUpgradePreview_;
  Ref<Label> NextUpgradeText_, NextUpgradeDescription_;
  Ref<SceneObject> Shards_;
  Ref<Label> ShardsValue_;
  Ref<Image> ShardsImage_, ShardsBarFill_;
  Ref<Button> UpgradeButton_;
  Ref<UI::SheenAnimation> SheenEffect_;  // gleam on UpgradeButton_ while the player can pay for the next level
  Ref<SceneObject> LoadingParticles_;  // shown while the backend raises the level
  Ref<EarnedTraitPanel> EarnedTraitPanel_;
  Ref<Image> FlyingReward_;  // template; a new level's picture flies with it to what the level has changed
  Ref<SceneObject> ExplosionParticles_;  // stars around what a new level has changed
  Ref<Button> HomeButton_;  // shown if EnterLeadsHome, and while the player cannot pay for the next level

  // Shown for a runner that the player does not own.
  Ref<Label> StoryText_;
  Ref<Button> InviteButton_;
  Ref<SceneObject> UpgradeLockedContainer_;
  Ref<Label> LockedText_;

  Event<> OnUpgradeStarted_;
  Event<> OnGearChanged_;  // called when the player comes back with other gear for the same runner

  std::string shown_, gear_;  // id of the runner that was shown last, and ids of his gear
  std::optional<engine::InputDevice> device_;  // which the next level's text speaks of; null until it is written
  bool HasPerformedUpgrade_ = false;
  // After a level-up, and after the choice of a runner, Enter pressed once more does not pay for a level.
  bool EnterLeadsHome() const { return HasPerformedUpgrade_ || IsFromList; }
};

}  // namespace Vantor::Characters
