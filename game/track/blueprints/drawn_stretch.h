#pragma once
#include <string>
#include <vector>

#include "game/track/blueprints/track_blueprint_template.h"

namespace Ostrel::Nembra::RunnerMode {

// A stretch written as a drawing: a row for each lane, the left one first, and a letter for each 4 m, run from left to
// right. Floor, dangers, coins, places for guards and gifts, gutters and scenery follow from it; what each letter means
// stands in drawn_stretch.cpp. A space is no road: a lane that begins later. Of five rows the outer ones hold the ways
// out of a fork.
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
  struct Sign;  // what a letter means
  static const Sign* Find(char letter);  // null when it means nothing
  static const Sign& Meaning(char letter);

  void BecomePlainRoad();
  void Build();
  void LayLanes();
  void LayFloor(int lane);
  void PutPart(const Sign& sign, int lane, int cell);
  void PutJumpPad(const Sign& sign, int lane, int cell);
  void PutOverLanes(const Sign& sign, int lane, int cell);
  bool IsSameThing(const Sign& sign, int lane, int cell) const;  // as that sign stands for
  void PutPacingBlock(const Sign& sign, int lane, int cell);
  void PutColumn(const Sign& sign, int lane, int cell);
  void PutPuddle(const Sign& sign, int lane, int cell);
  void PutEmberPost(const Sign& sign, int lane, int cell);
  std::vector<CoinPlotterPoint> PathOver(int lane, int letters) const;  // empty when the lane has none of them
  GutterOOBStyleInfo Sides(int layout) const;

  bool IsDrawn() const;  // with rows that can be built
  bool LanesLeadOn() const;
  int Rows() const { return static_cast<int>(Cells_.size()); }
  int CellCount() const { return static_cast<int>(Cells_[0].size()); }
  float LaneX(int lane) const;  // metres
  float HeightAt(float z) const;
  Vec3 PlaceOn(int lane, float z) const { return {LaneX(lane), HeightAt(z), z}; }
  char LetterAt(int lane, int cell) const;  // a space outside of the drawing
  bool IsRoad(int lane, int cell) const { return LetterAt(lane, cell) != ' '; }
  bool LeadsAway(int side) const;  // a way out turns to the left (-1) or to the right (1)
  PartInitializationData Piece(const std::string& part, float x, int cell, int cells) const;  // of the ground

  TagCollectionAsset Tags_;
  TrackSegmentShape Shape_ = TrackSegmentShape::Straight;
  std::vector<std::string> Cells_;
  std::vector<PartInitializationData> MoreParts_;  // that have no letter: signs, the wall behind a bend
  RunnerMode::TrackLanes Lanes_;  // of bends and forks; all others lead straight on, as drawn
  bool BareSides_ = false;  // no gutters and no scenery: this place is dressed by others
  std::string TwinName_;  // of the mirrored one, when its own name with _m won't do; a symmetrical one has none
  Owned<DrawnStretch> twin_;
  const char* damagedField_ = nullptr;  // for which plain road lies here
};

}  // namespace Ostrel::Nembra::RunnerMode
