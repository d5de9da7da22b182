#pragma once
#include "engine/data/assets.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "framework/values/variable_definitions.h"
#include "game/pets/pet_egg_drop_tables.h"
#include "game/powers/powers_table.h"
#include "game/powers/rows/fetch_powers.h"
#include "game/powers/values/vn_vars.h"

namespace Vantor {

// Fills the powers table with the rows of the game, and creates the values and the egg that these name.
inline void FetchPowers() {
  assets->Find<NamedNumberVariableCollectionAsset>("values/game_variables")->CreateGlobalVariables();
  VNVars::FetchAllVariables();
  *Pets::petEggDropTables = std::make_shared<const Pets::PetEggDropTableCollection>(
      std::vector<Pets::PetEggDropTableInfoRaw>{{.GroupID = "any", .Weight = 1, .EggTypes = {{"egg_topaz", 1}}}});
  const auto rows = Powers::FetchPowersUtility::Parse(ReadFile(AssetsFolder() / "services/powers.json").value());
  Powers::PowerStatsImporter::Populate(rows, *PowersTable::Current());
}

}  // namespace Vantor
