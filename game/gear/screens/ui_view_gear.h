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

// What the chosen runner wears, and all gear in the bag. A touch on a piece shows it; Wear puts it on at once.
class UI_ViewGear final : public UIView {
 public:
  static void Describe(TypeBuilder<UI_ViewGear>& type);
  void SetInitialSelectedGear(int slot);  // in place of the first empty one; before the view is seen

  void OnCreate() override;

 private:
  struct BagCard {
    ItemPtr Gear;
    Ref<Card> Shown;
  };
  Task<> FetchPrices();
  void OnInventoryChanged(InventorySystem& inventory);
  void ShowPlaces();
  void ShowBag();
  void ShowChoice();
  Routine KeepInSight(Ref<Card> card);

  void OnPlacePressed(int slot);
  void OnGearPressed(const ItemPtr& gear);
  Task<> Wear();
  Task<> TakeOff();
  void SetFusionMode(bool on);
  void MarkItsPlace();
  void MarkNextPlace();
  void OnMerged(const ItemPtr& better);
  void GoBack();

  ItemPtr WornAt(int slot) const;  // null where there is none
  int FindSlot(const ItemPtr& gear) const;  // where the runner wears it, or another of its kind; -1 for nowhere
  int FirstEmptySlot() const;  // -1 when there is none
  bool IsWorn(const ItemPtr& gear) const;

  Ref<SceneObject> Slots_, GearCardsContainer_, NoGearOwnedLabel_, CardTemplate_;
  Ref<SceneObject> HowToGetMore_;  // for whoever has little
  Ref<ScrollView> Scroll_;
  Ref<Label> WornLabel_, EnergyText_;
  Ref<LargeGearInfoPanel> GearInfoPanel_;
  Ref<GearMergePanel> MergePanel_;
  Ref<Button> FusionButton_, WearButton_, TakeOffButton_, BackButton_, EnergyButton_;
  Ref<UI_Tooltip> Tooltip_;

  GearSystem::CharacterInstance runner_;
  std::vector<ItemPtr> worn_;  // by place; null where it is empty
  std::vector<Ref<Card>> places_;
  std::vector<BagCard> bag_;
  int slot_ = -1;  // that is marked
  bool isPlaceWanted_ = false;  // the player has marked it himself
  ItemPtr chosen_;  // null for none
  bool fusionMode_ = false;
};

}  // namespace Vantor::UI
