/*
 * Lets an automatic player run and, when danger is about a second away, saves a picture with a
 * line of JSON that names the moves which keep the runner unhurt. The loop of the test picks the
 * moments and Keep judges them, trying each move at several delays. Try forks the process for each
 * trial, Suffer plays the move in the copy, and the outcome returns through a pipe. The run itself
 * thus stays at the same moment however many futures are tried.
 */
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>
#include <optional>

#include "game/account/player/vnt_player_data.h"
#include "game/enemies/enemy_gameplay_manager.h"
#include "game/guards/enemy_config.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/ui/framework/view_id.h"
#include "run/flow/drawn_run.h"
#include "run/player/run_player.h"

namespace Vantor {
namespace {

// Checks that one sees at a glance what to do. Plays a run in one land and draws the moments 0.9 seconds before
// something hurts. A reader names the move; LAND_SEED.jsonl lists the right ones. Without a display:
//   SDL_VIDEODRIVER=offscreen ALSOFT_DRIVERS=null FOLDER=glance LAND=sands SEED=3 METRES=2000 build/dev/tests-game
//       --gtest_also_run_disabled_tests --gtest_filter='Glance.*'
struct Glance : DrawnRun {
  // The values index Names and Gestures, so all three must keep the same order and length.
  enum Move { Nothing, Left, Right, Jump, Slide };
  static constexpr std::array Names{"nothing", "left", "right", "jump", "slide"};
  static constexpr std::array Gestures{"", "0 swipe left", "0 swipe right", "0 swipe up", "0 swipe down"};
  static constexpr float Ahead = 2;  // seconds that the runner must stay unhurt after a right move

  std::ofstream Truth;
  // Made only once the run has come. Frame uses it without asking, so it must be filled before the
  // first call.
  std::optional<RunPlayer> Player;

  void SetUp() override {
    DrawnRun::SetUp();
    // Opening empties the file, so a repeat with the same land and seed replaces the earlier list.
    Truth.open(Folder / (Name() + ".jsonl"));
  }
  std::string Name() const { return Land + "_" + std::to_string(Seed); }

  static bool IsAlive() { return IRunnerGameLifetime::ActiveInstance() && !Runner().Health().IsDead(); }
  static bool IsFreeToMove() {
    if (!IsAlive() || Time::Scale() != 1) return false;
    const RunnerPawnExtension& runner = Runner();
    return runner.IsGrounded() && !runner.Motor().IsLaneChanging() && !runner.IsSliding() && !runner.IsIced() &&
           !runner.HasInvincibilityOfType(InvincibilityType::NoDamage) &&
           Service<UI::UIManager>().GetViewIdWithFocus() == UI::ViewId::RunnerHud;
  }

  // Heals the runner in each frame, and goes through all danger levels.
  void Frame() {
    Player->Think();
    Game.Step(1 / 60.0);
    if (!IsAlive()) return;
    Runner().PawnHealth().FullHeal();
    if (Time::Now() < nextDanger_) return;
    nextDanger_ = Time::Now() + 10;
    // The level changes every 10 seconds and starts from the seed: seed 3 gives 3, 4, 5, 0, 1, 2
    // and then 3 again.
    Enemies::EnemyGameplayManager::SetDangerLevelTo(danger_++ % 6);
  }

  // Goes through the pipe as raw bytes, so it may hold no pointers or strings; hence the fixed
  // array for the name. Left as it is, HurtAt equals Ahead and means unhurt.
  struct Fate {
    float HurtAt = Ahead;  // seconds from now
    std::array<char, 200> By{};
    bool IsThrown = false;  // a jump pad has thrown the runner

    bool IsUnhurt() const { return HurtAt >= Ahead; }
  };

  // What happens to the runner after this move. Tried out in a copy of the process.
  Fate Try(Move move, double at) {
    for (;;) {
      std::array<int, 2> pipe{};
      if (::pipe(pipe.data()) != 0) throw std::runtime_error("No pipe can be made");
      const pid_t copy = fork();
      if (copy == 0) {
        ualarm(800'000, 0);  // the copy has no other threads, and may wait for one for ever
        engine::screen = nullptr;
        const Fate fate = Suffer(move, at);
        (void)!write(pipe[1], &fate, sizeof fate);
        // Leaves without destructors and without flushing buffers, which were inherited and belong
        // to the parent.
        _exit(0);
      }
      // The parent must give up its own writing end before it reads. Otherwise the pipe would stay
      // open after the copy had died, and read would wait for ever.
      close(pipe[1]);
      Fate fate;
      // A copy that the alarm has killed after 0.8 seconds wrote nothing, so read returns 0 and
      // the loop tries the same move again.
      const bool isKnown = read(pipe[0], &fate, sizeof fate) == sizeof fate;
      close(pipe[0]);
      waitpid(copy, nullptr, 0);
      if (isKnown) return fate;
      usleep(20'000);
    }
  }

  Fate Suffer(Move move, double at) {
    Fate fate;
    float time = 0;
    // Only the first harm counts. It is capped at 1.99, so that harm in the very last step does
    // not pass for unhurt, which begins at 2. The name is cut to 199 characters and keeps its
    // closing zero, since the array starts zeroed.
    const auto hurt = [&](const std::string& by) {
      if (!fate.IsUnhurt()) return;
      fate.HurtAt = std::min(time, Ahead - 0.01f);
      by.copy(fate.By.data(), fate.By.size() - 1);
    };
    RunnerPawnHealth& health = Runner().PawnHealth();
    health.DamageApplied.Add([&](const Damage& damage) { hurt(WhoDealt(damage)); });
    // Hazards fill a meter before they do damage. A rise of more than 0.05 above the level at the
    // start of the trial, not above that of the last frame, counts as harm.
    std::map<HazardTypes, float> before;
    for (const auto& [element, meter] : health.Meters) before[element] = meter.FillPercent;
    InputScript finger = InputScript::Read(Gestures[move]);
    for (; time < Ahead && fate.IsUnhurt(); time += 1 / 60.f) {
      if (time >= at) finger.Play(*input, *touchscreen, Time::Real());
      Game.Step(1 / 60.0);
      fate.IsThrown |= Runner().IsJumpForced;
      for (const auto& [element, meter] : health.Meters) {
        if (meter.FillPercent > before[element] + 0.05f) hurt("Hazard");
      }
    }
    return fate;
  }

  // Names the source and then the guard's config, if the damage carries one. Otherwise it looks
  // for the sender by its id and adds the names from that object up to the root, as in
  // "source/bar/segment". If nothing matches, the source stands alone.
  static std::string WhoDealt(const Damage& damage) {
    std::string who = damage.DamageSource();
    if (const auto* const guard = damage.TryGetExtensionData<Ref<const Enemies::EnemyConfig>>()) {
      return who + "/" + (*guard)->Name();
    }
    for (Component* const thing : scenes->FindAll<Component>()) {
      if (thing->InstanceId() != damage.SenderID && thing->Owner().InstanceId() != damage.SenderID) continue;
      for (const SceneObject* o = &thing->Owner(); o; o = o->Parent()) who += "/" + o->Name();
      break;
    }
    return who;
  }

  void Keep() {
    const engine::Picture picture = TakePicture();
    const Fate sleeper = Try(Nothing, 0);
    // Wider than the window of 0.85 to 1.03 by which the test picks moments, so a second trial
    // that differs slightly still counts.
    const bool isDecisive = sleeper.IsUnhurt() || (sleeper.HurtAt > 0.75f && sleeper.HurtAt < 1.1f);
    if (!isDecisive || sleeper.IsThrown) return;
    std::vector<std::string> right, later;
    if (sleeper.IsUnhurt()) right.emplace_back(Names[Nothing]);
    for (const Move move : {Left, Right, Jump, Slide}) {
      float longest = 0;
      // A right move may need the right moment. If harm comes after 0.9 seconds, the delays are
      // 0.05, 0.2, 0.35, 0.5, 0.65 and 0.8; the search stops at the first that leaves the runner
      // unhurt.
      for (double at = 0.05; at < std::min(sleeper.HurtAt, 1.5f) && longest < Ahead; at += 0.15) {
        longest = std::max(longest, Try(move, at).HurtAt);
      }
      if (longest >= Ahead) {
        right.emplace_back(Names[move]);
      } else if (longest > sleeper.HurtAt + 0.3f) {
        later.emplace_back(Names[move]);  // only postpones the danger to another move
      }
    }
    const int metres = static_cast<int>(Runner().TotalDistanceRan());
    const std::string file = Name() + "_" + std::to_string(metres) + ".png";
    engine::SavePng(Folder / file, picture);
    // std::endl also flushes, so no unwritten line is in the buffer when the next copy is forked.
    Truth << nlohmann::json{{"file", file},
                            {"right", right},
                            {"later", later},
                            {"by", sleeper.By.data()},
                            {"in", sleeper.HurtAt},
                            {"land", Land},
                            {"seed", Seed},
                            {"metres", metres},
                            {"stretch", Runner().GetCurrentTrackSegment()->Blueprint->Template->Name()},
                            {"danger", Enemies::EnemyGameplayManager::Instance()->DangerLevel()}}
          << std::endl;
  }

 private:
  double nextDanger_ = 0;
  int danger_ = Seed;
};

TEST_F(Glance, DISABLED_KeepsMomentsOfDecision) {
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 3;  // newcomers see fewer popups
  engine::quality->SetResolution(0.1f);
  ASSERT_TRUE(RunComes());
  Player.emplace(RunPlayer::IsCareful, Seed);
  const int end = FromEnvironment("METRES", 2000);
  double next = 0, nextCalm = 0;
  // Frame is the loop's step, so each `continue` below still moves the game on.
  for (; !View<UI::EndGameView>() && IRunnerGameLifetime::CurrentRunMeters() < end; Frame()) {
    if (!IsFreeToMove()) next = 0;  // after a change of lane other dangers may be next
    if (!IsFreeToMove() || Time::Now() < next) continue;
    const Fate sleeper = Try(Nothing, 0);
    // Sleeps until the danger is about 0.95 seconds away: harm in 1.6 seconds means looking again
    // in 0.65. The minimum of 0.1 keeps it from forking in each frame.
    next = Time::Now() + std::max(0.1f, sleeper.HurtAt - 0.95f);
    // Calm moments are kept at most once in 15 seconds, dangerous ones only if harm is 0.85 to
    // 1.03 seconds away.
    if (sleeper.IsUnhurt() ? Time::Now() < nextCalm : sleeper.HurtAt < 0.85f || sleeper.HurtAt > 1.03f) continue;
    if (sleeper.IsUnhurt()) nextCalm = Time::Now() + 15;
    Keep();
    next = Time::Now() + 0.5;
  }
}

}  // namespace
}  // namespace Vantor
