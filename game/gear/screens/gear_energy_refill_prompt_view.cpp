/*
 * Fills a video offer with the energy balance and one worn piece, then begins it with the seconds
 * of its placement. ShouldShow is static, so it can be asked before a view exists.
 */
#include "game/gear/screens/gear_energy_refill_prompt_view.h"

#include <nlohmann/json.hpp>

#include "engine/text/format.h"
#include "game/account/player/vnt_player_data.h"
#include "game/gear/gear_changes.h"
#include "game/gear/gear_helper.h"
#include "game/gear/screens/large_gear_info_panel.h"

namespace Vantor::UI {

using GearSystem::GearHelper;

static constexpr std::string_view Placement = "RV_GearEnergyRefill";

GearEnergyRefillPromptView::GearEnergyRefillPromptView() : VideoOfferView(Placement) {}

void GearEnergyRefillPromptView::Describe(TypeBuilder<GearEnergyRefillPromptView>& type) {
  type.Base<VideoOfferView>()
      .Field("EnergyText", &GearEnergyRefillPromptView::EnergyText_)
      .Field("GearWidget", &GearEnergyRefillPromptView::GearWidget_);
}

bool GearEnergyRefillPromptView::ShouldShow() {
  VNTPlayerData* const player = VNTPlayerData::Instance();
  // Without player data the runner stays empty, and the answer is false.
  const auto runner = player ? player->GetCurrentRunnerInfo() : std::nullopt;
  // An energy of exactly 1 still counts as enough here.
  return runner && GearHelper::GetGearEnergy() < 1 && !GearHelper::GetAllEquippedGear(*runner).empty();
}

void GearEnergyRefillPromptView::OnCreate() {
  VideoOfferView::OnCreate();
  EnergyText_->SetText(Format("{0} / {1}", GearHelper::GetGearEnergy(), GearHelper::GearEnergyRefillCap));
  if (const auto runner = VNTPlayerData::Instance()->GetCurrentRunnerInfo())
    ShowGear(*GearWidget_, GearHelper::GetAnyEquippedGear(*runner));
  Begin(SecondsOf(Placement));
}

std::function<nlohmann::ordered_json()> GearEnergyRefillPromptView::RewardRequest() const {
  // The refill is prepared when the function is called, not when it is handed over. It captures
  // nothing, so it does not depend on this view's lifetime.
  return [] { return GearSystem::GearChanges::Instance().PrepareRefill(); };
}

}  // namespace Vantor::UI
