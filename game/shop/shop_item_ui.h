#pragma once
#include <vector>

#include "engine/ui/button.h"
#include "game/rewards/reward_previews.h"
#include "game/shop/shop_purchase_widget.h"

namespace Vantor::Shop {

// One ware on the shelf.
class ShopItemUI final : public Component {
 public:
  static void Describe(TypeBuilder<ShopItemUI>& type);

  void Init(const Ware& ware, std::int64_t cooldownRemainingTime);  // seconds
  const std::string& WareId() const { return wareId_; }

  Event<ShopItemUI&> OnClick;
  Event<ShopItemUI&> OnDropInfoRequested;  // what may be in it
  Event<const Ware&> OnSetupComplete;

  void OnCreate() override;

 private:
  void ShowBackground(const Ware& ware);
  void ShowToLessons() const;
  void Explain(const std::string& id, SceneObject& element);
  void ExplainAll();

  Ref<Button> Button_, DropInfoButton_;  // both tell what it is
  std::vector<Ref<Button>> BuyButtons_;  // whatever stands where the price does
  Ref<Label> NameLabel_, LimitLabel_;
  Ref<Image> Picture_;
  Ref<Image> BackgroundArt_;  // may be missing, as the next one
  Ref<SceneObject> BackgroundContainer_;
  Ref<Rewards::RewardsPreviewWidget> RewardsPreview_;  // on larger cards
  Ref<SceneObject> BestValueTag_, MostPopularTag_, LimitContainer_;
  Ref<UI::TimerUI> ExpiryTimer_;
  std::string wareId_;
};

}  // namespace Vantor::Shop
