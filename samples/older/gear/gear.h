#pragma once
#include <map>
#include <string>
#include <vector>

#include "game/gear/gear_types.h"

// Older gear, which players could buy, level up with coins and scrolls, and dismantle. Players no longer get any.
// Today's gear consists of backend items, see game/gear/gear_helper.h.
namespace Vantor::GearSystem {

struct GearState {
  int ID = 0;  // id of its LegacyGearConfig
  GearRarities Rarity = GearRarities::Common;
  int Level = 0;
  bool IsEquipped = false, IsEnabled = false, IsAcquired = false, IsFusion = false;

  static void Describe(TypeBuilder<GearState>& type);
  bool operator==(const GearState&) const = default;
};

// One piece of older gear.
struct Gear : GearState {
  GearTypes GearType = GearTypes::Tool;
  std::string InstanceId{};  // id of the backend's item

  static void Describe(TypeBuilder<Gear>& type);
  bool operator==(const Gear&) const = default;
  bool IsLocal() const { return InstanceId.empty(); }  // true: unknown to the backend
};

// The gear before `Gear`. All values are text.
struct Equipment {
  std::string ID, Name, Description, Type;
  std::string Icon;  // name of a sprite
  std::string Rarity;  // "rare" or "epic", in any letter case; everything else means common
  std::string Level, Attribute, AttributeModifier;

  static void Describe(TypeBuilder<Equipment>& type);
};

// What a player of older gear owned.
struct VNTInventory {
  int Coins = 0;
  std::vector<Gear> CurrentGear;
  std::map<GearTypes, int> GearScrolls;
};

}  // namespace Vantor::GearSystem
