#pragma once
#include <vector>

#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"
#include "game/gear/screens/gear_merge_panel.h"
#include "game/gear/screens/large_gear_info_panel.h"
#include "game/ui/framework/page_with_ways.h"
#include "game/ui/framework/ui_view.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::UI {

// Shows the gear of the current runner and all owned gear. The player picks the piece for one slot: a touch chooses a
// card, a second one lets go of it. Leaving the page or the slot saves the choice, or empties the slot.
class UI_ViewGear final : public UIView, public PageWithWays {
 public:
  static void Describe(TypeBuilder<UI_ViewGear>& type);
  void SetInitialSelectedGear(int slot);  // by default the first empty slot is selected

  Event<> OnMergePanelOpened, OnMergePanelClosed;
  Event<> OnGearSelectionChanged;  // followed by one of the next two
  Event<> OnGearSelectionChangedAndCouldMerge, OnGearSelectionChangedAndCannotMerge;

  void UpgradePlayer() { PlayerUpgradeButtonClicked(); }  // leads to the levels of the runner
  Event<> FusionButtonClicked;  // for other controls; the page's own button does not raise it

  void OnCreate() override;

 private:
  struct BagCard {
    ItemPtr Gear;
    Ref<Card> Shown;
  };
  void HandleHideStarted() override;
  Task<> FetchPrices();
  void OnInventoryChanged(InventorySystem& inventory);
  Routine ShowBagAfterMerge();
  void ShowPlaces();
  void ShowBag();
  void ShowChoice();
  void AnnounceChoice();
  Ref<Card> ChosenCard() const;  // null if the bag does not hold the chosen piece
  Routine KeepChosenInSight();

  Task<> OnPlacePressed(int slot);
  void OnGearPressed(const ItemPtr& gear);
  Task<> SaveChoice();
  Task<> ShowStats();  // tells what all worn pieces do
  void SetFusionMode(bool on);
  void OnMerged(const ItemPtr& better);
  Task<> GoBack();

  ItemPtr WornAt(int slot) const;  // null if the slot is empty
  ItemPtr WornThenAt(int slot) const;  // the same once the choice is saved

  Ref<SceneObject> Slots_, GearCardsContainer_, NoGearOwnedLabel_, CardTemplate_;
  Ref<SceneObject> HowToGetMore_;  // hints for players with little gear
  Ref<SceneObject> NoEnergy_;  // shown while the worn gear rests for lack of energy
  Ref<ScrollView> Scroll_;
  Ref<Label> WornLabel_, EnergyText_;
  Ref<LargeGearInfoPanel> GearInfoPanel_;
  Ref<GearMergePanel> MergePanel_;
  Ref<Button> FusionButton_, BackButton_, EnergyButton_;
  Ref<UI_Tooltip> Tooltip_;

  GearSystem::CharacterInstance runner_;
  std::vector<ItemPtr> worn_;  // by slot; null for empty slots
  std::vector<Ref<Card>> places_;
  std::vector<BagCard> bag_;
  int slot_ = -1;  // the selected slot; -1 until the runner is known
  ItemPtr chosen_;  // the gear for that slot, or null
  std::string announced_;  // instance id of the gear that OnGearSelectionChanged was called for; empty: none
  bool fusionMode_ = false;
};

}  // namespace Vantor::UI
