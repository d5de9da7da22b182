/*
 * Plays a game with random input, focus changes, damage and backend trouble, then checks that
 * plain key presses still lead into a run. In each frame the test calls Disturb before one step of
 * 1/60 s. LetGo then drops the script and sets the focus, the delay and the connection back, so
 * that only the state the game got itself into is left to overcome. Each seed feeds one generator
 * that makes all the choices, so a seed that fails can be played again.
 */
#include "engine/input/input.h"
#include "engine/input/input_script.h"
#include "engine/math/random.h"
#include "engine/objects/world.h"
#include "game/guards/enemy_director.h"
#include "game/powers/powers_table.h"
#include "game/track/blueprints/track_segment.h"
#include "run/flow/whole_run.h"
#include "services/local/local_service.h"

namespace Vantor {
namespace {

// Presses, swipes and leaves the game at random moments on any screen, while the backend fails and the road hurts.
class AnyMoment : public WholeRun {
 protected:
  void Disturb(engine::Random& chance) {
    hands_.Play(*input, *touchscreen, Time::Real());
    // A finished script is replaced in one frame out of five, so the hands rest for about five
    // frames between two gestures.
    if (hands_.Finished() && chance.Unit() < 0.2) hands_ = InputScript::Read("0 " + Anything(chance));
    if (chance.Unit() < 0.003) world->RaiseFocus(chance.Below(2));
    if (chance.Unit() < 0.03 && Runs()) Befall(Runner(), chance);
    // Only about one frame in a hundred goes on to the backend, some 20 changes in 2000 frames.
    if (chance.Unit() > 0.01) return;
    auto& backend = *services::LocalService::Running();
    switch (chance.Below(5)) {
      case 0: backend.Delay = 2 * chance.Unit(); break;
      case 1: backend.LoseAnswers = 1; break;
      case 2: backend.GarbleAnswers = 1; break;
      case 3: backend.RefuseRequests = 1; break;
      // Below(3) gives 0, 1 or 2 and only 0 means offline, so the connection returns more often
      // than it goes.
      default: backend.SetOnline(chance.Below(3));
    }
  }
  void LetGo() {
    hands_ = {};
    world->RaiseFocus(true);
    auto& backend = *services::LocalService::Running();
    backend.Delay = 0;
    backend.SetOnline(true);
  }
  // The order counts: Runner() is asked only when a run is known to be active. A time scale of 0,
  // as in the pause, is not running.
  static bool Runs() {
    const auto* const run = RunnerGameLifetime::Active();
    return run && run->IsRunning() && Time::Scale() > 0 && !Runner().Health().IsDead();
  }

 private:
  static void Befall(RunnerPawnExtension& runner, engine::Random& chance) {
    const auto& powers = PowersTable::Current()->Entries();
    // 3 to 32 units in front of the runner.
    const Vec3 ahead = runner.Position() + runner.Owner().Forward() * static_cast<float>(3 + chance.Below(30));
    // A power and an enemy have two chances in six each, damage and the perk choice one each.
    // Without a segment under the runner no enemy is registered.
    switch (chance.Below(6)) {
      case 0: return runner.TakeDamage(Damage(1));
      case 1: return IRunnerGameLifetime::ShowPerkChoicePopup();
      case 2:
      case 3: return runner.ActivatePowerWithID(powers[chance.Below(static_cast<int>(powers.size()))]->ID);
      default:
        if (const Ref<TrackSegment> road = runner.GetCurrentTrackSegment()) {
          Enemies::EnemyDirector::Current()->RegisterNewSpawner(
              ahead, runner.Rotation(), AssetLink<Enemies::EnemyConfig>("guards/stander"), *road);
        }
    }
  }
  static std::string Anything(engine::Random& chance) {
    const auto place = [&] { return std::to_string(chance.Below(100)) + " " + std::to_string(chance.Below(100)); };
    constexpr const char* keys[] = {"enter", "escape", "p", "space", "a", "d", "w", "s", "tab"};
    // Half of the gestures are keys, since 3, 4 and 5 all fall to the default.
    switch (chance.Below(6)) {
      case 0: return "tap " + place();
      case 1: return "tap 50 " + std::to_string(5 + chance.Below(25));  // the part of the screen with most buttons
      case 2: return "drag " + place() + " to " + place() + " for 0.2";
      default: return std::string("key ") + keys[chance.Below(std::size(keys))];
    }
  }
  InputScript hands_;
};

TEST_F(AnyMoment, LeavesAWayIntoTheNextRun) {
  for (int seed = 0; seed < 4; ++seed) {
    SCOPED_TRACE(testing::Message() << "seed " << seed);
    engine::Random chance(seed);
    // 500 to 3499 frames, about 8 to 58 s of play.
    for (int frames = 500 + chance.Below(3000); frames > 0; --frames) {
      Disturb(chance);
      Game.Step(1 / 60.0);
    }
    LetGo();
    // Mostly the large button, sometimes a card or whatever lies to the left or below, sometimes the back key.
    constexpr const char* Keys[] = {"enter", "enter", "a", "enter", "s", "enter", "escape"};
    // Up to 60 presses with 240 frames each, so at most 4 minutes; both loops stop as soon as a
    // run goes on.
    for (int presses = 0; presses < 60 && !Runs(); ++presses) {
      InputScript press = InputScript::Read(std::string("0 key ") + Keys[presses % std::size(Keys)]);
      for (int frame = 0; frame < 240 && !Runs(); ++frame) {
        press.Play(*input, *touchscreen, Time::Real());
        Game.Step(1 / 60.0);
      }
    }
    EXPECT_TRUE(Runs()) << "under view " << static_cast<int>(Service<UI::UIManager>().GetViewIdWithFocus());
    Game.Restart();
    // The test framework calls SetUp only once for a test, so the restarted game is prepared by
    // hand for the next seed.
    SetUp();
  }
}

}  // namespace
}  // namespace Vantor
