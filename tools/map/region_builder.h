#pragma once
#include <memory>

#include "engine/rendering/theme.h"
#include "engine/ui/label.h"
#include "engine/ui/pointer.h"
#include "game/map/journey.h"
#include "game/map/screens/game_board_view.h"
#include "tools/map/region_edit.h"

namespace Vantor::ExplorationScoutMode::Regions {

// An editor for the map's regions: choose a type of cell or a wall, then tap the cells that get it. Buttons change the
// first objective of the landmark that was tapped last. All cells are shown as completed except starting cells.
//   ./play --sample region_builder
class RegionBuilder final : public Component, public IPointerClickHandler {
 public:
  static void Describe(TypeBuilder<RegionBuilder>& type);

  void LoadRegion();  // discards unsaved changes
  void LoadNextRegion();
  void SaveRegion();
  void ClearRegion();  // removes all cells; the file keeps them
  void UseType(CellType type);
  void UseWall(CellWalls side);
  void AddPoints(int points);  // to what the landmark asks for
  void ToggleOneRun();  // whether one run has to complete the landmark

  void OnStart() override;
  void OnPointerClick(const PointerEvent& event) override;

 private:
  GameBoardConfiguration* Loaded() const;  // null without a map or its file
  void Show();
  template <class F>
  void EditLandmark(F edit);

  Ref<MapOfRegions> Map_;
  Ref<GameBoardView> Board_;
  Ref<Label> Words_;
  Ref<Theme> Theme_;
  int index_ = 0;  // index in the map's list
  Owned<GameBoardConfiguration> region_;
  std::unique_ptr<GameBoard> board_;
  CellType type_ = CellType::Default;
  CellWalls wall_ = CellWalls::None;  // the chosen wall; None: taps set the type
  BoardPlace tapped_{};
};

}  // namespace Vantor::ExplorationScoutMode::Regions
