#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/objects/scene_object.h"
#include "engine/ui/sprite.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

class Power;

// Which of the player's runners runs. That lies with the account, of which the runner knows nothing. A service.
class IChosenRunner {
 public:
  virtual ~IChosenRunner() = default;
  virtual std::string Id() const = 0;
  virtual std::string PetKind() const { return {}; }  // of the pet that comes along; empty for none
  virtual Ref<Sprite> PetPicture() const { return {}; }  // small, for the display
  virtual Ref<SceneObject> BodyTemplate() const = 0;  // null when it has none, which is logged
  virtual std::vector<std::shared_ptr<Power>> StartingPowers() const = 0;  // of its traits, new ones for each run
  // The player's talents.
  virtual int DamageReductionPercentage() const { return 0; }  // of each hit
  virtual int AvoidDamagePercentage() const { return 0; }  // so many hits in a hundred do no harm
  virtual int ProjectileDamageReductionPercentage() const { return 0; }  // so many shots more
  virtual float PowerUpDurationIncrease() const { return 0; }  // seconds, for gifts on the road
  virtual int HealingIncrease() const { return 0; }  // hearts that those on the road heal beyond their own
  virtual int ChanceBetterRewards() const { return 0; }  // so many bags and chests in a hundred hold twice the coins
};

}  // namespace Ostrel::Nembra::RunnerMode
