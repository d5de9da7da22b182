#pragma once
#include <vector>

#include "engine/ui/button.h"
#include "game/rewards/reward_previews.h"
#include "game/shop/shop_purchase_widget.h"

namespace Vantor::Shop {

// The card of one ware.
class ShopItemUI final : public Component {
 public:
  static void Describe(TypeBuilder<ShopItemUI>& type);

  void Init(const Ware& ware, std::int64_t cooldownRemainingTime);  // cooldownRemainingTime: seconds
  const std::string& WareId() const { return wareId_; }
  void Explain(const std::string& id, SceneObject& element);  // in a hint at the element
  static void ShowContents(const Ware& ware, Rewards::RewardsPreviewWidget& preview);

  Event<ShopItemUI&> OnClick;
  Event<ShopItemUI&> OnDropInfoRequested;  // called when the player asks for the contents
  Event<const Ware&> OnSetupComplete;
  Event<> OnNoLongerSold;

  void OnCreate() override;

 private:
  void ShowBackground(const Ware& ware);
  void ShowToLessons() const;
  void ReportEnd() { OnNoLongerSold(); }

  Ref<Button> DropInfoButton_;  // shows the odds; may be null
  std::vector<Ref<Button>> BuyButtons_;  // for a price, for free, or for videos; only one is visible
  Ref<Label> NameLabel_, LimitLabel_;
  Ref<Image> BackgroundArt_;  // may be null, like BackgroundContainer
  Ref<SceneObject> BackgroundContainer_;
  Ref<Rewards::RewardsPreviewWidget> RewardsPreview_;
  Ref<SceneObject> BestValueTag_, MostPopularTag_, LimitContainer_;
  Ref<UI::TimerUI> ExpiryTimer_;
  std::string wareId_;
};

}  // namespace Vantor::Shop
