#pragma once
#include <string>

#include "game/map/game_board_configuration.h"

// What one does to a region of the map by hand, cell by cell.
namespace Vantor::ExplorationScoutMode::Regions {

enum class CellType { Default, Landmark, Starting, Unexplorable, TreasureChest };  // each cell has one
EnumNames<CellType> NamesOf(CellType);

CellType TypeOf(const GameBoardConfiguration& region, BoardPlace cell);
// Ways follow: none leads over an unexplorable cell any more, and a cell that was one is joined to a way beside it. A
// new landmark is like the region's last one, until its file says otherwise. False when it cannot be.
bool SetType(GameBoardConfiguration& region, BoardPlace cell, CellType type);
void ToggleWall(GameBoardConfiguration& region, BoardPlace cell, CellWalls side);

void TakeOver(GameBoardConfiguration& region, const GameBoardConfiguration& edited);  // what these change
// The region's file with the same; all else stays as it is written.
std::string WriteInto(const std::string& file, const GameBoardConfiguration& region);

}  // namespace Vantor::ExplorationScoutMode::Regions
