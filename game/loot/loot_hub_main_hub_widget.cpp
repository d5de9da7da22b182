/*
 * Keeps the hub's nest button in step with the nest. While enabled it observes UnlockablesSystem,
 * and each call of SetState decides whether the button shows at all, then picks the egg, text,
 * picture and countdown from LootService's static helpers. The countdown leads back to SetState
 * through ShowAgain. A click opens the nest's screen.
 */
#include "game/loot/loot_hub_main_hub_widget.h"

#include <algorithm>

#include "engine/ui/text/texts.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/rewards/rewards_catalog.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor::LootHub {

static constexpr std::string_view LootHubVisible = "LootHubVisible";

void LootHubMainHubWidget::Describe(TypeBuilder<LootHubMainHubWidget>& type) {
  type.Field("ContainerButton", &LootHubMainHubWidget::ContainerButton_)
      .Field("Status", &LootHubMainHubWidget::Status_)
      .Field("RemainingTime", &LootHubMainHubWidget::RemainingTime_)
      .Field("NextUnlockable", &LootHubMainHubWidget::NextUnlockable_)
      .Field("CallToAction", &LootHubMainHubWidget::CallToAction_);
}

void LootHubMainHubWidget::OnCreate() {
  // Must be read before SetState puts an egg's picture there, or the usual picture would be lost.
  usual_ = NextUnlockable_->Sprite();
  ContainerButton_->Clicked.Add(this, &LootHubMainHubWidget::OnButtonClicked);
}

void LootHubMainHubWidget::OnEnable() {
  // Hides every part until SetState has decided that the button may show.
  Owner().EachChild([](SceneObject& part) { part.SetActive(false); });
  Services().Resolve<UnlockablesSystem>().Observe(this, &LootHubMainHubWidget::SetState);
}
void LootHubMainHubWidget::OnDisable() {
  if (auto* const nest = ServiceLocator::Find<UnlockablesSystem>()) {
    nest->StopObserving(this, &LootHubMainHubWidget::SetState);
  }
  // Leaving the hub counts as having seen the new eggs, so the call to action then depends on a
  // ready egg alone.
  if (auto* const eggs = ServiceLocator::Find<LootService>()) eggs->HasNewEggs = false;
}

// The button stays visible once the player has had an egg.
bool LootHubMainHubWidget::ShouldShow(const UnlockablesSystem& nest) const {
  auto& records = *CustomMetaData::CustomMetaDataSystem::Instance();
  // The key is written once and its presence is what counts, so the button remains when the nest
  // is empty again.
  if (!records.HasKey(LootHubVisible) && LootService::HasEggs(nest)) records.SetInt(LootHubVisible, 1);
  return records.HasKey(LootHubVisible);
}

void LootHubMainHubWidget::SetState(UnlockablesSystem& nest) {
  const bool isShown = ShouldShow(nest);
  // Switches the children rather than the owner, so this component stays enabled and goes on
  // observing.
  Owner().EachChild([isShown](SceneObject& part) { part.SetActive(isShown); });
  if (!isShown) return;
  const Unlockable* const next = LootService::GetClosestUnlockableToOpen(nest);
  const SlotStatus status = next ? LootService::StatusOf(*next) : SlotStatus::Empty;
  CallToAction_->SetActive(Services().Resolve<LootService>().HasNewEggs || status == SlotStatus::Ready);
  Status_->SetText(texts->Find(status == SlotStatus::Ready ? "LootHub_OpenKey" : "LootHub"));
  NextUnlockable_->SetSprite(next ? Rewards::RewardsCatalog::Instance().Get(next->Id).Picture : usual_);
  RemainingTime_->Owner().SetActive(status == SlotStatus::Unlocking);
  // Past this line next is not null, because a missing egg gives the status Empty.
  if (status != SlotStatus::Unlocking) return;
  RemainingTime_->CountDown(LootService::GetRemainingTime(*next), this, &LootHubMainHubWidget::ShowAgain);
}

void LootHubMainHubWidget::ShowAgain() { SetState(Services().Resolve<UnlockablesSystem>()); }

void LootHubMainHubWidget::OnButtonClicked() { Services().Resolve<UI::UIManager>().LoadView(UI::ViewId::LootHub); }

}  // namespace Vantor::LootHub
