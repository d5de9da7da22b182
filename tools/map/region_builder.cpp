/*
 * Lets a person edit a region by tapping its cells. LoadRegion copies the loaded configuration
 * into region_, taps and buttons change that copy through the functions of region_edit, and Show
 * builds a new board from it after each accepted tap. SaveRegion writes the copy to its file and
 * into the loaded configuration. The objectives of landmarks are the exception: they are shared
 * objects, changed in place, so loading rereads them from their files.
 */
#include "tools/map/region_builder.h"

#include <algorithm>

#include "engine/data/assets.h"
#include "engine/data/json_text.h"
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
      .Operation("UseWall", &RegionBuilder::UseWall)
      .Operation("AddPoints", &RegionBuilder::AddPoints)
      .Operation("ToggleOneRun", &RegionBuilder::ToggleOneRun);
}

void RegionBuilder::OnStart() {
  renderer->SetTheme(Theme_);
  LoadRegion();
}

// Returns the shared configuration itself, not the working copy. Only SaveRegion may change it.
GameBoardConfiguration* RegionBuilder::Loaded() const {
  const auto place = static_cast<std::size_t>(index_);
  return Map_ && place < Map_->RegionList.size() ? Map_->RegionList[place].LoadNow() : nullptr;
}
static std::filesystem::path FileOf(const DataAsset& asset) {
  return AssetsFolder() / (assets->AddressOf(asset) + ".json");
}

void RegionBuilder::LoadRegion() {
  const GameBoardConfiguration* const loaded = Loaded();
  if (!loaded) return LogWarning("Please specify a Board Configuration object to load from!", this);
  region_ = Copy(*loaded);
  // Objectives are shared with the game, so that changes to them have to be taken back.
  for (const LandmarkConfiguration& landmark : region_->Landmarks)
    OverwriteFromJson(ReadFile(FileOf(*landmark.LandmarkObjectives)).value(), *landmark.LandmarkObjectives);
  Show();
}
void RegionBuilder::LoadNextRegion() {
  // Wraps round: with three regions, index 2 is followed by 0. Without a map the index stays, and
  // LoadRegion gives the warning.
  if (Map_ && !Map_->RegionList.empty()) index_ = (index_ + 1) % static_cast<int>(Map_->RegionList.size());
  LoadRegion();
}

void RegionBuilder::SaveRegion() {
  GameBoardConfiguration* const loaded = Loaded();
  if (!loaded) return LogWarning("Please specify a Board Configuration object to save to!", this);
  if (!region_)
    return LogWarning("You are attempting to save an empty region! Please load a configuration first", this);
  const auto path = FileOf(*loaded);
  // Objectives are written before the region, so that the region's file doesn't name objectives
  // whose text has yet to be written.
  for (const LandmarkConfiguration& landmark : region_->Landmarks)
    WriteFile(FileOf(*landmark.LandmarkObjectives), TextOf(*landmark.LandmarkObjectives));
  // The old text is read first because WriteInto replaces only the edited lists and keeps the
  // other members.
  WriteFile(path, WriteInto(ReadFile(path).value(), *region_));
  // Brings the configuration in memory level with the file, so that the next LoadRegion copies the
  // saved state.
  TakeOver(*loaded, *region_);
  Words_->SetText("Saved: " + assets->AddressOf(*loaded));
}

void RegionBuilder::ClearRegion() {
  Board_->Clear();
  board_ = nullptr;
  // Without a region, SaveRegion refuses, so a cleared board can't overwrite the file.
  region_ = nullptr;
}

void RegionBuilder::UseType(CellType type) {
  type_ = type;
  // A chosen wall goes before the type when a cell is tapped, so it has to be dropped here for the
  // type to count.
  wall_ = CellWalls::None;
  Words_->SetText(std::string(NameOfEnum(type)));
}
void RegionBuilder::UseWall(CellWalls side) {
  wall_ = side;
  Words_->SetText("Wall " + std::string(NameOfEnum(side)));
}

template <class F>
void RegionBuilder::EditLandmark(F edit) {
  if (!region_) return;
  // Searches anew by place each time, since the landmark tapped last may have been removed by a
  // later edit.
  const auto landmark = std::ranges::find(region_->Landmarks, tapped_, &LandmarkConfiguration::Coordinates);
  if (landmark == region_->Landmarks.end()) return Words_->SetText("Tap a landmark first, with \"Landmark\" chosen");
  edit(*landmark);
  Words_->SetText(Format("{0} {1}{2}", landmark->PointsRequired(),
                         NameOfEnum(landmark->LandmarkObjectives->Objectives.front().ObjectiveEnums),
                         landmark->CompleteInOneRun() ? " in one run" : ""));
}
void RegionBuilder::AddPoints(int points) {
  EditLandmark([=](LandmarkConfiguration& landmark) {
    // At least one point stays: 3 with -5 added gives 1, not -2.
    landmark.SetPointsRequired(std::max(landmark.PointsRequired() + points, 1));
  });
}
void RegionBuilder::ToggleOneRun() {
  EditLandmark([](LandmarkConfiguration& landmark) { landmark.SetCompleteInOneRun(!landmark.CompleteInOneRun()); });
}

void RegionBuilder::OnPointerClick(const PointerEvent& event) {
  const Camera* const eye = Camera::Main();
  const Vec2 picture(renderer->Width(), renderer->Height());
  // The division turns pixels into shares of the picture's width and height, from which the camera
  // makes its ray.
  const auto* const view = eye ? Board_->FindTouched(eye->View().RayThrough(event.Position / picture)) : nullptr;
  if (!view || view->Place().IsGrandVorhold) return;
  // Remembered even if the edit below is refused, so the buttons for landmarks always refer to the
  // cell tapped last. The height Y is dropped, as the region's lists hold only two coordinates.
  const BoardPlace cell = tapped_ = {view->Place().Coordinates.X, view->Place().Coordinates.Z};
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
  // Walls come after SetGameBoard, because they are set on the views of the board that was just
  // handed over.
  for (const auto& [place, cell] : std::as_const(board_->Grid))
    Board_->ViewAt({.Coordinates = place}).ShowWalls(cell.CellWalls);
  Words_->SetText(texts->Find(region_->RegionCellTitle));
}

}  // namespace Vantor::ExplorationScoutMode::Regions
