#include "way_through.h"

#include <gtest/gtest.h>

#include <functional>

#include "engine/data/assets.h"
#include "engine/physics/queries.h"
#include "game/layer_masks.h"
#include "game/track/blueprints/drawn_stretch.h"
#include "game/track/obstacles/activate_on_pawn_proximity.h"
#include "game/track/runner/acceleration_settings.h"
#include "track/parts/built_stretch.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

struct Difficulty {
  const char* Tag;
  float Slowest, Fastest;  // metres a second; powers can make runners faster
  float Pause;  // seconds that the player needs between two moves

  float FastestWithoutPower() const { return Fastest - 4; }
};
void PrintTo(const Difficulty& difficulty, std::ostream* out) { *out << difficulty.Tag; }

class WaysThrough : public testing::TestWithParam<Difficulty> {
 protected:
  // Stretches of the tested difficulty.
  static std::vector<const DrawnStretch*> Stretches() {
    std::vector<const DrawnStretch*> stretches;
    const Ref<Tag> tag = assets->Find<Tag>(std::string("tags/") + GetParam().Tag);
    for (const std::string& address : assets->Addresses()) {
      if (!address.starts_with("track/stretches/")) continue;
      const auto* stretch = assets->Find<DrawnStretch>(address);
      if (stretch && stretch->Experience().TagsContains(tag)) stretches.push_back(stretch);
    }
    return stretches;
  }
  static void ExpectWays(const std::vector<std::string>& rows, const std::string& name) {
    for (const float speed : {GetParam().Slowest, GetParam().Fastest}) {
      WayThrough way(rows, speed, GetParam().Pause);
      for (int lane = 0; lane < 3; ++lane) {
        EXPECT_TRUE(way.From(lane)) << name << " at " << speed << " m/s from lane " << lane;
      }
    }
  }
};

TEST_P(WaysThrough, LeadThroughEachStretchAndThroughAnyTwo) {
  TestGame game;
  const std::vector<const DrawnStretch*> stretches = Stretches();
  EXPECT_GT(stretches.size(), 5u);
  for (const DrawnStretch* first : stretches) {
    ExpectWays(first->Cells(), first->Name());
    for (const DrawnStretch* second : stretches) {
      std::vector<std::string> both = first->Cells(), withTwin = both;
      for (int lane = 0; lane < 3; ++lane) {
        both[lane] += second->Cells()[lane];
        withTwin[lane] += second->Cells()[2 - lane];
      }
      ExpectWays(both, first->Name() + " and " + second->Name());
      ExpectWays(withTwin, first->Name() + " and mirrored " + second->Name());
    }
  }
}

// A runner who jumps as late as possible has to land early enough before the next guard to react.
TEST_P(WaysThrough, LandWhereNoGuardStands) {
  TestGame game;
  constexpr float JumpSeconds = 0.74f, Cell = 4;
  const float jump = JumpSeconds * (GetParam().Slowest + GetParam().Fastest) / 2;
  const std::string jumped = std::string(WayThrough::Low) + "_^=";
  for (const DrawnStretch* stretch : Stretches()) {
    for (const std::string& lane : stretch->Cells()) {
      for (std::size_t guard = lane.find_first_of("eE"); guard != lane.npos;
           guard = lane.find_first_of("eE", guard + 1)) {
        const std::size_t last = lane.find_last_of(jumped, guard);
        if (last == lane.npos) continue;
        const std::size_t before = lane.find_last_not_of("_^=", last);  // wide holes are jumped from their near edge
        const std::size_t first = std::min(before + 1, last);
        EXPECT_GT(static_cast<float>(guard - first) * Cell, jump) << stretch->Name() << ": " << lane << " at " << guard;
      }
    }
  }
}

// Players do not swipe at the ideal moment.
TEST_P(WaysThrough, ForgiveAnUnsteadyHand) {
  TestGame game;
  constexpr float Pause = 0.4f, TooEarlyOrLate = 0.1f;  // seconds
  for (const DrawnStretch* stretch : Stretches()) {
    for (const float speed : {GetParam().Slowest, GetParam().FastestWithoutPower()}) {
      const WayThrough way(stretch->Cells(), speed, Pause, TooEarlyOrLate);
      for (int lane = 0; lane < 3; ++lane) EXPECT_TRUE(way.From(lane)) << stretch->Name() << " at " << speed << " m/s";
    }
  }
}

// A second and a half before the meeting, the runner must see the guard's head over the things in that lane.
TEST_P(WaysThrough, HideNoGuard) {
  TestGame game;
  constexpr float Cell = 4, Head = 1.7f, Block = 3.1f, Teeth = 3.6f;  // metres
  constexpr float Camera = 4.5f, CameraBehindRunner = 7.3f;
  const float away = 1.5f * GetParam().FastestWithoutPower() + CameraBehindRunner;
  const auto hiddenBehind = [&](float height) { return (height - Head) / (Camera - Head) * away; };
  for (const DrawnStretch* stretch : Stretches()) {
    for (const std::string& lane : stretch->Cells()) {
      const auto expectSeen = [&](std::size_t guard, std::string_view what, float height) {
        const std::size_t last = lane.find_last_of(what, guard);
        if (last == lane.npos) return;
        EXPECT_GE(static_cast<float>(guard - last) * Cell, hiddenBehind(height)) << stretch->Name() << ": " << lane;
      };
      for (std::size_t guard = lane.find_first_of("eE"); guard != lane.npos;
           guard = lane.find_first_of("eE", guard + 1)) {
        expectSeen(guard, "XLm", Block);
        expectSeen(guard, WayThrough::Hanging, Teeth);
        if (lane[guard] == 'E') continue;  // a guard marked E belongs to a lesson
        const std::string before = lane.substr(std::max<std::size_t>(guard, 2) - 2, 2);
        EXPECT_EQ(before.find_first_of(WayThrough::WithCoins), before.npos)
            << "behind coins in " << stretch->Name() << ": " << lane;
      }
    }
  }
}

// Who follows the coins or berries of a lane up to its block must have time to leave it, or be led into the next lane.
TEST_P(WaysThrough, LeadNobodyIntoABlock) {
  TestGame game;
  const std::string follow = std::string(WayThrough::WithCoins) + "y";
  for (const DrawnStretch* stretch : Stretches()) {
    const std::vector<std::string>& lanes = stretch->Cells();
    for (std::size_t lane = 0; lane < lanes.size(); ++lane) {
      const auto leadsOn = [&](std::size_t beside, std::size_t cell) {
        return beside < lanes.size() && follow.find(lanes[beside][cell]) != follow.npos;
      };
      for (std::size_t block = lanes[lane].find_first_of("XLIgmb"); block != std::string::npos;
           block = lanes[lane].find_first_of("XLIgmb", block + 1)) {
        const std::size_t last = lanes[lane].find_last_of(follow, block);
        if (last == std::string::npos || block - last > 2) continue;
        EXPECT_TRUE(leadsOn(lane - 1, last + 1) || leadsOn(lane + 1, last + 1))
            << stretch->Name() << ": " << lanes[lane] << " at " << block;
      }
    }
  }
}

// Pets wait for berries, and a run is made of few stretches.
TEST_P(WaysThrough, FeedPets) {
  if (std::string_view(GetParam().Tag) == "lesson") return;  // newcomers have no pet
  TestGame game;
  for (const DrawnStretch* stretch : Stretches()) {
    const auto hasBerries = [](const std::string& lane) { return lane.find('y') != lane.npos; };
    EXPECT_TRUE(std::ranges::any_of(stretch->Cells(), hasBerries)) << stretch->Name();
  }
}

// Gifts behind a thing need a second's distance from it, since they are seen only once the thing is passed. So do
// hurdles behind a gift.
TEST_P(WaysThrough, HideNoGiftAndNoHurdleUntilItIsTooLate) {
  TestGame game;
  constexpr std::size_t Cells = 4, CellsToHurdle = 3;
  const std::string hiding = std::string(WayThrough::Hanging) + "XLmg";
  for (const DrawnStretch* stretch : Stretches()) {
    for (const std::string& lane : stretch->Cells()) {
      for (std::size_t gift = lane.find_first_of("pPCB"); gift != lane.npos;
           gift = lane.find_first_of("pPCB", gift + 1)) {
        const std::size_t hides = lane.find_last_of(hiding, gift);
        EXPECT_TRUE(hides == lane.npos || gift - hides >= Cells) << stretch->Name() << ": " << lane << " at " << gift;
        const std::size_t hurdle = lane.find_first_of(WayThrough::Low, gift);
        EXPECT_GE(hurdle, gift + CellsToHurdle) << stretch->Name() << ": " << lane << " at " << gift;
        EXPECT_LT(gift, lane.size() - 1) << stretch->Name() << ": the next stretch may begin with a hurdle";
      }
    }
  }
}

// The real runner on the built stretch with its dangers. Moving dangers stand still.
class BuiltWay {
  BuiltStretch stretch_;  // declared first, since its game has to load all content

 public:
  const DrawnStretch& Drawn;

  explicit BuiltWay(const std::string& address) : Drawn(*assets->Find<DrawnStretch>(address)) {
    stretch_.Put(Drawn);
    stretch_.Build();
  }

  // What hurt the runner, and where; empty if nothing did.
  std::string Run(int lane, float speed, const std::vector<Move>& moves) {
    RunnerWorld& world = stretch_.World;
    Start(lane, speed);
    const int hearts = world.runner().PawnHealth().HitPointsRemaining();
    std::size_t next = 0;
    float slidesUntil = 0;  // metres run
    for (float along = 0; along < Drawn.Experience().Length() - 1; along = world.runner().Position().z) {
      for (; next < moves.size() && static_cast<float>(next) * WayThrough::Step * speed <= along; ++next) {
        if (moves[next] == Move::Jump && !world.motor().IsGrounded()) break;  // waits for the landing
        if (const auto action = ActionFor(moves[next])) world.Do(*action);
        if (moves[next] == Move::Slide) slidesUntil = along + world.runner().Settings().MinSlideTime() * speed;
      }
      world.Frames(1);
      const Vec3 feet = world.runner().Position();
      const std::string where = Format(" in lane {0} after {1} m, {2} m up", feet.x / 3, feet.z, feet.y);
      if (feet.y < -0.1f) return "fell" + where;
      if (world.runner().PawnHealth().HitPointsRemaining() < hearts) return "was hurt" + where;
      const float height = feet.z < slidesUntil ? 0.9f : 1.8f, radius = 0.35f;
      Ref<Collider> touched[8];
      const auto dangers =
          OverlapCapsule(feet + Up * (height - radius), feet + Up * radius, radius, touched, LayerMasks::Obstacles);
      if (!dangers.empty()) return "ran into " + dangers[0]->Owner().Name() + where;
      if (IsOnPad(feet) && world.motor().IsGrounded()) world.runner().ForceJump(5);
    }
    return "";
  }

  // Whether a runner who jumps at that place gets behind the hole.
  bool JumpsOver(int lane, float speed, float from, float end) {
    RunnerWorld& world = stretch_.World;
    Start(lane, speed, from - 1.5f);
    world.runner().ActivePowers()->Reset();
    world.runner().PawnHealth().FullHeal();
    while (world.runner().Position().z < from) world.Frames(1);
    world.Do(StandardRunnerAction::Jump);
    return Lands(end);
  }

 private:
  bool Lands(float end) {  // false if the runner dies before
    RunnerWorld& world = stretch_.World;
    const auto isDead = [&] { return world.runner().PawnHealth().IsDead(); };
    while (!isDead() && (world.runner().Position().z < end || !world.motor().IsGrounded())) world.Frames(1);
    return !isDead();
  }
  void Start(int lane, float speed, float along = 0) {
    RunnerWorld& world = stretch_.World;
    const std::string evenSpeed = Format("speed_{0}", speed);
    assets->AddText(evenSpeed, Format(R"({"type": "AccelerationSettingsAsset",
                                          "Settings": {"StartingSpeed": {0}, "FinalSpeed": {0} } })",
                                      speed));
    world.motor().AccelerationConfig = assets->Find<AccelerationSettingsAsset>(evenSpeed);
    world.motor().SetNaturalRunnerSpeed(speed);
    const auto road = std::make_shared<StraightRoad>(along);
    road->LaneIndex = lane - 1;
    world.runner().SetTrackLaneFollower(road);
    for (const ActivateOnPawnProximity* waiting : scenes->FindAll<ActivateOnPawnProximity>()) {  // back to its place
      waiting->Owner().SetActive(false);
      waiting->Owner().SetActive(true);
    }
  }

  static std::optional<StandardRunnerAction> ActionFor(Move move) {
    switch (move) {
      case Move::Left: return StandardRunnerAction::ChangeLaneLeft;
      case Move::Right: return StandardRunnerAction::ChangeLaneRight;
      case Move::Jump: return StandardRunnerAction::Jump;
      case Move::Slide: return StandardRunnerAction::Slide;
      case Move::Drop: return StandardRunnerAction::FastFall;
      default: return {};
    }
  }
  bool IsOnPad(Vec3 feet) const {
    const auto lane = static_cast<std::size_t>(std::lround(feet.x / 3) + 1),
               cell = static_cast<std::size_t>(feet.z / 4);
    return Drawn.Cells()[lane][cell] == 'J' && std::fmod(feet.z, 4) < 2;
  }
};

// Stops a stretch's test at the first damage.
void ExpectToCarry(const std::string& address, const Difficulty& difficulty) {
  BuiltWay built(address);
  for (const float speed : {difficulty.Slowest, difficulty.Fastest}) {
    for (int lane = 0; lane < 3; ++lane) {
      const auto moves = WayThrough(built.Drawn.Cells(), speed, difficulty.Pause, 0.03f).From(lane);
      ASSERT_TRUE(moves) << address;
      ASSERT_EQ(built.Run(lane, speed, *moves), "") << address << " at " << speed << " m/s from lane " << lane;
    }
  }
}

TEST_P(WaysThrough, CarryTheRunner) {
  std::vector<std::string> addresses;
  {
    TestGame game;
    for (const DrawnStretch* stretch : Stretches()) addresses.push_back(assets->AddressOf(*stretch));
  }
  for (const std::string& address : addresses) ExpectToCarry(address, GetParam());
}

// A runner who misses a hole falls, and the run is over.
TEST(Holes, CanAllBePassedByAtFirstAndLieOnOpenRoad) {
  TestGame game;
  const Ref<Tag> easy = assets->Find<Tag>("tags/easy");
  for (const std::string& address : assets->Addresses()) {
    const auto* stretch = address.starts_with("track/stretches/") ? assets->Find<DrawnStretch>(address) : nullptr;
    if (!stretch || !stretch->Experience().TagsContains(easy)) continue;
    for (std::size_t cell = 0; cell < stretch->Cells()[0].size(); ++cell) {
      const auto isHole = [&](const std::string& lane) { return std::string("_^=").find(lane[cell]) != lane.npos; };
      EXPECT_FALSE(std::ranges::all_of(stretch->Cells(), isHole)) << address << " at " << cell;
      if (std::ranges::none_of(stretch->Cells(), isHole)) continue;
      for (const std::string& lane : stretch->Cells())
        EXPECT_GE(lane.find_first_not_of(".o"), cell) << address << ": something stands before the hole";
    }
  }
}

struct HoleInLane {
  int Lane;
  float Edge, End;  // metres
  std::string Before;  // the lane's cells before the hole
};

// Calls the function with each hole of all stretches, up to the first failure: a runner who died there can't run again.
void ForEachHole(const std::function<void(BuiltWay&, const HoleInLane&)>& look) {
  constexpr std::string_view Hole = "_^=";
  constexpr float Cell = 4;
  std::vector<std::string> addresses;
  {
    TestGame game;
    for (const std::string& address : assets->Addresses()) {
      const auto* stretch = address.starts_with("track/stretches/") ? assets->Find<DrawnStretch>(address) : nullptr;
      const auto hasHole = [&](const std::string& lane) { return lane.find_first_of(Hole) != lane.npos; };
      if (stretch && std::ranges::any_of(stretch->Cells(), hasHole)) addresses.push_back(address);
    }
  }
  EXPECT_GT(addresses.size(), 10u);
  for (const std::string& address : addresses) {
    BuiltWay built(address);
    for (int lane = 0; lane < 3; ++lane) {
      const std::string& cells = built.Drawn.Cells()[lane];
      for (std::size_t edge = cells.find_first_of(Hole), end; edge != cells.npos;
           edge = cells.find_first_of(Hole, end)) {
        end = cells.find_first_not_of(Hole, edge);
        SCOPED_TRACE(Format("{0}: {1} at {2}", address, cells, edge));
        look(built, {lane, static_cast<float>(edge) * Cell, static_cast<float>(end) * Cell, cells.substr(0, edge)});
        if (testing::Test::HasFailure()) return;
      }
    }
  }
}

// Invincible runners break the block that hides a hole, and then have to jump like all others.
TEST(Holes, CanBeSeenInTimeAndJumpedByTheSlowestRunner) {
  constexpr float Slowest = 10, Jump = 7.4f;  // metres a second; metres at that speed
  constexpr float Late = 0.9f, Early = 0.15f * Jump - Late;  // metres behind and before the edge
  const std::string hiding = std::string(WayThrough::Hanging) + "XLmg";
  ForEachHole([&](BuiltWay& built, const HoleInLane& hole) {
    const std::string justBefore = hole.Before.substr(std::max<std::size_t>(hole.Before.size(), 2) - 2);
    ASSERT_EQ(justBefore.find_first_of(hiding), justBefore.npos) << "hidden";
    for (const float from : {hole.Edge - Early, hole.Edge + Late}) {
      ASSERT_TRUE(built.JumpsOver(hole.Lane, Slowest, from, hole.End)) << "from " << from << " m";
    }
  });
}

TEST(Holes, ForgiveAJumpThatIsEarlyOrAMomentLate) {
  // Speed at the first hole that has to be jumped, in metres a second, and the hole's edge, in metres.
  constexpr float Speed = 12.3f, Edge = 24;
  BuiltWay built("track/stretches/broken_edge");
  for (float time = -0.45f; time < 0.07f; time += WayThrough::Step) {
    std::vector<Move> moves(static_cast<std::size_t>((Edge / Speed + time) / WayThrough::Step) + 1);
    moves.back() = Move::Jump;
    EXPECT_EQ(built.Run(2, Speed, moves), "") << time << " s from the edge";
  }
}

constexpr Difficulty Difficulties[] = {{"lively", 10, 15, 1.2f},
                                       {"easy", 10, 15, 0.45f},
                                       {"medium", 11, 19, 0.35f},
                                       {"hard", 14, 25, 0.35f},
                                       {"lesson", 10, 11, 0.7f}};
INSTANTIATE_TEST_SUITE_P(AtEachDifficulty, WaysThrough, testing::ValuesIn(Difficulties),
                         [](const auto& difficulty) { return std::string(difficulty.param.Tag); });

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
