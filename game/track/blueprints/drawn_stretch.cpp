#include "game/track/blueprints/drawn_stretch.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <set>

#include "engine/data/assets.h"
#include "engine/log/log.h"
#include "game/powers/power_ids.h"
#include "game/track/blueprints/pet_food_string.h"
#include "game/track/building/voxel_metrics.h"
#include "game/track/obstacles/beam_obstacle.h"
#include "game/track/themes/mirrored.h"

namespace Ostrel::Nembra::RunnerMode {

namespace {

using VoxelMetrics::LaneWidth;
constexpr float CellLength = VoxelMetrics::SurfaceVoxelSizeInMeters.z;

enum Content {
  Nothing = 0,
  NoRoad = 1 << 0,
  Hole = 1 << 1,
  Coins = 1 << 2,
  CoinsOverIt = 1 << 3,  // coins at the height of a jump over the obstacle
  CoinsInFlight = 1 << 4,  // coins on the flight path from a jump pad
  Berries = 1 << 5,
  Stairs = 1 << 6,  // two cells long, over all lanes
  AsksForJump = 1 << 7,  // the runner jumps over the obstacle
  AsksForSlide = 1 << 8  // the runner slides below the obstacle
};

// Height in metres of the feet of a runner whom a jump pad threw 5 m up at a pace of 11 m/s. Runners at other paces fly
// near enough to take the same coins up to two cells behind the pad.
float FlightHeight(float metresFromPad) {
  constexpr float Height = 5, Seconds = 1, Speed = 11;
  const float t = metresFromPad / (Speed * Seconds);
  return 4 * Height * t * (1 - t);
}
constexpr float PadInCell = 2;  // metres from the near edge of its cell
// Metres; height of the feet over an obstacle, whether the jump began early or late.
constexpr float HeightOfAJump = 1.5f;

Ref<PartTemplate> PartNamed(std::string_view name) {
  const std::string address = "track/parts/" + std::string(name);
  const Ref<PartTemplate> part = assets->Find<PartTemplate>(address);
  if (!part) LogError("Drawn stretches need " + address);
  return part;
}

// Parts named _left and _right are each other's mirror images; all others are symmetrical.
Ref<PartTemplate> Mirrored(const Ref<PartTemplate>& part) {
  std::string address = part ? assets->AddressOf(*part) : "";
  if (address.ends_with("_left")) return assets->Find<PartTemplate>(address.replace(address.size() - 4, 4, "right"));
  if (address.ends_with("_right")) return assets->Find<PartTemplate>(address.replace(address.size() - 5, 5, "left"));
  return part;
}

}  // namespace

struct DrawnStretch::Sign {
  char Letter;
  int Has = Nothing;
  std::string_view Part = {};  // asset in track/parts; may be empty
  std::optional<int> Gift = {};  // power id, or a value such as PickupPlacementPoint::SometimesSpawnRandomPower
  void (DrawnStretch::*Put)(const Sign& sign, int lane, int cell) = &DrawnStretch::PutPart;
  int Rise = 0;  // metres from the beginning of the cell to its end
  float PartFrom = 0.5f;  // cells from the near edge of this one to the beginning of the part
  std::optional<std::string_view> Guard = {};  // stands here in every run; empty: any kind may come, and not always
};

// Unknown letters count as plain floor; the content check reports them.
const DrawnStretch::Sign& DrawnStretch::Meaning(char letter) {
  static constexpr Sign Signs[] = {{'.', Nothing},
                                   {' ', NoRoad},
                                   {'o', Coins},
                                   {'y', Berries},
                                   {.Letter = 'e', .Guard = ""},
                                   {.Letter = 'E', .Guard = "guards/stander"},
                                   {'p', Nothing, {}, PickupPlacementPoint::SometimesSpawnRandomPower},
                                   {'P', Nothing, {}, PickupPlacementPoint::ForceSpawnRandomPower},
                                   {'C', Nothing, {}, PowerIds::CoinChest},
                                   {'B', Nothing, {}, PowerIds::Bridges},
                                   {'h', AsksForJump, "hurdle"},
                                   {'H', AsksForJump | CoinsOverIt, "hurdle"},
                                   {'t', AsksForSlide, "teeth"},
                                   {'T', AsksForSlide | Coins, "teeth"},
                                   {'w', AsksForJump, "long_beam", {}, &DrawnStretch::PutOverLanes},
                                   {'W', AsksForJump | CoinsOverIt, "long_beam", {}, &DrawnStretch::PutOverLanes},
                                   {'v', AsksForSlide, "long_curtain", {}, &DrawnStretch::PutOverLanes},
                                   {'V', AsksForSlide | Coins, "long_curtain", {}, &DrawnStretch::PutOverLanes},
                                   {'X', Nothing, "block"},
                                   {'L', Nothing, "ledge"},
                                   {'I', Nothing, "column", {}, &DrawnStretch::PutColumn},
                                   {'g', Nothing, "young_gharrow"},
                                   {'m', Nothing, "pacing_block", {}, &DrawnStretch::PutPacingBlock},
                                   {'b', Nothing, "ember_post", {}, &DrawnStretch::PutEmberPost},
                                   {'f', Nothing, "flames", {}, &DrawnStretch::PutFlames},
                                   {'r', Nothing, "roller"},
                                   {'_', Hole},
                                   {'^', Hole | CoinsOverIt},
                                   {.Letter = '=', .Has = Hole, .Part = "sleeping_bridge", .PartFrom = 0},
                                   {.Letter = '~', .Part = "puddle_1", .Put = &DrawnStretch::PutPuddle, .PartFrom = 0},
                                   {'J', Nothing, {}, {}, &DrawnStretch::PutJumpPad},
                                   {'u', CoinsInFlight},
                                   {.Letter = '<', .Has = Stairs, .Rise = 1},
                                   {.Letter = '>', .Has = Stairs, .Rise = -1}};
  const Sign* const found = std::ranges::find(Signs, letter, &Sign::Letter);
  return found == std::end(Signs) ? Signs[0] : *found;
}

void DrawnStretch::Describe(TypeBuilder<DrawnStretch>& type) {
  type.Field("Tags", &DrawnStretch::Tags_)
      .Field("Shape", &DrawnStretch::Shape_)
      .Field("Cells", &DrawnStretch::Cells_)
      .Field("Parts", &DrawnStretch::MoreParts_)
      .Field("Guards", &DrawnStretch::Guards_)
      .Field("TrackLanes", &DrawnStretch::Lanes_)
      .Field("BareSides", &DrawnStretch::BareSides_)
      .Field("TwinName", &DrawnStretch::TwinName_);
}

void DrawnStretch::CheckContent(const Reader& reader) const {
  if (damagedField_) {
    return reader.Inside(damagedField_)
        .Complain("plain road lies in its place: three rows of one length are needed, or five, and lanes that lead on");
  }
  const Reader cells = reader.Inside("Cells");
  for (const std::string& row : Cells_) {
    for (const char letter : row) {
      if (Meaning(letter).Letter != letter) cells.Complain(std::string("no such sign: ") + letter);
    }
    for (std::size_t cell = row.find('u'); cell != row.npos; cell = row.find('u', cell + 1)) {
      if (row.substr(0, cell).find('J', std::max<std::size_t>(cell, 2) - 2) != row.npos) continue;
      cells.Complain("coins in flight lie one or two cells behind a jump pad: further on only some fly that high");
    }
    const std::string ends = row.substr(0, 2) + row.back();
    const auto isFree = [](char letter) { return Meaning(letter).Part.empty() && !(Meaning(letter).Has & Hole); };
    if (!std::ranges::all_of(ends, isFree)) {
      cells.Complain("two cells at the beginning and one at the end must be free: any stretch may follow any");
    }
  }
  float height = 0;
  for (int cell = 0; cell < CellCount(); ++cell) {
    for (int lane = 0; lane < Rows(); ++lane) {
      const Sign& sign = Meaning(LetterAt(lane, cell));
      if (sign.Rise != RiseOf(cell)) cells.Complain("stairs reach over all lanes");
      if (sign.Put == &DrawnStretch::PutOverLanes && !HasSamePart(sign, lane - 1, cell) &&
          !HasSamePart(sign, lane + 1, cell)) {
        cells.Complain("beams and curtains reach over two lanes or three");
      }
    }
    height = HeightAt(static_cast<float>(cell + 1) * CellLength);
    if (height < 0) cells.Complain("stairs lead up first: the land beside the road is as high as its beginning");
  }
  if (height != 0) cells.Complain("a stretch ends as high as it begins");
  TrackBlueprintTemplate::CheckContent(reader);
}

// ---- building ----

void DrawnStretch::OnLoad() {
  SetName(std::string(NamePrefix) + WithoutPrefix(Name()));
  damagedField_ = !IsDrawn() ? "Cells" : !LanesLeadOn() ? "TrackLanes" : nullptr;
  if (damagedField_) BecomePlainRoad();
  Build();
  const std::vector<std::string> mirrored(Cells_.rbegin(), Cells_.rend());
  if (mirrored == Cells_) return;
  twin_ = Make<DrawnStretch>(TwinName_.empty() ? Name() + "_m" : std::string(NamePrefix) + TwinName_);
  twin_->Tags_ = Tags_;
  twin_->Shape_ = Shape_;
  twin_->Cells_ = mirrored;
  twin_->BareSides_ = BareSides_;
  twin_->Lanes_ = Lanes_.Mirrored();
  twin_->MoreParts_ = MoreParts_;
  for (PartInitializationData& part : twin_->MoreParts_) {
    part.Part = Mirrored(part.Part);
    part.Position = RunnerMode::Mirrored(part.Position);
    part.Rotation = RunnerMode::Mirrored(part.Rotation);
  }
  twin_->Guards_ = Guards_;
  for (auto& guard : twin_->Guards_) guard.Position = RunnerMode::Mirrored(guard.Position);
  std::ranges::reverse(twin_->MoreParts_);  // signs over a fork stand from left to right, as its ways are counted
  twin_->Build();
}

bool DrawnStretch::IsDrawn() const {
  return (Rows() == 3 || Rows() == 5) && !Cells_[0].empty() &&
         std::ranges::all_of(Cells_, [&](const std::string& row) { return row.size() == Cells_[0].size(); });
}

bool DrawnStretch::LanesLeadOn() const {
  return std::ranges::all_of(Lanes_.SurfaceSplines(), [](const DrawnLane& lane) {
    const auto stays = [](const auto& a, const auto& b) { return Approximately(a.Position, b.Position); };
    return lane.SplinePoints().size() > 1 &&
           std::ranges::adjacent_find(lane.SplinePoints(), stays) == lane.SplinePoints().end();
  });
}

// A damaged file must not end the run, so its stretch becomes plain road.
void DrawnStretch::BecomePlainRoad() {
  Cells_.assign(3, "......");
  Shape_ = TrackSegmentShape::Straight;
  Lanes_ = {};
  MoreParts_.clear();
  Guards_.clear();
}

void DrawnStretch::Build() {
  Experience_ = SegmentExperience(static_cast<float>(CellCount()) * CellLength, Shape_, Tags_.Tags());
  StartingLaneCount_ = EndingLaneCount_ = 0;
  for (int lane = 0; lane < Rows(); ++lane) {
    StartingLaneCount_ += IsRoad(lane, 0);
    EndingLaneCount_ += IsRoad(lane, CellCount() - 1) || Shape_ == TrackSegmentShape::PerpendicularTurn;
  }
  if (Experience_.IsJunction()) LeftLaneCount_ = RightLaneCount_ = EndingLaneCount_ = 1;

  LayLanes();
  Parts_ = MoreParts_;
  Pickups_.clear();
  CoinStrings_.clear();
  JumpPads_.clear();
  ExtensionData_.clear();
  auto guards = std::make_unique<Vantor::Enemies::SegmentEnemySpawnerData>();
  auto berries = std::make_unique<PetFoodStrings>();
  for (int lane = 0; lane < Rows(); ++lane) {
    LayFloor(lane);
    CoinStrings_.emplace_back(PathOver(lane, Coins | CoinsOverIt | CoinsInFlight));
    if (auto line = PathOver(lane, Berries); !line.empty()) berries->Lines.emplace_back(std::move(line));
    for (int cell = 0; cell < CellCount(); ++cell) {
      const Sign& sign = Meaning(LetterAt(lane, cell));
      (this->*sign.Put)(sign, lane, cell);
      const Vec3 middle = PlaceOn(lane, (static_cast<float>(cell) + 0.5f) * CellLength);
      if (sign.Gift) Pickups_.push_back(std::make_unique<PickupPlacementPoint>(middle, *sign.Gift));
      if (sign.Guard) guards->AddPoint(middle, AssetLink<DataAsset>(std::string(*sign.Guard)));
    }
  }
  for (const auto& guard : Guards_) guards->AddPoint(guard.Position, guard.Guard);
  ExtensionData_.push_back(std::move(guards));
  ExtensionData_.push_back(std::move(berries));
  GutterOOBStyles_ =
      BareSides_ ? std::vector{GutterOOBStyleInfo{.IsDefault = true}} : std::vector{Sides(0), Sides(1), Sides(2)};
  LeaveOutMissingPieces();
}

// Metres above the beginning of the stretch; only stairs raise or lower the road.
float DrawnStretch::HeightAt(float z) const {
  float height = 0;
  for (int cell = 0; cell < CellCount(); ++cell) {
    const float share = std::clamp(z / CellLength - static_cast<float>(cell), 0.f, 1.f);
    height += share * static_cast<float>(RiseOf(cell));
  }
  return height;
}

int DrawnStretch::RiseOf(int cell) const { return Meaning(LetterAt(Rows() / 2, cell)).Rise; }

float DrawnStretch::LaneX(int lane) const { return static_cast<float>(lane - Rows() / 2) * LaneWidth; }

char DrawnStretch::LetterAt(int lane, int cell) const {
  const bool isInside = lane >= 0 && lane < Rows() && cell >= 0 && cell < std::ssize(Cells_[lane]);
  return isInside ? Cells_[lane][cell] : ' ';
}

// A lane gets a point wherever a lane beside it begins or ends, because runners change lanes between points.
void DrawnStretch::LayLanes() {
  if (!Lanes_.SurfaceSplines().empty()) {
    TrackLanes_ = Lanes_;
    return;
  }
  std::set<int> ends;
  for (int lane = 0; lane < Rows(); ++lane) {
    for (int cell = 0; cell <= CellCount(); ++cell) {
      if (IsRoad(lane, cell - 1) != IsRoad(lane, cell) || RiseOf(cell - 1) != RiseOf(cell)) ends.insert(cell);
    }
  }
  std::vector<DrawnLane> lanes;
  for (int lane = 0; lane < Rows(); ++lane) {
    std::vector<DrawnLanePoint> points;
    for (const int cell : ends) {
      if (!IsRoad(lane, cell - 1) && !IsRoad(lane, cell)) continue;
      points.push_back({.Position = PlaceOn(lane, static_cast<float>(cell) * CellLength)});
    }
    if (points.size() > 1) lanes.emplace_back(PathInterpolation::Linear, std::move(points));
  }
  TrackLanes_ = RunnerMode::TrackLanes(std::move(lanes));
  TrackLanes_.CalculateEndingNodePositionAndForward(TrackLanes_.EndingNodePosition, TrackLanes_.EndingNodeForward);
}

// ---- ground ----

PartInitializationData DrawnStretch::Piece(const std::string& part, float x, int cell, int cells) const {
  const int toEnd = CellCount() - cell - cells;
  return {.Part = PartNamed(part),
          .Position = {x, HeightAt(static_cast<float>(cell) * CellLength), static_cast<float>(cell) * CellLength},
          .IsOnLastRow = toEnd == 0,
          .IsOnPenultimateRow = toEnd == 1};
}

// Slabs are one to three cells long, in another order for each lane, so that joints rarely lie side by side.
void DrawnStretch::LayFloor(int lane) {
  constexpr int Lengths[3][3] = {{3, 3, 2}, {2, 3, 3}, {1, 2, 3}};
  int slab = 0;
  for (int cell = 0; cell < CellCount();) {
    const auto isFloor = [&](int at) { return !(Meaning(LetterAt(lane, at)).Has & (NoRoad | Hole | Stairs)); };
    int cells = 1;
    if (const int rise = RiseOf(cell)) {
      cells = 2;
      Parts_.push_back(Piece(rise > 0 ? "slope_up_2" : "slope_down_2", LaneX(lane), cell, cells));
    } else if (isFloor(cell)) {
      const int wanted = Lengths[lane % 3][slab++ % 3];
      while (cells < wanted && isFloor(cell + cells)) ++cells;
      Parts_.push_back(Piece("surface_" + std::to_string(cells), LaneX(lane), cell, cells));
    } else if (IsRoad(lane, cell)) {
      Parts_.push_back(Piece("hole", LaneX(lane), cell, 1));
    }
    cell += cells;
  }
}

// ---- obstacles, coins and gifts ----

void DrawnStretch::PutPart(const Sign& sign, int lane, int cell) {
  if (sign.Part.empty()) return;
  Parts_.push_back({.Part = PartNamed(sign.Part),
                    .Position = PlaceOn(lane, (static_cast<float>(cell) + sign.PartFrom) * CellLength)});
}

void DrawnStretch::PutJumpPad(const Sign&, int lane, int cell) {
  const Vec3 place = PlaceOn(lane, static_cast<float>(cell) * CellLength + PadInCell);
  JumpPads_.emplace_back(place, assets->Find<JumpPadSettings>("track/jump_pads/high"));
}

// Places one wide obstacle over all neighbouring lanes that have it, with or without coins above.
void DrawnStretch::PutOverLanes(const Sign& sign, int lane, int cell) {
  if (HasSamePart(sign, lane - 1, cell)) return;
  int last = lane;
  while (HasSamePart(sign, last + 1, cell)) ++last;
  const float x = (LaneX(lane) + LaneX(last)) / 2, z = (static_cast<float>(cell) + 0.5f) * CellLength;
  Parts_.push_back({.Part = PartNamed(Format("{0}_{1}", sign.Part, last - lane + 1)), .Position = {x, HeightAt(z), z}});
}

bool DrawnStretch::HasSamePart(const Sign& sign, int lane, int cell) const {
  return Meaning(LetterAt(lane, cell)).Part == sign.Part;
}

// Neighbouring cells with this letter share one moving block.
void DrawnStretch::PutPacingBlock(const Sign& sign, int lane, int cell) {
  if (LetterAt(lane - 1, cell) != sign.Letter) PutPart(sign, lane, cell);
}

// Flames burn from the left edge of their lane to the right one.
void DrawnStretch::PutFlames(const Sign& sign, int lane, int cell) {
  constexpr float HalfTheirHeight = 0.25f;  // metres
  PutPart(sign, lane, cell);
  auto data = std::make_shared<WallBeamObstaclePartInitializationData>();
  data->BeamSettings.Direction = BeamDirection::Right;
  Parts_.back().Position += Vec3(-LaneWidth / 2, HalfTheirHeight, 0);
  Parts_.back().PartSpecificInitData = std::move(data);
}

void DrawnStretch::PutColumn(const Sign& sign, int lane, int cell) {
  PutPart(sign, lane, cell);
  Parts_.back().PartSpecificInitData = std::make_shared<ColumnPartSpecificInitializationData>();
}

// Two such cells in a row make one long puddle.
void DrawnStretch::PutPuddle(const Sign& sign, int lane, int cell) {
  int before = 0;
  while (LetterAt(lane, cell - before - 1) == sign.Letter) ++before;
  if (before % 2 == 1) return;
  PutPart(sign, lane, cell);
  if (LetterAt(lane, cell + 1) == sign.Letter) Parts_.back().Part = PartNamed("puddle_2");
}

// The post's beams reach into the lanes beside it. Where such a lane holds an obstacle, the beam asks for the same move
// as the obstacle; over a free lane it passes above the runner's head. The two sides take turns.
void DrawnStretch::PutEmberPost(const Sign& sign, int lane, int cell) {
  constexpr float HalfACycle = 1.5f;  // seconds
  auto beams = std::make_shared<BeamObstaclePartInitializationData>();
  BeamSettings* const levels[] = {&beams->BottomBeamSettings, &beams->MiddleBeamSettings, &beams->TopBeamSettings};
  for (BeamSettings* level : levels) level->Enabled = false;
  float delay = 0;
  for (const BeamDirection side : {BeamDirection::Left, BeamDirection::Right}) {
    const int beside = lane + (side == BeamDirection::Left ? -1 : 1);
    if (!IsRoad(beside, cell)) continue;
    const int has = Meaning(LetterAt(beside, cell)).Has;
    const int level = has & AsksForJump ? 0 : has & AsksForSlide ? 1 : 2;
    *levels[level] = {.Direction = side, .StartingDelay = std::exchange(delay, HalfACycle)};
  }
  PutPart(sign, lane, cell);
  Parts_.back().PartSpecificInitData = beams;
}

// The path of the coins or berries of a lane: two points a cell, not alive where the cell has none of the contents.
std::vector<CoinPlotterPoint> DrawnStretch::PathOver(int lane, int contents) const {
  constexpr float CoinsLieBack = 1;  // metres on average: a coin lies up to 2 m before its point
  std::vector<CoinPlotterPoint> path;
  float pad = 0;  // metres from the beginning of the stretch to the last jump pad
  for (int cell = 0; cell < CellCount(); ++cell) {
    if (LetterAt(lane, cell) == 'J') pad = static_cast<float>(cell) * CellLength + PadInCell;
    const int has = Meaning(LetterAt(lane, cell)).Has;
    for (const float part : {0.25f, 0.75f}) {
      const float z = (static_cast<float>(cell) + part) * CellLength;
      const float height = has & CoinsOverIt ? HeightOfAJump : has & CoinsInFlight ? FlightHeight(z - pad) : 0;
      path.push_back({.Position = {LaneX(lane), height, z + CoinsLieBack},
                      .IsAlive = (has & contents) != 0,
                      .IsGrounded = height == 0});
    }
  }
  // Coins also fill the way from a dead point to the next live one, so a dead point takes the height of its successor.
  for (std::size_t i = path.size() - 1; i-- > 0;) {
    if (!path[i].IsAlive) path[i].Position.y = path[i + 1].Position.y;
  }
  for (CoinPlotterPoint& point : path) point.Position.y += HeightAt(point.Position.z - CoinsLieBack);
  if (std::ranges::none_of(path, &CoinPlotterPoint::IsAlive)) path.clear();
  return path;
}

// ---- sides ----

bool DrawnStretch::LeadsAway(int side) const {
  return std::ranges::any_of(TrackLanes_.SurfaceSplines(), [=](const DrawnLane& lane) {
    return !lane.IsEmpty() && lane.SplinePoints().back().Forward().x * static_cast<float>(side) > 0.5f;
  });
}

// Gutters with a column now and then, and scenery that is tall on one side where it is low on the other. Each copy of
// the stretch gets one of several layouts.
GutterOOBStyleInfo DrawnStretch::Sides(int layout) const {
  constexpr float FromLane = 2.25f, SceneryFromMiddle = 18, SceneryWidth = 24;  // metres, from middle to middle
  constexpr int SceneryCells = 3;
  constexpr const char* Tall[] = {"beside_garden", "beside_ruin"};
  const bool turns = LeadsAway(-1) || LeadsAway(1);  // in turns the camera swings out over the edges
  GutterOOBStyleInfo sides{.IsDefault = true};
  for (const int side : {-1, 1}) {
    const std::string suffix = side < 0 ? "_left" : "_right";
    const int ahead = (side + 1) / 2;  // the right side is one step ahead of the left one, so that they differ
    const bool leadsAway = LeadsAway(side);
    for (int cell = 0; cell < CellCount(); ++cell) {
      int lane = side < 0 ? 0 : Rows() - 1;  // the outermost lane at this cell
      while (lane >= 0 && lane < Rows() && !IsRoad(lane, cell)) lane -= side;
      const bool isWayOut = std::abs(LaneX(lane)) > LaneWidth ||
                            (leadsAway && Shape_ == TrackSegmentShape::PerpendicularTurn && cell >= CellCount() - 3);
      if (isWayOut || RiseOf(cell) != 0) continue;  // stairs have no gutters
      const int rhythm = (cell + layout * 2 + ahead) % 5;  // a column every 8 or 12 m
      // A column would hide the runner, who is already past this cell when the camera reaches it.
      const bool isNarrow = std::abs(LaneX(lane)) < LaneWidth;
      // A bend may come before the stretch, behind which the camera still swings out.
      const bool isAfterBend = cell < 2;
      const bool hasColumn = !turns && !isNarrow && !isAfterBend && (rhythm == 0 || rhythm == 3);
      const char* const gutter = hasColumn ? "gutter_column" : "gutter";
      sides.Parts.push_back(Piece(gutter + suffix, LaneX(lane) + static_cast<float>(side) * FromLane, cell, 1));
    }
    if (leadsAway) continue;  // the scenery of the next stretch stands there
    const int count = CellCount() / SceneryCells;
    const float step = Experience_.Length() / static_cast<float>(count);
    const float x = static_cast<float>(side) * SceneryFromMiddle - SceneryWidth / 2;  // its left edge
    for (int i = 0; i < count; ++i) {
      const bool isTall = !turns && (i + layout + ahead) % 2 == 0;
      // The scenery of both ways out of a fork would overlap.
      const bool isBehindAFork = StartingLaneCount_ == 1 && i == 0;
      const char* const kind = isTall && !isBehindAFork ? Tall[(i / 2 + layout) % 2] : "beside_low";
      sides.Parts.push_back({.Part = PartNamed(kind + suffix), .Position = {x, 0, static_cast<float>(i) * step}});
    }
  }
  return sides;
}

}  // namespace Ostrel::Nembra::RunnerMode
