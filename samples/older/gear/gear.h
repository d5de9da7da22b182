#pragma once
#include <string>

#include "game/gear/gear_types.h"

// The older generation of gear: it was bought, levelled up with coins and scrolls, and taken apart. No player meets it.
// What he owns and wears is an item of the backend, see game/gear/gear_helper.h.
namespace Vantor::GearSystem {

struct GearState {
  int ID = 0;  // of its LegacyGearConfig
  GearRarities Rarity = GearRarities::Common;
  int Level = 0;
  bool IsEquipped = false, IsEnabled = false, IsAcquired = false, IsFusion = false;

  static void Describe(TypeBuilder<GearState>& type);
};

// One piece.
struct Gear : GearState {
  GearTypes GearType = GearTypes::Tool;
  std::string InstanceId{};  // at the backend

  static void Describe(TypeBuilder<Gear>& type);
  bool IsLocal() const { return InstanceId.empty(); }  // the backend does not know it
};

// The generation before that one, all in texts.
struct Equipment {
  std::string ID, Name, Description, Type;
  std::string Icon;  // the name of a sprite
  std::string Rarity;  // "rare", "epic", in any letter case; all else is common
  std::string Level, Attribute, AttributeModifier;

  static void Describe(TypeBuilder<Equipment>& type);
};

}  // namespace Vantor::GearSystem
