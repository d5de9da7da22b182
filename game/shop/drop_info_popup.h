#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/rewards/reward_previews.h"
#include "game/shop/store_items.h"

namespace Vantor::Shop {

// One group of a chest's contents: its kind, and the odds of each part.
class DropInfoRow final : public Component {
 public:
  static void Describe(TypeBuilder<DropInfoRow>& type);

  void SetNature(const Rewards::RewardDisplayData& kind);
  void Clear() { Elements_->DestroyChildren(); }
  void Show(std::string_view id, std::int64_t amount, double share, const Ref<Sprite>& rarityIcon);
  void Show(const ItemSet& set, double share);

 private:
  Ref<Image> NaturePicture_;
  Ref<Label> NatureText_;
  Ref<SceneObject> Elements_, ElementTemplate_;
};

// Lists the contents of a chest with their odds.
class DropInfoPopup final : public Component {
 public:
  static void Describe(TypeBuilder<DropInfoPopup>& type);
  void Show(const std::string& wareId);

  void OnCreate() override;

 private:
  DropInfoRow& GetNewRow(const Rewards::RewardDisplayData& kind);
  void ShowWeighted(const std::vector<AvailableRewards::Part>& oneOf);

  Ref<Button> CloseButton_;
  Ref<SceneObject> RowsContainer_, RowTemplate_;
  Ref<SceneObject> Always_;  // parent of the contents that are not drawn by chance
  Ref<Rewards::RewardsPreviewWidget> AlwaysPreview_;
  Ref<Label> RestText_;  // how long the ware is not sold after a purchase; hidden for one that always is
};

}  // namespace Vantor::Shop
