#pragma once
#include <memory>

#include "engine/rendering/theme.h"
#include "engine/ui/label.h"
#include "engine/ui/pointer.h"
#include "game/map/journey.h"
#include "game/map/screens/game_board_view.h"
#include "game/map/screens/region_edit.h"

namespace Vantor::ExplorationScoutMode::Regions {

// Changes the map's regions by hand: whoever has chosen a kind of cell or a wall touches the cells that get it. The
// board shows them finished, but for those where one begins. ./play --sample region_builder
class RegionBuilder final : public Component, public IPointerClickHandler {
 public:
  static void Describe(TypeBuilder<RegionBuilder>& type);

  void LoadRegion();  // as its file has it
  void LoadNextRegion();
  void SaveRegion();
  void UseType(CellType type);
  void UseWall(CellWalls side);

  void OnStart() override;
  void OnPointerClick(const PointerEvent& event) override;

 private:
  GameBoardConfiguration& Loaded() const;
  void Show();

  Ref<MapOfRegions> Map_;
  Ref<GameBoardView> Board_;
  Ref<Label> Words_;
  Ref<Theme> Theme_;
  int index_ = 0;  // of the map's list
  Owned<GameBoardConfiguration> region_;
  std::unique_ptr<GameBoard> board_;
  CellType type_ = CellType::Default;
  CellWalls wall_ = CellWalls::None;  // else one of these
};

}  // namespace Vantor::ExplorationScoutMode::Regions
