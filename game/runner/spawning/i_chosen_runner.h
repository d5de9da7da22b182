#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/objects/scene_object.h"
#include "engine/ui/sprite.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

class Power;

// The runner that the player has chosen, with his pet, traits and talents. A service: the answers come from the
// account, which this folder must not know.
class IChosenRunner {
 public:
  virtual ~IChosenRunner() = default;
  virtual std::string Id() const = 0;
  virtual std::string PetKind() const { return {}; }  // id of the pet's kind; empty without a pet
  virtual Ref<Sprite> PetPicture() const { return {}; }  // small picture of the pet for the run's display
  virtual Ref<SceneObject> BodyTemplate() const = 0;  // null if it is missing, which is logged
  // Powers of the runner's traits; each call creates new ones.
  virtual std::vector<std::shared_ptr<Power>> StartingPowers() const = 0;
  // The player's talents.
  virtual int DamageReductionPercentage() const { return 0; }  // percentage by which each hit costs less
  virtual int AvoidDamagePercentage() const { return 0; }  // percentage of hits that do no harm
  // Percentage by which shots cost less, in addition to DamageReductionPercentage.
  virtual int ProjectileDamageReductionPercentage() const { return 0; }
  virtual float PowerUpDurationIncrease() const { return 0; }  // seconds, for gifts on the road
  virtual int HealingIncrease() const { return 0; }  // more hearts from each heart on the road
  virtual int ChanceBetterRewards() const { return 0; }  // percentage of bags and chests with twice the coins
};

}  // namespace Ostrel::Nembra::RunnerMode
