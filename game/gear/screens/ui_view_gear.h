#pragma once
#include <vector>

#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"
#include "game/gear/screens/gear_merge_panel.h"
#include "game/gear/screens/large_gear_info_panel.h"
#include "game/ui/framework/ui_view.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::UI {

// Shows the gear of the current runner and all owned gear. A touch on a piece shows its details and a button to equip
// it.
class UI_ViewGear final : public UIView {
 public:
  static void Describe(TypeBuilder<UI_ViewGear>& type);
  void SetInitialSelectedGear(int slot);  // call before the view is shown; by default the next gear to wear is selected

  Event<> OnMergePanelOpened, OnMergePanelClosed;
  Event<> OnGearSelectionChanged;  // followed by one of the next two
  Event<> OnGearSelectionChangedAndCouldMerge, OnGearSelectionChangedAndCannotMerge;

  void UpgradePlayer() { PlayerUpgradeButtonClicked(); }  // leads to the levels of the runner
  Event<> PlayerUpgradeButtonClicked;
  Event<> BackButtonClicked, FusionButtonClicked;  // for other controls; the page's own buttons raise neither

  void OnCreate() override;

 private:
  struct BagCard {
    ItemPtr Gear;
    Ref<Card> Shown;
  };
  Task<> FetchPrices();
  void OnInventoryChanged(InventorySystem& inventory);
  Routine ShowBagAfterMerge();
  void ShowPlaces();
  void ShowBag();
  void ShowChoice();
  void AnnounceChoice();
  bool IsChosenBetterThan(const IInventoryItem& worn) const;
  Ref<Card> ChosenCard() const;  // null if the bag does not hold the chosen piece
  Routine KeepChosenInSight();
  Tween ScrollTo(float position);  // 1: the top of the list

  void OnPlacePressed(int slot);
  void OnGearPressed(const ItemPtr& gear);
  Task<bool> PutOn();  // the chosen piece, which stays chosen; false: it failed, and the player knows
  Task<> Wear();  // the same, and then chooses the next
  Task<> TakeOff();
  void SetFusionMode(bool on);
  void MarkItsPlace();
  void MarkNextPlace();
  void ChooseNext();
  void Propose(const ItemPtr& gear);
  void OnMerged(const ItemPtr& better);
  void GoBack();

  ItemPtr WornAt(int slot) const;  // null if the slot is empty
  int FindSlot(const ItemPtr& gear) const;  // the slot with this gear or other gear of its type; -1 if there is none
  int FirstEmptySlot() const;  // -1 if there is none
  bool IsWorn(const ItemPtr& gear) const;

  Ref<SceneObject> Slots_, GearCardsContainer_, NoGearOwnedLabel_, CardTemplate_;
  Ref<SceneObject> HowToGetMore_;  // hints for players with little gear
  Ref<SceneObject> NoEnergy_;  // shown while the worn gear rests for lack of energy
  Ref<ScrollView> Scroll_;
  Ref<Label> WornLabel_, EnergyText_;
  Ref<LargeGearInfoPanel> GearInfoPanel_;
  Ref<GearMergePanel> MergePanel_;
  Ref<Button> FusionButton_, WearButton_, TakeOffButton_, BackButton_, EnergyButton_;
  Ref<Button> ContinueButton_;  // shown while nothing better can be put on or made
  Ref<UI_Tooltip> Tooltip_;

  GearSystem::CharacterInstance runner_;
  std::vector<ItemPtr> worn_;  // by slot; null for empty slots
  std::vector<Ref<Card>> places_;
  std::vector<BagCard> bag_;
  int slot_ = -1;  // the marked slot
  bool isPlaceWanted_ = false;  // whether the player marked the slot himself
  ItemPtr chosen_;  // the selected gear, or null
  std::string announced_;  // instance id of the gear that OnGearSelectionChanged was called for; empty: none
  bool isProposed_ = false;  // whether the page has selected the gear, so that a first tap on it keeps it selected
  bool fusionMode_ = false;
};

}  // namespace Vantor::UI
