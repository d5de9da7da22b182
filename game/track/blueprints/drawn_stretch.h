#pragma once
#include <string>
#include <vector>

#include "engine/data/asset_link.h"
#include "game/track/blueprints/segment_enemy_spawner_data.h"

namespace Ostrel::Nembra::RunnerMode {

// A stretch written as a drawing: one row for each lane, the left lane first, and one letter for each 4 m of road.
// Floor, obstacles, coins, places for guards and gifts, gutters and scenery follow from the letters, which
// drawn_stretch.cpp lists. A space means no road, as where a lane begins later. Of five rows the outer ones hold the
// ways out of a fork.
//   "Tags": "easy gap",
//   "Cells": ["..e..._...ooo..e",
//             ".oooo.^o..e..e..",
//             "..e..._.e...e.p."]
class DrawnStretch final : public TrackBlueprintTemplate {
 public:
  static void Describe(TypeBuilder<DrawnStretch>& type);
  void CheckContent(const Reader& reader) const;
  void OnLoad() override;

  const std::vector<std::string>& Cells() const { return Cells_; }
  Ref<TrackBlueprintTemplate> Twin() const override { return twin_.get(); }

 private:
  struct Sign;  // meaning of a letter
  static const Sign& Meaning(char letter);

  void BecomePlainRoad();
  void Build();
  void LayLanes();
  void LayFloor(int lane);
  void PutPart(const Sign& sign, int lane, int cell);
  void PutJumpPad(const Sign& sign, int lane, int cell);
  void PutOverLanes(const Sign& sign, int lane, int cell);
  bool HasSamePart(const Sign& sign, int lane, int cell) const;  // whether that cell has the same part
  void PutPacingBlock(const Sign& sign, int lane, int cell);
  void PutFlames(const Sign& sign, int lane, int cell);
  void PutColumn(const Sign& sign, int lane, int cell);
  void PutPuddle(const Sign& sign, int lane, int cell);
  void PutEmberPost(const Sign& sign, int lane, int cell);
  std::vector<CoinPlotterPoint> PathOver(int lane, int contents) const;  // empty if the lane has none of them
  GutterOOBStyleInfo Sides(int layout) const;

  bool IsDrawn() const;  // rows can be built: three or five, equally long
  bool LanesLeadOn() const;
  int Rows() const { return static_cast<int>(Cells_.size()); }
  int CellCount() const { return static_cast<int>(Cells_[0].size()); }
  float LaneX(int lane) const;  // metres
  int RiseOf(int cell) const;  // metres; above 0 for stairs that lead up
  float HeightAt(float z) const;
  Vec3 PlaceOn(int lane, float z) const { return {LaneX(lane), HeightAt(z), z}; }
  char LetterAt(int lane, int cell) const;  // a space outside of the drawing
  bool IsRoad(int lane, int cell) const { return LetterAt(lane, cell) != ' '; }
  bool LeadsAway(int side) const;  // a way out turns to the left (-1) or to the right (1)
  PartInitializationData Piece(const std::string& part, float x, int cell, int cells) const;  // a piece of the ground

  TagCollectionAsset Tags_;
  TrackSegmentShape Shape_ = TrackSegmentShape::Straight;
  std::vector<std::string> Cells_;
  std::vector<PartInitializationData> MoreParts_;  // parts without a letter: signs, the wall behind a bend
  // Further guards, of any kind. The letter E in the drawing puts one that only stands.
  std::vector<Vantor::Enemies::SegmentEnemySpawnerData::Place> Guards_;
  RunnerMode::TrackLanes Lanes_;  // given for bends and forks only; other lanes follow from the drawing
  bool BareSides_ = false;  // no gutters and no scenery, for places that have scenery of their own
  // Name of the mirrored stretch; empty: its own name with _m. Symmetrical stretches have no twin.
  std::string TwinName_;
  Owned<DrawnStretch> twin_;
  const char* damagedField_ = nullptr;  // name of the damaged field that made this stretch plain road, else null
};

}  // namespace Ostrel::Nembra::RunnerMode
