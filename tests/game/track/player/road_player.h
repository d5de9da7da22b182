#pragma once
#include "engine/input/input.h"
#include "engine/input/input_script.h"
#include "engine/loop/time.h"
#include "engine/math/random.h"
#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "game/guards/enemy_body.h"
#include "game/guards/enemy_director.h"
#include "game/guards/keystone/relic_pseudo_enemy_behaviour.h"
#include "game/guards/shots/enemy_projectile.h"
#include "game/runner/runner_pawn.h"
#include "track/blueprints/way_through.h"
#include "track/player/road_ahead.h"

namespace Ostrel::Nembra::RunnerMode {

// Plays like a person: looks at the road ahead, plans a few moves, and swipes. Takes the ways out of forks in turn.
//   BuiltRoad road;
//   RoadPlayer player(road.World.runner());
//   for (; road.World.runner().TotalDistanceRan() < 5000; road.Frame()) player.Think();
class RoadPlayer {
 public:
  // `mistakes`: share of the swipes that go in a random direction, 0 to 1. Each belongs to a place on the road, so that
  // two runs on one road differ only by what the player has.
  explicit RoadPlayer(const RunnerPawn& runner, float mistakes = 0, int seed = 1)
      : Seed(seed), runner_(runner), mistakes_(mistakes) {}

  // To be called before each frame.
  void Think() {
    if (Time::Now() >= fingerIsFree_ && !Turn()) Dodge();
    finger_.Play(*input, *touchscreen, Time::Real());
  }

  int Seed;  // of the mistakes; another one avoids the same mistake at a second try
  bool LikesCoins = false;  // changes lane for coins, gifts and keystones
  bool SeesGuards = true;  // else it runs into guards, and into what they throw
  float BetweenLooks = 0;  // seconds between two looks at the road; looking takes much of the time of a long test
  float Unsteady = 0;  // seconds by which swipes come too early or too late
  float Overlooks = 0;  // share of the obstacles to jump over or slide under that it does not see, 0 to 1

  const std::string& Thought() const { return thought_; }  // the road it saw last, and its plan; for messages

 private:
  enum Way { Left, Right, Up, Down };
  static constexpr float FingerSeconds = 0.05f;  // from the touch until the swipe is recognised
  static constexpr float Pause = 0.3f;  // seconds between two moves
  static constexpr char Keystone = 'p';  // among the letters of the road ahead

  void Swipe(Way way) {
    constexpr const char* Names[] = {"left", "right", "up", "down"};
    if (engine::Random chance = ChanceHere(); chance.Unit() < mistakes_) way = static_cast<Way>(chance.Below(4));
    finger_ = InputScript::Read(Format("0 swipe {0}", Names[way]));
    fingerIsFree_ = Time::Now() + 0.15;
  }

  engine::Random ChanceHere() const { return ChanceAt(runner_.Position()); }
  engine::Random ChanceAt(Vec3 point) const {
    const auto cell = [](float metres) { return std::llround(std::floor(metres / RoadAhead::Cell)); };
    const std::int64_t place = Seed * 7919LL + cell(point.x) * 104'729 + cell(point.z) * 1'299'709;
    return engine::Random(static_cast<int>(place % 1'000'003));
  }

  void Overlook(RoadAhead& road) const {
    const SceneObject& runner = runner_.Owner();
    const Vec3 middle = runner.Position() - runner.Right() * Dot(runner.Position(), runner.Right());
    for (std::size_t cell = 0; cell < road.Rows[0].size(); ++cell) {
      const float ahead = (static_cast<float>(cell) + 0.5f) * RoadAhead::Cell - road.Begin;
      if (ChanceAt(middle + runner.Forward() * ahead).Unit() >= Overlooks) continue;
      for (std::string& row : road.Rows) {
        if (row[cell] == 'h' || row[cell] == 't') row[cell] = '.';
      }
    }
  }

  // Swipes into bends and square forks before the corner. True while one lies ahead.
  bool Turn() {
    const ITrackLaneFollower& lane = *runner_.TrackLaneFollower();
    const Ref<TrackSegment> here = runner_.GetCurrentTrackSegment();
    if (std::exchange(here_, here) != here && here->NextSegments().size() > 1) ++forks_;
    const auto left = lane.GetDistanceToTurn(LaneChangeDirection::Left);
    const auto right = lane.GetDistanceToTurn(LaneChangeDirection::Right);
    if (!left && !right) return false;
    const float distance = left ? *left : *right;
    if (distance < 0) return false;
    if (corner_ == here || distance > 0.2f * runner_.Motor().ForwardSpeed()) return true;
    corner_ = here;
    Swipe(left && (!right || forks_ % 2 == 0) ? Left : Right);
    return true;
  }

  void Dodge() {
    const RunnerMotor& motor = runner_.Motor();
    const bool isIdle = motor.IsGrounded() && !motor.IsLaneChanging() && !runner_.IsSliding();
    if (isIdle && SecondsToNextMove() > 0.25f && Time::Now() >= nextLook_) {
      Plan();
      nextLook_ = Time::Now() + BetweenLooks;
    }
    if (SecondsToNextMove() > FingerSeconds + early_) return;
    if (Unsteady > 0) early_ = (2 * static_cast<float>(ChanceHere().Unit()) - 1) * Unsteady;
    switch (moves_[next_++]) {
      case Move::Left: return Swipe(isMirrored_ ? Right : Left);
      case Move::Right: return Swipe(isMirrored_ ? Left : Right);
      case Move::Jump: return Swipe(Up);
      default: return Swipe(Down);
    }
  }

  float SecondsToNextMove() {
    while (next_ < moves_.size() && moves_[next_] == Move::None) ++next_;
    if (next_ == moves_.size()) return std::numeric_limits<float>::infinity();
    const float passed = (runner_.Motor().TotalXZDistanceMoved() - start_) / speed_;
    return static_cast<float>(next_) * WayThrough::Step - passed;
  }

  // Enters guards as things to slide into and projectiles as things to jump over, at the place of the meeting.
  void SeeGuards(RoadAhead& road) const {
    const auto* const guards = Vantor::Enemies::EnemyDirector::Current();
    if (!guards) return;
    const auto put = [&](char letter, const SceneObject& object, float comesAt) {
      const Vec3 way = object.Position() - runner_.Position();
      const float ahead = Dot(way, runner_.Owner().Forward());
      road.Put(letter, ahead * speed_ / (speed_ + comesAt), Dot(way, runner_.Owner().Right()));
    };
    using enum Vantor::Enemies::EnemyBrain::MovementMode;
    for (const auto& guard : guards->ListAllEnemies()) {
      if (guard && guard->Brain().MoveMode() > Hiding && guard->Brain().MoveMode() != Defeated) {
        put('t', guard->Owner(), guard->Config().Name() == "rusher" ? 10 : 0);
      }
    }
    for (const auto& shot : guards->ListAllProjectiles()) put('h', shot->Owner(), 10);
  }

  void SeeKeystone(RoadAhead& road) const {
    const auto* const keystone = scenes->FindAny<Vantor::Enemies::RelicPseudoEnemyBehaviour>();
    if (!keystone || !keystone->Owner().Find<Collider>()->Enabled()) return;  // still flies
    const Vec3 way = keystone->Owner().Position() - runner_.Position();
    road.Put(Keystone, Dot(way, runner_.Owner().Forward()), Dot(way, runner_.Owner().Right()));
  }

  void Plan() {
    moves_.clear();
    next_ = 0;
    speed_ = std::max(runner_.ForwardSpeed(), 5.f);
    start_ = runner_.TotalDistanceRan();
    RoadAhead road(*here_, runner_.Position(), runner_.Owner().Forward(), 2.5f * speed_ + 8);
    if (!road.IsSeen()) return;
    if (Overlooks > 0) Overlook(road);
    if (SeesGuards) SeeGuards(road);
    if (LikesCoins) SeeKeystone(road);
    isMirrored_ = forks_ % 2 == 1;  // the search prefers the left, so every other fork is looked at in a mirror
    if (isMirrored_) {
      std::ranges::reverse(road.Rows);
      road.Lane = 2 - road.Lane;
    }
    thought_ = Format("{0}\n{1}\n{2}\nfrom {3} m in lane {4}{5}\n", road.Rows[0], road.Rows[1], road.Rows[2],
                      road.Begin, road.Lane, isMirrored_ ? ", mirrored" : "");
    for (const float care : {0.06f + Unsteady, 0.06f, 0.04f, 0.02f, 0.f}) {
      const WayThrough way(road.Rows, speed_, Pause, care, road.Begin);
      if (auto moves = way.From(road.Lane)) {
        moves_ = std::move(*moves);
        if (LikesCoins) TakeMoreCoins(way, road);
        for (const Move move : moves_) thought_ += ".<>^v_"[static_cast<int>(move)];
        return;
      }
    }
    thought_ += "no way";
  }

  void TakeMoreCoins(const WayThrough& way, const RoadAhead& road) {
    for (const Move wish : {Move::Left, Move::Right}) {
      auto other = way.From(road.Lane, wish);
      if (other && CoinsAlong(*other, road) > CoinsAlong(moves_, road)) moves_ = std::move(*other);
    }
  }
  int CoinsAlong(const std::vector<Move>& moves, const RoadAhead& road) const {
    int coins = 0, lane = road.Lane;
    std::size_t last = 0;  // number of a cell
    for (std::size_t step = 0; step < moves.size(); ++step) {
      lane += moves[step] == Move::Right ? 1 : moves[step] == Move::Left ? -1 : 0;
      const float ahead = road.Begin + static_cast<float>(step) * WayThrough::Step * speed_;
      const auto cell = static_cast<std::size_t>(ahead / RoadAhead::Cell);
      if (cell >= road.Rows[lane].size() || std::exchange(last, cell) == cell) continue;
      const char there = road.Rows[lane][cell];
      coins += there == Keystone ? 20 : there == 'o';
    }
    return coins;
  }

  const RunnerPawn& runner_;
  float mistakes_;
  Ref<TrackSegment> here_, corner_;  // corner_ is the one for which the swipe was made
  int forks_ = 0;
  InputScript finger_;
  double nextLook_ = 0;  // game time
  double fingerIsFree_ = 0;  // game time from which the finger can swipe again

  std::vector<Move> moves_;
  std::size_t next_ = 0;
  float early_ = 0;  // seconds by which the next move comes too early
  float start_ = 0, speed_ = 1;  // of the plan: start in metres run, speed in metres a second
  bool isMirrored_ = false;
  std::string thought_;
};

}  // namespace Ostrel::Nembra::RunnerMode
