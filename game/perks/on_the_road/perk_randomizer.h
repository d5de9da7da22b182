#pragma once
#include <vector>

#include "framework/collections/weighted_list.h"
#include "game/names.h"
#include "game/track/gifts/power_pickup.h"

namespace Vantor::PerkChoice {

// Decides, whenever its gift comes onto the road, which power that gives. Sits beside the gift's PowerPickup.
class PerkRandomizer final : public Component {
 public:
  enum class PerkType {
    Stackable,
    Zone_PoisonResistance,
    HP,  // what the gift has already, as PseudoRandom
    Float,
    Glide,
    SpeedBoost,
    PseudoRandom,
    RandomFromList,
    ForcePerkWithID
  };
  friend EnumNames<PerkType> NamesOf(PerkType);

  struct PerksIDsWithSettings : WeightedListElement {
    int ID = 0;  // of the power
    bool IsPetRelated = false;  // of no use without a pet
    bool IsHealthRegeneration = false;  // of no use while all hearts are full

    static void Describe(TypeBuilder<PerksIDsWithSettings>& type);
  };

  static void Describe(TypeBuilder<PerkRandomizer>& type);
  void OnStart() override;
  void OnRenew(const Component& original) override;

 private:
  int ChoosePowerID() const;
  int GetRandomPerkIDFromList() const;
  static bool ShouldPerkBeBlacklisted(const PerksIDsWithSettings& perk);

  PerkType PerkType_ = PerkType::RandomFromList;
  Ref<PowerPickup> PowerPickup_;
  std::vector<PerksIDsWithSettings> PerksIDsWithSettings_;  // for RandomFromList
  int ForcePerkID_ = 0;  // for ForcePerkWithID
};

// Gives the gifts of a stretch each other's places, so that nobody learns where which one lies.
class PerkPositionRandomizer final : public Component {
 public:
  static void Describe(TypeBuilder<PerkPositionRandomizer>& type);
  void OnStart() override;
  void OnRenew(const Component&) override { StartAgain(); }

 private:
  std::vector<Ref<SceneObject>> Perks_;
};

}  // namespace Vantor::PerkChoice
