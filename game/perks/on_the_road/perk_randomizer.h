#pragma once
#include <vector>

#include "framework/collections/weighted_list.h"
#include "game/names.h"
#include "game/track/gifts/power_pickup.h"

namespace Vantor::PerkChoice {

// Chooses the power of a gift each time that the gift is placed on the road. Sits on the same object as the
// PowerPickup.
class PerkRandomizer final : public Component {
 public:
  enum class PerkType {
    Stackable,
    Zone_PoisonResistance,
    HP,  // HP and PseudoRandom keep the power that the gift already has
    Float,
    Glide,
    SpeedBoost,
    PseudoRandom,
    RandomFromList,
    ForcePerkWithID
  };
  friend EnumNames<PerkType> NamesOf(PerkType);

  struct PerksIDsWithSettings : WeightedListElement {
    int ID = 0;  // id of the power
    bool IsPetRelated = false;  // excluded if the runner has no pet
    bool IsHealthRegeneration = false;  // excluded while all hearts are full

    static void Describe(TypeBuilder<PerksIDsWithSettings>& type);
  };

  static void Describe(TypeBuilder<PerkRandomizer>& type);
  void OnStart() override;
  void OnRenew(const Component& original) override;

  // For code that fills gifts by itself.
  static bool WasPerkAlreadySelected(int /*power*/) { return false; }
  int ChanceOfHPPlusOrDefault() const;  // id of a power: one more heart with some chance, else DefaultPowerID
  static int GetRandomPerk();  // index of a row of the powers table

 private:
  int ChoosePowerID() const;
  int GetRandomPerkIDFromList() const;
  static bool ShouldPerkBeBlacklisted(const PerksIDsWithSettings& perk);

  PerkType PerkType_ = PerkType::RandomFromList;
  Ref<PowerPickup> PowerPickup_;
  std::vector<PerksIDsWithSettings> PerksIDsWithSettings_;  // powers to choose from with RandomFromList
  int ForcePerkID_ = 0;  // id of the power with ForcePerkWithID
  bool UseRenderer_ = true;  // whether the gift looks like its power
  bool UseBoxCollision_ = false;  // whether the gift is touched by its box, as a chest always is, or by its sphere
  Ref<Collider> BoxCollider_, SphereCollider_;  // null: the gift keeps the one that it has
  // Only notes for authors: nothing reads them.
  bool IsUsedForUIOnly_ = false, UsePerksWithSettings_ = false;
  int MinimumDistanceToGetPlusMaxHP_ = 1000;  // metres
  int ProbabilityToGetPlusMaxHP_ = 20, DefaultPowerID_ = 8;  // for ChanceOfHPPlusOrDefault; the first is in percent
};

// Shuffles the positions of a stretch's gifts, so that players can't learn them by heart.
class PerkPositionRandomizer final : public Component {
 public:
  static void Describe(TypeBuilder<PerkPositionRandomizer>& type);
  void OnStart() override;
  void OnRenew(const Component&) override { StartAgain(); }

 private:
  std::vector<Ref<SceneObject>> Perks_;
};

}  // namespace Vantor::PerkChoice
