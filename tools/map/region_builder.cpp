#include "tools/map/region_builder.h"

#include "engine/data/assets.h"
#include "engine/log/log.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/renderer.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/text/format.h"
#include "engine/ui/text/texts.h"

namespace Vantor::ExplorationScoutMode::Regions {

void RegionBuilder::Describe(TypeBuilder<RegionBuilder>& type) {
  type.Field("Map", &RegionBuilder::Map_)
      .Field("Board", &RegionBuilder::Board_)
      .Field("Words", &RegionBuilder::Words_)
      .Field("Theme", &RegionBuilder::Theme_)
      .Operation("LoadRegion", &RegionBuilder::LoadRegion)
      .Operation("LoadNextRegion", &RegionBuilder::LoadNextRegion)
      .Operation("SaveRegion", &RegionBuilder::SaveRegion)
      .Operation("ClearRegion", &RegionBuilder::ClearRegion)
      .Operation("UseType", &RegionBuilder::UseType)
      .Operation("UseWall", &RegionBuilder::UseWall);
}

void RegionBuilder::OnStart() {
  renderer->SetTheme(Theme_);
  LoadRegion();
}

GameBoardConfiguration* RegionBuilder::Loaded() const {
  const auto place = static_cast<std::size_t>(index_);
  return Map_ && place < Map_->RegionList.size() ? Map_->RegionList[place].LoadNow() : nullptr;
}
void RegionBuilder::LoadRegion() {
  const GameBoardConfiguration* const loaded = Loaded();
  if (!loaded) return LogWarning("Please specify a Board Configuration object to load from!", this);
  region_ = Copy(*loaded);
  Show();
}
void RegionBuilder::LoadNextRegion() {
  if (Map_ && !Map_->RegionList.empty()) index_ = (index_ + 1) % static_cast<int>(Map_->RegionList.size());
  LoadRegion();
}

void RegionBuilder::SaveRegion() {
  GameBoardConfiguration* const loaded = Loaded();
  if (!loaded) return LogWarning("Please specify a Board Configuration object to save to!", this);
  if (!region_)
    return LogWarning("You are attempting to save an empty region! Please load a configuration first", this);
  const std::string address = assets->AddressOf(*loaded);
  const auto path = AssetsFolder() / (address + ".json");
  WriteFile(path, WriteInto(ReadFile(path).value(), *region_));
  TakeOver(*loaded, *region_);
  Words_->SetText("Saved: " + address);
}

void RegionBuilder::ClearRegion() {
  Board_->Clear();
  board_ = nullptr;
  region_ = nullptr;
}

void RegionBuilder::UseType(CellType type) {
  type_ = type;
  wall_ = CellWalls::None;
  Words_->SetText(std::string(NameOfEnum(type)));
}
void RegionBuilder::UseWall(CellWalls side) {
  wall_ = side;
  Words_->SetText("Wall " + std::string(NameOfEnum(side)));
}

void RegionBuilder::OnPointerClick(const PointerEvent& event) {
  const Camera* const eye = Camera::Main();
  const Vec2 picture(renderer->Width(), renderer->Height());
  const auto* const view = eye ? Board_->FindTouched(eye->View().RayThrough(event.Position / picture)) : nullptr;
  if (!view || view->Place().IsGrandVorhold) return;
  const BoardPlace cell{view->Place().Coordinates.X, view->Place().Coordinates.Z};
  if (wall_ != CellWalls::None) {
    ToggleWall(*region_, cell, wall_);
  } else if (!SetType(*region_, cell, type_)) {
    return Words_->SetText("No way leads there, there is no landmark to copy, or no other start");
  }
  Show();
}

void RegionBuilder::Show() {
  board_ = std::make_unique<GameBoard>(*region_);
  for (const auto& [place, cell] : std::as_const(board_->Grid))
    if (!cell.StartingCell && cell.CellState != CellState::Unexplorable)
      board_->AddProgress({.Coordinates = place}, cell.CompletionCriteria.Required());
  Board_->SetGameBoard(*board_);
  Words_->SetText(texts->Find(region_->RegionCellTitle));
}

}  // namespace Vantor::ExplorationScoutMode::Regions
