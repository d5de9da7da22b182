#pragma once
#include "game/names.h"
#include "game/powers/expiration_timer.h"
#include "game/powers/game_effect.h"
#include "game/track/obstacles/ethereal/ethereal_manager.h"

namespace Vantor::Powers {

using Ostrel::Nembra::RunnerMode::EtherealPartsType;

// Makes ethereal bridges and ramps solid while its power lasts: {"effect": "EtherealBridges"}. With an ExpirationMode
// other than Endless they stay solid for Duration.
class EnableEtherealPartsEffect final : public IGameEffect {
 public:
  static void Describe(TypeBuilder<EnableEtherealPartsEffect>& type);
  EnableEtherealPartsEffect() = default;
  explicit EnableEtherealPartsEffect(EtherealPartsType type) : Type_(type) {}
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;

 private:
  EtherealPartsType Type_ = EtherealPartsType::All;
  Ostrel::Nembra::RunnerMode::ExpirationMode ExpirationMode_ = ExpirationMode::Endless;
  float Duration_ = 0;  // seconds or metres
  float WarningThreshold_ = 0;  // seconds or metres before the end at which bridges and ramps blink
};

}  // namespace Vantor::Powers
