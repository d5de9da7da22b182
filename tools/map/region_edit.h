#pragma once
#include <string>

#include "game/map/game_board_configuration.h"

// Edits of a region's cells, for the RegionBuilder.
namespace Vantor::ExplorationScoutMode::Regions {

enum class CellType { Default, Landmark, Starting, Unexplorable, TreasureChest };  // each cell has one
EnumNames<CellType> NamesOf(CellType);

CellType TypeOf(const GameBoardConfiguration& region, BoardPlace cell);
// Also updates the ways: they are cut at a cell that becomes unexplorable, and a cell that was unexplorable joins a
// neighbouring way. A new landmark copies the settings of the region's last one, and gets objectives of its own. False
// if the cell cannot have this type: the last starting cell keeps its own.
bool SetType(GameBoardConfiguration& region, BoardPlace cell, CellType type);
void ToggleWall(GameBoardConfiguration& region, BoardPlace cell, CellWalls side);

// Copies the parts that these functions change.
void TakeOver(GameBoardConfiguration& region, const GameBoardConfiguration& edited);
// The text of the region's file with the edited parts replaced; the rest keeps its formatting.
std::string WriteInto(const std::string& file, const GameBoardConfiguration& region);
std::string TextOf(const LandmarkObjectivesScriptable& objectives);  // the text of their file

}  // namespace Vantor::ExplorationScoutMode::Regions
