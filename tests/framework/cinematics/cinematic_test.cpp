/*
 * Tests how a cinematic takes over actors, plays its timeline and lets them go. The fixture builds
 * everything from data: a track named Hero is bound to the identifier "hero", and an actor offers
 * a target with the same identifier, by which Play matches the two. Listeners and actors all write
 * into one text through Say, so the expected strings also fix the order of events. Time passes
 * only through game.Step.
 */
#include "framework/cinematics/cinematic.h"

#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/physics/colliders.h"
#include "framework/objects/touch_trigger.h"
#include "said.h"

using namespace engine;
using namespace Ostrel::Nembra::GameCore;

namespace {

// A participant whose targets and further participants are set by the test. It says its bare name
// for each change of state, and a longer phrase when a target is taken over or freed.
struct Actor final : SceneParticipant {
  std::vector<CinematicBindingTarget*> Targets;
  std::vector<ICinematicParticipant*> Friends;
  std::vector<CinematicBindingTarget*> BindingTargets() const override { return Targets; }
  std::vector<ICinematicParticipant*> AdditionalParticipants() const override { return Friends; }
  void CinematicStateChanged(const CinematicContext&) override { Say(Name()); }
  void StartCinematicBindingControl(CinematicBindingTarget&) override { Say(Name() + " takes over"); }
  void StopCinematicBindingControl(CinematicBindingTarget&) override { Say(Name() + " is free"); }
};

// A cinematic that moves the object bound to "Hero" up by 4 m within a second.
struct ACinematic : testing::Test {
  ACinematic() {
    Register<Actor>("Actor");
    // The number becomes the last digit of the guid, so it must have a single digit and be
    // different for each asset; the tests below go on with 6 and 7.
    const auto file = [](const std::string& address, int guid, const std::string& rest) {
      assets->AddText(address,
                      R"({"guid": "00000000-0000-0000-0000-00000000000)" + std::to_string(guid) + "\", " + rest + "}");
    };
    file("hero", 1, R"("type": "Identifier", "IDValue": "Hero")");
    // A key is a time followed by x, y and z: at 0 s the height is 0, at 1 s it is 4, so half a
    // second gives 2.
    file("rise", 2, R"("type": "AnimationClip", "Joints": [{"Move": [[0, 0, 0, 0], [1, 0, 4, 0]]}])");
    file("scene", 3, R"("type": "Timeline", "Tracks": [{"Name": "Hero", "Clips": [{"Clip": "rise"}]}])");
    // "#" stands for a component on the same object, and "hero" is the address of the identifier
    // above. BindingTarget has to equal the name of the track.
    file("cinematic", 4, R"("type": "Template", "root": {"name": "Cinematic", "components": [
      {"type": "TimelinePlayer", "Asset": "scene"},
      {"type": "TimelineTrackAnimatorBinding", "BindingID": "hero", "BindingTarget": "Hero", "PlayableDirector": "#"},
      {"type": "TimelineCinematic", "TimelineDirector": "#", "CinematicBindings": ["#"]}]})");
    file("actor", 5, R"("type": "Template", "root": {"name": "Actor", "components": [
      {"type": "Animator"}, {"type": "Actor"},
      {"type": "CinematicBindingTargetAnimator", "BindingId": "hero", "CinematicValue": "#"}]})");
    cinematic = Instantiate(*assets->Find<SceneObject>("cinematic")).Find<TimelineCinematic>();
    cinematic->CinematicStart.Add([](const CinematicContext&) { Say("start"); });
    cinematic->CinematicPause.Add([](const CinematicContext&) { Say("pause"); });
    cinematic->CinematicResumed.Add([](const CinematicContext&) { Say("resume"); });
    cinematic->CinematicEnd.Add([](const CinematicContext&) { Say("end"); });
    game.Step(0.01);
    said.clear();
  }
  // Gives the actor its own animator target to offer. The name matters, because it is what the
  // actor says.
  Actor& Make(const std::string& name) {
    SceneObject& object = Instantiate(*assets->Find<SceneObject>("actor"));
    object.SetName(name);
    auto& actor = *object.Find<Actor>();
    actor.Targets = {object.Find<CinematicBindingTarget>()};
    return actor;
  }
  TestGame game;
  TimelineCinematic* cinematic;
};

TEST_F(ACinematic, TakesOverTheFirstActorThatFitsARole) {
  Actor &a = Make("A"), &b = Make("B");
  // A is now reached twice, directly and as its own friend, yet it is told of each change once. B
  // offers the same role but comes later, so it only gets the news.
  a.Friends = {&a, &b};
  cinematic->Play({&a});
  EXPECT_EQ(Said(), "A takes over start A B ");
  game.Step(0.5);
  EXPECT_NEAR(a.Owner().Position().y, 2, 0.1);
  EXPECT_EQ(b.Owner().Position().y, 0);
  // Ignored while the cinematic is playing: nothing is said and B is not taken over.
  cinematic->Play({&b});
  cinematic->Pause();
  // A pause stops the clock. If these 9 s counted, the one-second timeline would be over; instead
  // it resumes at 0.5 s and ends after the 0.6 s below.
  game.Step(9);
  cinematic->Resume();
  EXPECT_EQ(Said(), "pause A B resume A B ");
  game.Step(0.6);  // ends together with its timeline
  EXPECT_EQ(Said(), "A is free end A B ");
  EXPECT_EQ(cinematic->CurrentStatus(), CinematicStatus::Stopped);
}

TEST_F(ACinematic, SetsEverybodyFreeWhenItIsCutShort) {
  Actor& a = Make("A");
  cinematic->Play({&a});
  Said();
  cinematic->Owner().SetActive(false);
  // Switching the object off ends the cinematic at once, without waiting for a step.
  EXPECT_EQ(Said(), "A is free end A ");
  cinematic->Owner().SetActive(true);
  cinematic->Play({&a});
  Said();
  Destroy(&cinematic->Owner());
  game.Step(0.01);
  EXPECT_EQ(Said(), "A is free end A ");
}

TEST_F(ACinematic, CanBeStoppedByItsOwnListeners) {
  Actor& a = Make("A");
  // Stops from inside Play. The actor then hears of the end but not of the start, and the timeline
  // must not run on, so its height stays 0.
  const auto token = cinematic->CinematicStart.Add([&](const CinematicContext&) { cinematic->Stop(); });
  cinematic->Play({&a});
  EXPECT_EQ(Said(), "A takes over start A is free end A ");
  game.Step(0.5);
  EXPECT_EQ(a.Owner().Position().y, 0);
  // Without this the next Play would be stopped at its start again.
  cinematic->CinematicStart.Remove(token);

  // A Stop during the end must not begin another end, or the two would call each other without
  // limit.
  cinematic->CinematicEnd.Add([&](const CinematicContext&) { cinematic->Stop(); });
  cinematic->Play({&a});
  cinematic->Stop();
  EXPECT_EQ(Said(), "A takes over start A A is free end A ");
  EXPECT_EQ(cinematic->CurrentStatus(), CinematicStatus::Stopped);
}

TEST_F(ACinematic, TakesOverTheActorThatTouchedItsTrigger) {
  assets->AddText("trigger",
                  R"({"guid": "00000000-0000-0000-0000-000000000006", "type": "Template", "root": {"name": "Trigger",
    "components": [{"type": "TouchTrigger", "TriggerEnter": [{"target": "#:StartCinematicResponse", "call": "Execute"}]},
      {"type": "StartCinematicResponse", "Cinematic": "#Cinematic:TimelineCinematic"}],
    "children": [{"extends": "cinematic", "name": "Cinematic"}]}})");
  // Calls the trigger directly, without physics; the actor is found through the collider's object.
  // No "start" is heard, because the fixture's listeners hang on another cinematic than the child
  // of this trigger.
  Instantiate(*assets->Find<SceneObject>("trigger"))
      .Find<TouchTrigger>()
      ->TriggerEnter(&Make("A").Owner().Add<SphereCollider>());
  EXPECT_EQ(Said(), "A takes over A ");
}

TEST_F(ACinematic, NamesBothSidesOfAWrongBindingAndHoldsNobody) {
  assets->AddText("prop",
                  R"({"guid": "00000000-0000-0000-0000-000000000007", "type": "Template", "root": {"name": "Prop",
    "components": [{"type": "Actor"}, {"type": "CinematicBindingTargetTransform", "BindingId": "hero"}]}})");
  SceneObject& prop = Instantiate(*assets->Find<SceneObject>("prop"));
  Actor& actor = *prop.Find<Actor>();
  actor.Targets = {prop.Find<CinematicBindingTarget>()};
  const auto log = LogWatch::Start();
  // The identifier fits but the kinds differ, an animator against a transform. Play takes the
  // actor over before it notices, so it has to free it again before the exception leaves.
  EXPECT_THROW(cinematic->Play({&actor}), InvalidCast);
  EXPECT_EQ(log->Last(),
            "An invalid cast was performed between CinematicBindingTargetAnimator and "
            "CinematicBindingTargetTransform with the provided Identifier hero");
  SetLogHandler(nullptr);
  EXPECT_EQ(Said(), "Prop(Clone) takes over Prop(Clone) is free ");
}

}  // namespace
