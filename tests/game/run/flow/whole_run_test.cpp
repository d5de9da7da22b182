/*
 * Plays whole rounds of the game from the hub through a run and its result back to the hub, and
 * checks what a player meets on the way: views, time scale, coins, powers, guards and reported
 * events. The tests share the WholeRun fixture, which moves the game forward by Game.Run,
 * Game.Step or Game.Frames and waits for a state with Comes, HubComes, RunComes and ResultComes.
 * Those waits are mostly asserted, because the next step dereferences a view or runner that
 * belongs to the awaited phase. What a run has to start with, such as TotalRuns, talents or the
 * chosen runner, is set between HubComes and RunComes.
 */
#include "run/flow/whole_run.h"

#include <set>

#include "ads/test_videos.h"
#include "engine/audio/sound_source.h"
#include "engine/input/input.h"
#include "engine/input/input_script.h"
#include "engine/objects/world.h"
#include "engine/rendering/camera.h"
#include "engine/text/numbers.h"
#include "engine/ui/image.h"
#include "framework/effects/fx.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "framework/files/player_prefs_plus.h"
#include "game/account/account_level_service.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/account/records/daily_login_streak.h"
#include "game/account/records/past_runs.h"
#include "game/analytics/analytics_event.h"
#include "game/enemies/enemy_gameplay_manager.h"
#include "game/game_state.h"
#include "game/gear/gear_helper.h"
#include "game/gear/screens/gear_energy_refill_prompt_view.h"
#include "game/guards/chaser/chaser_gameplay_manager.h"
#include "game/guards/enemy_body.h"
#include "game/guards/enemy_brain.h"
#include "game/guards/enemy_director.h"
#include "game/perks/perks_deck.h"
#include "game/powers/rows/power_stats_importer.h"
#include "game/run/coins/get_runner_pawn_collected_coins.h"
#include "game/run/flow/after_run_cameras.h"
#include "game/run/hud/runner_hud_notifications_queue.h"
#include "game/run/hud/runner_pawn_hud.h"
#include "game/run/popups/head_start_booster_popup.h"
#include "game/runner/hearts/runner_health_display.h"
#include "game/runner/revive/runner_pawn_invincibility_ability.h"
#include "game/runner/revive/safe_ground_search_utility.h"
#include "game/runner/strikes/player_damage_component.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/runner/score_keeper.h"
#include "game/ui/framework/view_id.h"
#include "powers/what_powers_change.h"
#include "run/player/run_player.h"
#include "services/backend/answers.h"
#include "services/local/local_service.h"

namespace Vantor {
namespace {

// Counts the components in the hub before each of three runs and compares the second count with
// the third. The first count is left out, since it is taken before any run, so whatever the first
// run creates and keeps is allowed, while growth with each further run is not.
TEST_F(WholeRun, LeadsBackToTheHubAndLeavesNothingBehind) {
  std::vector<std::size_t> things;
  for (int run = 0; run < 3; ++run) {
    ASSERT_TRUE(HubComes());
    Game.Run(1);
    const std::size_t sounds = scenes->FindAll<SoundSource>(Which::All).size();  // kept for the next busy moment
    things.push_back(scenes->FindAll<Component>(Which::All).size() - sounds);
    ASSERT_TRUE(RunComes());
    EXPECT_FALSE(scenes->IsLoaded("ExplorationScoutMode"));
    // The run between the two compared counts ends by this fall. The other two go on until the
    // unsteered runner comes to grief, which is why the wait for the result is as long as 60.
    if (run == 1) Fall();
    ASSERT_TRUE(ResultComes(60)) << "nobody steers";
    Game.Run(2);
    EXPECT_EQ(IRunnerGameLifetime::ActiveInstance(), nullptr);
    Press(*View<UI::EndGameView>(), "MenuButton");
  }
  ASSERT_TRUE(HubComes());
  EXPECT_EQ(things[1], things[2]);
  EXPECT_EQ(Time::Scale(), 1);
}

// Takes the focus away after the run was requested but before it has begun. The pause menu must
// then come up by itself, and the runner must not have moved after two more seconds.
TEST_F(WholeRun, WaitsWhileItsWindowIsCoveredFromBeforeItsStart) {
  ASSERT_TRUE(HubComes());
  ExplorationController::Instance()->HUD()->ExploreButtonClicked();
  Game.Run(0.5);  // the request is under way
  world->TellFocus(false);
  EXPECT_TRUE(Comes([] { return View<UI::PauseMenu>() != nullptr; }, 20));
  const Vec3 place = Runner().Position();
  Game.Run(2);
  EXPECT_EQ(Runner().Position(), place);
}

TEST_F(WholeRun, EndsWithNothingBeforeTheRunnersFace) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(2);
  RunnerPawnExtension& runner = Runner();
  std::vector<Ref<SceneObject>> pads;
  // Lays 31 pads along the runner's line, one every 2 metres from 30 behind to 30 ahead, so that
  // some lie near the camera wherever around him it ends up.
  for (int metres = -30; metres <= 30; metres += 2) {
    pads.emplace_back(&Instantiate(*assets->Find<SceneObject>("track/obstacles/jump_pad")));
    pads.back()->SetPosition(runner.Position() + runner.Owner().Forward() * static_cast<float>(metres));
  }
  Fall();
  ASSERT_TRUE(ResultComes());
  const Vec3 face = Camera::Main()->Owner().Position();
  for (const Ref<SceneObject>& pad : pads) {
    // Pads farther than 5 from the camera may stay or go; the test makes no claim about them one
    // by one.
    if (Distance(pad->Position(), face) < 5) EXPECT_FALSE(pad->ActiveItself());
  }
  // At least one pad has to be switched off. Without this the loop above would also pass if no pad
  // had been near the camera.
  EXPECT_LT(std::ranges::count_if(pads, [](const auto& pad) { return pad->ActiveItself(); }), std::ssize(pads));
}

// Four runs in a row must show exactly two different lands. One would mean that the land does not
// change at all, three or four that it changes too often.
TEST_F(WholeRun, LeadsIntoAnotherLandNowAndThen) {
  std::set<std::string> lands;
  for (int run = 0; run < 4; ++run) {
    ASSERT_TRUE(HubComes());
    ASSERT_TRUE(RunComes());
    lands.insert(RunnerGameLifetime::Active()->GetCurrentTrackLayoutNode()->SegmentThemeAddressableKey);
    // Calls the handler of the pause menu's exit button directly, which ends the run without
    // opening the menu or letting the runner fall.
    RunnerGameLifetime::Active()->HandlePauseMenuExitButtonClicked();
    ASSERT_TRUE(ResultComes());
    Game.Run(1);
    Press(*View<UI::EndGameView>(), "MenuButton");
  }
  EXPECT_EQ(lands.size(), 2);
}

TEST_F(WholeRun, BeginsGentlyForNewcomersOnly) {
  for (const int runs : {1, 5}) {
    VNTPlayerData::Instance()->TotalRuns = runs;
    // The hub is loaded anew after TotalRuns has changed, so the run does not start from a hub
    // that was set up under the former count.
    Service<ISceneLoader>().LoadAndActivateScene("ExplorationScoutMode", true);
    ASSERT_TRUE(Comes([] { return !Service<ISceneLoader>().IsLoading(); }) && HubComes());
    ASSERT_TRUE(RunComes());
    int gentle = 0, others = 0;
    // Follows the first successor of each node, so other branches of a fork are not looked at. The
    // leaf check comes before Next().front(), which needs at least one successor.
    for (auto node = RunnerGameLifetime::Active()->GetCurrentTrackLayoutNode(); node && node->DistanceFromStart < 150;
         node = node->IsLeafNode() ? nullptr : node->Next().front()) {
      if (node->DistanceFromStart < 32) continue;  // the start's gate is the same in all lands
      ++(node->SegmentBlueprint->Template->Experience().TagsContains(assets->Find<Tag>("tags/gentle")) ? gentle
                                                                                                       : others);
    }
    // Guards the next check: with no stretch counted, "others" would be 0 and the newcomer's case
    // would pass without having shown anything.
    EXPECT_GE(gentle + others, 2);
    if (runs == 1) EXPECT_EQ(others, 0);
    if (runs == 5) EXPECT_GT(others, 0) << "by that seed";
  }
}

// Compares each run with the one directly before it. As "last" is replaced at the end of every
// round, a stretch of the first run may return in the third.
TEST_F(WholeRun, BeginsWithOtherStretchesThanTheLastOne) {
  BlackBoard::ExplorationRunnerDebugArguments->OverrideTrackSystemSeed = -1;
  std::set<std::string> last;
  for (int run = 0; run < 3; ++run) {
    ASSERT_TRUE(HubComes());
    ASSERT_TRUE(RunComes());
    std::set<std::string> stretches;
    for (auto node = RunnerGameLifetime::Active()->GetCurrentTrackLayoutNode(); node && node->DistanceFromStart < 150;
         node = node->IsLeafNode() ? nullptr : node->Next().front()) {
      std::string name = node->SegmentBlueprint->Template->Name();
      // Cutting the ending makes a stretch and its mirror image the same name, for example
      // "bend_m" and "bend", so a mirrored repeat counts as a repeat.
      if (name.ends_with("_m")) name.resize(name.size() - 2);  // "_m" marks mirrored stretches
      if (node->DistanceFromStart >= 32) stretches.insert(name);
    }
    // An empty set would share nothing with the last run and pass the loop below, so two stretches
    // are the least that makes the comparison worth something.
    EXPECT_GE(stretches.size(), 2);
    for (const std::string& name : stretches) EXPECT_FALSE(last.contains(name)) << name << " in run " << run;
    last = std::move(stretches);
    RunnerGameLifetime::Active()->HandlePauseMenuExitButtonClicked();
    ASSERT_TRUE(ResultComes());
    Game.Run(1);
    Press(*View<UI::EndGameView>(), "MenuButton");
  }
}

// Measures from the blow that ends one run to the moment when the next one has come, including the
// result and the hub between them. The unscaled clock is used so that slowed or stopped game time
// counts as well. The message on failure splits the time to show which part took too long.
TEST_F(WholeRun, IsFollowedByTheNextOneWithinFourSecondsAndAHalf) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(2);
  const double hit = Time::UnscaledNow();
  // Deals the damage itself at the very moment the clock was read, so the time of the fall belongs
  // to the measured span.
  Runner().TakeDamage(Damage(3));
  ASSERT_TRUE(ResultComes());
  const double result = Time::UnscaledNow();
  Press(*View<UI::EndGameView>(), "MenuButton");
  ASSERT_TRUE(HubComes());
  const double hub = Time::UnscaledNow();
  ASSERT_TRUE(RunComes());
  EXPECT_LT(Time::UnscaledNow() - hit, 4.5) << result - hit << " to the result, " << hub - result << " to the hub";
}

TEST_F(WholeRun, ShowsItsResultEvenWhenTheCameraForItIsMissing) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  // Removed during the run and before the fall, so the ending has to cope with its absence when it
  // looks for the camera.
  Destroy(scenes->FindAny<AfterRunCameras>()->Owner().Child("ResultCamera"));
  Fall();
  EXPECT_TRUE(ResultComes());
}

TEST_F(WholeRun, EndsWithNoGuardInTheSky) {
  using enum Enemies::EnemyBrain::MovementMode;
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  // Nobody steers while the test waits up to 60 for a hiding guard, so the runner gets far more
  // health than the obstacles on the way could cost him.
  Runner().PawnHealth().AddMaxHealth(1000);
  Runner().PawnHealth().FullHeal();
  // This is a reference to the director's own list, so the wait below sees guards that are added
  // later. The lambda checks for an empty list first because back() needs an element.
  const std::vector<Ref<Enemies::EnemyBody>>& guards = Enemies::EnemyDirector::Current()->ListAllEnemies();
  ASSERT_TRUE(Comes([&] { return !guards.empty() && guards.back()->Brain().MoveMode() == Hiding; }, 60));
  // Copies the handle out of the list, so the check at the end is about this same guard even if
  // others have joined the list since.
  const Ref<Enemies::EnemyBody> guard = guards.back();
  Fall();
  ASSERT_TRUE(ResultComes());
  // Either outcome is fine, a guard who threatens the fallen runner or one who is no longer there.
  // What must not remain is a guard still hiding.
  EXPECT_TRUE(guard->Brain().MoveMode() == Threatening || !guard->Owner().ActiveInScene());
}

TEST_F(WholeRun, TheBackKeyLeadsFromANewLevelToItsGiftsAndToTheHub) {
  ASSERT_TRUE(HubComes());
  // 60 points of experience are enough for the next level, which brings up the LevelUp view
  // without any key.
  Service<services::EconomySystem>().Grant({{"xp", 60}});
  const auto shows = [this](UI::ViewId id) {
    return Comes([id] { return Service<UI::UIManager>().GetViewIdWithFocus() == id; });
  };
  // Waits two seconds so that the view has settled, then plays one tap of the escape key. The
  // script needs a Play for every frame until it is finished, because press and release fall into
  // different frames.
  const auto goBack = [this] {
    Game.Run(2);
    InputScript back = InputScript::Read("0 key escape");
    while (!back.Finished()) {
      back.Play(*input, *touchscreen, Time::Real());
      Game.Step(1 / 60.0);
    }
  };
  ASSERT_TRUE(shows(UI::ViewId::LevelUp));
  goBack();
  ASSERT_TRUE(shows(UI::ViewId::AccountLevel));
  goBack();
  EXPECT_TRUE(shows(UI::ViewId::MainHub));
}

// Hammers Enter through the level's views and on into a run. Each view may take the focus once,
// however many presses arrive while it is coming or going.
TEST_F(WholeRun, ShowsANewLevelOnceToWhoPressesTheLargeButtonAgainAndAgain) {
  ASSERT_TRUE(HubComes());
  Service<services::EconomySystem>().Grant({{"xp", 60}});
  ASSERT_TRUE(Comes([] { return VNTPlayerData::Instance()->CanLevelUp(); }));
  std::vector<UI::ViewId> seen;
  for (int frame = 0; frame < 400; ++frame) {
    // The key goes down at frames 0, 10, 20 and so on and up at 5, 15, 25, which makes six presses
    // a second and 40 within the 400 frames.
    if (frame % 5 == 0) input->SendKey(Key::Enter, frame % 10 == 0, Time::Real());
    Game.Step(1 / 60.0);
    const UI::ViewId view = Service<UI::UIManager>().GetViewIdWithFocus();
    // Notes a view only when the focus changes, so a view that keeps the focus for many frames is
    // one entry and a second entry means that it came back.
    if (seen.empty() || seen.back() != view) seen.push_back(view);
  }
  EXPECT_EQ(std::ranges::count(seen, UI::ViewId::LevelUp), 1);
  EXPECT_EQ(std::ranges::count(seen, UI::ViewId::AccountLevel), 1);
  // The presses that come after the gifts reach the hub's large button, so the test ends inside a
  // run.
  EXPECT_EQ(seen.back(), UI::ViewId::RunnerHud);
}

TEST_F(WholeRun, GoesOnWhereTheRunnerGetsUpAgain) {
  ASSERT_TRUE(OfferToGetUpComes());
  const float fallenAt = Runner().Position().z;
  Game.Run(1);
  // The game stands still while the offer is open, so the runner's position noted above cannot
  // change before the button is pressed.
  EXPECT_EQ(Time::Scale(), 0);

  Press(*View<UI::SaveMePopup>(), "PopupRoot/ReviveButton");
  ASSERT_TRUE(Comes([] { return Time::Scale() == 1; }));
  EXPECT_FALSE(Runner().Health().IsDead());
  // He gets up farther along the track than he fell, here measured along z, and not on the
  // obstacle that felled him.
  EXPECT_GT(Runner().Position().z, fallenAt);
  EXPECT_EQ(View<UI::SaveMePopup>(), nullptr);
  Game.Run(1);
  EXPECT_TRUE(RunnerGameLifetime::Active()->IsRunning());

  Fall();  // the only free offer was used before
  EXPECT_TRUE(ResultComes());
}

// Moves the last login one day back while the hub is already open, as if midnight had passed with
// no new login. The run has to bring the streak from 1 to 2 by itself.
TEST_F(WholeRun, CountsTheDayAlsoForWhoLeftTheGameOpenOverMidnight) {
  ASSERT_TRUE(HubComes());
  CustomMetaData::CustomMetaDataSystem::Instance()->DailyLoginStreak().LastLoginTimestamp -= 86400;  // one day
  ASSERT_TRUE(RunComes());
  Fall();
  ASSERT_TRUE(ResultComes());
  EXPECT_EQ(Progression::DailyLoginStreak::CurrentStreak(), 2);
}

TEST_F(WholeRun, NobodyGetsUpForACoinThatAnotherDeviceHasSpent) {
  ASSERT_TRUE(OfferToGetUpComes());
  // Marks the free offer as used while the popup is already open, so the press on the button has
  // to take a coin.
  Runner().TimesRevivedFree = 1;  // no free offer is left
  auto& purse = Service<services::EconomySystem>();
  purse.Grant({{"reviveCoin", 2}});
  Game.Run(1);
  // Read after the grant and before the press, so the check below sees the price of one coin
  // whatever the purse held at first.
  const std::int64_t before = purse.Balance("reviveCoin");
  Press(*View<UI::SaveMePopup>(), "PopupRoot/ReviveButton");
  ASSERT_TRUE(Comes([] { return Time::Scale() == 1; }));
  EXPECT_FALSE(Runner().Health().IsDead());
  EXPECT_EQ(purse.Balance("reviveCoin"), before - 1);

  Game.Run(1);
  Fall();
  ASSERT_TRUE(Comes(&AsksWhetherToGetUp));
  // Leaves nothing for the second attempt. With 2 coins before, getting up costs 1, and the other
  // device's change of 1 - 2 = -1 takes the last one.
  const services::Json spent =
      ToJson(services::Change{.Currencies = {{"reviveCoin", 1 - before}}, .RequestId = "of the other"});
  // Asks the backend directly and not through the game's own economy service, so the purse on this
  // device is not part of the spending and can still believe in its coin when the button is
  // pressed.
  services::LocalService::Running()->Ask("change", spent, Service<services::NakamaSystem>().Session()->AuthToken);
  Game.Run(1);
  Press(*View<UI::SaveMePopup>(), "PopupRoot/ReviveButton");
  Game.Run(12);  // the offer ends meanwhile; the reason stays on the screen
  ASSERT_TRUE(View<UI::SaveMePopup>());
  EXPECT_TRUE(Runner().Health().IsDead());
  // The refused attempt also has to bring the purse to the backend's balance, 0, and not below it.
  EXPECT_EQ(purse.Balance("reviveCoin"), 0);
}

// The effects of three powers must play around the runner, stop when he falls and come back when
// he gets up. All three moments are checked with the same helper.
TEST_F(WholeRun, ShowsPowersAroundNobodyWhoHasFallen) {
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 2;
  ASSERT_TRUE(RunComes());
  constexpr int magnet = 5, shield = 101, oakShield = 206;
  for (const int power : {magnet, shield, oakShield}) Runner().ActivatePowerWithID(power);
  // Lets a second pass so that effects can start or fade, then collects the names of those that
  // play. Effects that still hang on the runner but have stopped do not count.
  const auto seen = [this] {
    Game.Run(1);
    std::set<std::string> names;
    for (const FX* effect : Runner().Owner().FindAllInChildren<FX>()) {
      if (effect->IsPlaying()) names.insert(effect->Name());
    }
    return names;
  };
  // A superset is asked for, so other effects may play around him too, but none of these three may
  // be absent.
  const auto powers = testing::IsSupersetOf({"magnet(Clone)", "Shielded", "AgainstObstacles"});
  EXPECT_THAT(seen(), powers);
  Fall();
  // A subset also admits the empty set: the spilled coins may have finished already, but no
  // power's effect may go on.
  EXPECT_THAT(seen(), testing::IsSubsetOf({"spilled(Clone)"})) << "those are his coins";
  ASSERT_TRUE(Comes(&AsksWhetherToGetUp));
  Press(*View<UI::SaveMePopup>(), "PopupRoot/ReviveButton");
  ASSERT_TRUE(Comes([] { return Time::Scale() == 1; }));
  EXPECT_THAT(seen(), powers);
}

TEST_F(WholeRun, HidesNobodyWhoGetsUpBehindAGuard) {
  ASSERT_TRUE(OfferToGetUpComes());
  Enemies::EnemyDirector& guards = *Enemies::EnemyDirector::Current();
  // Asks for the place before he gets up, so that a guard can be put next to it in advance.
  const Vec3 place = SafeGroundSearchUtility::FindSafeReviveLocation(Runner());
  // The guard stands 4 back along the track from where the runner will get up. The spawner needs a
  // segment and borrows that of the first spawn point, so the track must have one already.
  guards.RegisterNewSpawner(place - Runner().TrackLaneFollower()->Tangent() * 4.f, NoRotation,
                            AssetLink<Enemies::EnemyConfig>("guards/stander"),
                            *guards.GetAllSpawnPoints().front()->Segment);
  // The new guard is expected at the end of the list. The assertion also makes sure that he is
  // visible now, since otherwise his absence at the end would prove nothing.
  const Ref<Enemies::EnemyBody> guard = guards.ListAllEnemies().back();
  ASSERT_TRUE(guard && guard->Owner().ActiveInScene());

  Press(*View<UI::SaveMePopup>(), "PopupRoot/ReviveButton");
  ASSERT_TRUE(Comes([] { return !View<UI::SaveMePopup>() && !Runner().Health().IsDead(); }));
  EXPECT_FALSE(guard->Owner().ActiveInScene());
}

TEST_F(WholeRun, OffersToGetUpUnderTheMultiplierThatTheRunHasShown) {
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 2;
  ASSERT_TRUE(RunComes());
  // A fraction makes the shown text depend on how the number is rounded, so the HUD and the popup
  // agree only if both write it the same way.
  Runner().AddMiscScoreMultiplier(0.6f);
  Game.Run(1);
  // Reads the text on the screen and not the runner's value, because the two views are compared as
  // the player sees them.
  const auto shown = [](const UI::UIView& view, std::string_view multiplier) {
    return view.Owner().Child(multiplier)->FindInChildren<Label>()->Text();
  };
  const std::string before = shown(*View<UI::RunnerPawnHUD>(), "Distance/ScoreMultiplierText");
  Fall();
  ASSERT_TRUE(Comes(&AsksWhetherToGetUp));
  EXPECT_EQ(shown(*View<UI::SaveMePopup>(), "Multiplier/ScoreMultiplierText"), before);
}

// Stopping the timer may change what the popup shows. Half a second gives the layout time to
// react, and the button's centre must still be exactly where it was.
TEST_F(WholeRun, MovesNoButtonUnderTheFingerWhenALessonStopsTheCountdown) {
  ASSERT_TRUE(OfferToGetUpComes());
  const RectTransform& button =
      *View<UI::SaveMePopup>()->Owner().Child("PopupRoot/ReviveButton")->Find<RectTransform>();
  const Vec3 before = button.WorldCentre();
  View<UI::SaveMePopup>()->StopTimer();
  Game.Run(0.5);
  EXPECT_EQ(button.WorldCentre(), before);
}

TEST_F(WholeRun, OffersAVideoToGetUpAlsoToTheArrowKeys) {
  ASSERT_TRUE(OfferToGetUpComes());
  PressKey(Key::Enter);  // chooses the free offer
  ASSERT_TRUE(Comes([] { return Time::Scale() == 1; }));
  Game.Run(3);
  // Takes all revive coins away. With the free offer used and no coin left, the video is what
  // remains for getting up, so its button must be there after the next fall.
  const auto spent =
      Service<NakamaSystem>().Apply({.Currencies = {{"reviveCoin", -Service<EconomySystem>().Balance("reviveCoin")}}});
  ASSERT_TRUE(Comes([&] { return spent.Done(); }));
  Fall();
  ASSERT_TRUE(Comes(&AsksWhetherToGetUp));
  const SceneObject& video = *View<UI::SaveMePopup>()->Owner().Child("PopupRoot/Others/AdButton");
  ASSERT_TRUE(video.ActiveInScene());
  Game.Run(1);  // no key is meant for the runner any more
  // The first key goes down from the large button to the row of others, the second moves along it
  // to the video.
  PressKey(Key::DownArrow);
  PressKey(Key::RightArrow);
  // The golden slab marks the chosen button, so the sprite tells where the keys have led.
  EXPECT_EQ(video.Find<engine::Image>()->Sprite(), assets->Find<engine::Sprite>("ui/slabs/gold"));
}

// Arrow keys that were meant for steering must not move the choice on the popup. They count only
// after the player has let them rest for a moment.
TEST_F(WholeRun, LeavesTheChoiceToGetUpAloneWhileThePlayerStillSteers) {
  ASSERT_TRUE(OfferToGetUpComes());
  const auto* const choice = View<UI::SaveMePopup>()->Owner().FindInChildren<UI::GoldenChoice>();
  Game.Run(0.5);
  PressKey(Key::DownArrow);
  EXPECT_FALSE(choice->Chosen()) << "the key was meant for the runner";
  // Presses a key every 0.1 seconds, as one does who still tries to steer. Each press comes too
  // soon after the last to count, although the popup has been open for more than a second by the
  // end.
  for (int presses = 0; presses < 8; ++presses) {
    PressKey(presses % 2 == 0 ? Key::DownArrow : Key::LeftArrow);
    Game.Run(0.1);
  }
  EXPECT_FALSE(choice->Chosen()) << "it is still to get up";
  // Together with the 0.1 after the last press this makes at least 0.4 seconds of rest, and now
  // the same key is taken as a choice.
  Game.Run(0.3);
  PressKey(Key::DownArrow);
  EXPECT_TRUE(choice->Chosen());
}

TEST_F(WholeRun, HoldsNotesBackUntilTheSignsOfAForkAreRead) {
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 3;
  ASSERT_TRUE(RunComes());
  RunPlayer player(RunPlayer::IsCareful, 7);
  // Does two things at each call: it steers and heals the runner, and it tells whether the next
  // segment lies within 30 and has more than one successor, which means that a fork is coming.
  // Whoever stops calling it leaves the runner unsteered.
  const auto isBeforeFork = [&] {
    player.Think();
    Runner().PawnHealth().FullHeal();
    const Ref<TrackSegment> here = Runner().GetCurrentTrackSegment();
    return here && std::ranges::any_of(here->NextSegments(), [](const Ref<TrackSegment>& next) {
             return next && next->NextSegments().size() > 1 &&
                    Distance(next->Owner().Position(), Runner().Owner().Position()) < 30;
           });
  };
  ASSERT_TRUE(Comes(isBeforeFork, 120));
  auto& notes = *View<UI::RunnerPawnHUD>()->Owner().FindInChildren<UI::RunnerHUDNotificationsQueue>();
  notes.ShowNotificationBanner("Look there");
  // The note is asked for right before the fork and must wait in the queue.
  EXPECT_FALSE(notes.PlayingNotificationSequence());
  const auto isShown = [&] {
    // Its answer does not matter here; the call keeps the runner alive and on the road until the
    // fork is behind him and the note may come.
    isBeforeFork();  // runs on
    return notes.PlayingNotificationSequence();
  };
  EXPECT_TRUE(Comes(isShown, 20));
}

TEST_F(WholeRun, EndsWhenTheOfferToGetUpRunsOut) {
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 2;
  ASSERT_TRUE(RunComes());
  Fall();
  ASSERT_TRUE(Comes(&AsksWhetherToGetUp));
  // No button is pressed, so the end of the offer itself has to lead on to the result.
  EXPECT_TRUE(ResultComes());
}

TEST_F(WholeRun, ShowsTheResultOfWhoWouldNotGetUpAfterAVideo) {
  // The placement is configured before the hub comes, so the whole round is played with the video
  // in place.
  TestVideos::Provide(
      Game, {{"AdPlacement_AfterSaveMe", {{"category", "interstitial"}, {"adsPerSession", "1"}, {"enabled", "true"}}}});
  const auto* const ads = Ads::Find();
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 2;
  ASSERT_TRUE(RunComes());
  Fall();
  ASSERT_TRUE(Comes(&AsksWhetherToGetUp));
  scenes->FindByName("EndRunButton")->Find<Button>()->Click();
  // Reports the end of a video from another placement. The result must not take that for its own
  // signal and has to stay away for the next two seconds.
  ads->OnInterstitialDismissed("that of another place");
  EXPECT_FALSE(ResultComes(2));
  ads->OnInterstitialDismissed("AdPlacement_AfterSaveMe");
  // After the right signal the result has half a second, which leaves no room for showing the fall
  // a second time.
  EXPECT_TRUE(ResultComes(0.5)) << "his fall has been seen";
}

TEST_F(WholeRun, AsksNobodyWhoseGearHelpsHimUp) {
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 2;
  ASSERT_TRUE(RunComes());
  auto& gear = *Runner().Owner().Find<RunnerPawnInvincibilityAbility>();
  gear.SetupReviveAbility(RunnerPawnInvincibilityAbility::ReviveType::All, 1);
  gear.DecreaseReviveCount(Damage(1, {}, "Test"));
  Fall();
  ASSERT_TRUE(Comes([] { return !Runner().Health().IsDead(); }));
  EXPECT_FALSE(View<UI::SaveMePopup>());
  // Time has to run normally again before the second fall, so that it is a fall of its own and not
  // part of the first.
  ASSERT_TRUE(Comes([] { return Time::Scale() == 1; }));
  Fall();
  EXPECT_TRUE(Comes(&AsksWhetherToGetUp)) << "it helps once";
}

TEST_F(WholeRun, EndsInTheMouthOfWhoeverChasedTheRunner) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  // A raised danger level brings the chaser close; the second that follows gives it time to get
  // there.
  Enemies::EnemyGameplayManager::RaiseDangerLevel();
  Game.Run(1);
  // Both handles are taken while the run is alive, because the lifetime that leads to the chaser
  // is no longer active some time after the result has come.
  const Ref<SceneObject> runner = &Runner().Owner();
  const Ref<SceneObject> gharrow = &RunnerGameLifetime::Active()->Chaser()->Chaser()->Owner();
  Fall();
  ASSERT_TRUE(ResultComes());
  EXPECT_LT(Distance(runner->Position(), gharrow->Position()), 1);
}

TEST_F(WholeRun, BeginsWithAPerkForAVideo) {
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 3;
  ASSERT_TRUE(RunComes());
  ASSERT_TRUE(Comes([] { return View<UI::HeadStartBoosterPopup>() != nullptr; }));
  // Looks the popup up at each call and does not keep a pointer, since the offer is checked at
  // several moments and goes away in the end.
  const auto offer = [] { return View<UI::HeadStartBoosterPopup>()->Owner().Child("Offer")->Find<CanvasGroup>(); };
  IRunnerGameLifetime::ShowPerkChoicePopup();
  ASSERT_TRUE(Comes([] { return RunnerGameLifetime::Active()->InPerkChoiceMoment(); }));
  Game.Run(1.5);
  // The offer's view exists already but must be fully transparent until the choice of a perk is
  // over.
  EXPECT_EQ(offer()->Alpha(), 0) << "it would lie on the discarded cards";
  PressKey(Key::RightArrow);
  PressKey(Key::Enter);
  ASSERT_TRUE(Comes([] { return !RunnerGameLifetime::Active()->InPerkChoiceMoment() && Time::Scale() == 1; }));
  std::vector<std::shared_ptr<Power>> before, after;
  // Taken after the perk was chosen, so the perk itself does not count as the gift for the video.
  Runner().ActivePowers()->GetAllActivePowers(before);

  Game.Frames(2);  // the view has the focus by then
  // Sends press and release apart, with two frames after each, so that the game sees the key both
  // down and up.
  for (const bool down : {true, false}) {
    input->SendKey(Key::Escape, down, Time::Real());
    Game.Frames(2);
  }
  ASSERT_TRUE(Comes([] { return View<UI::PauseMenu>() && View<UI::PauseMenu>()->Shown(); }))
      << "back means the run, not the offer";
  Game.Frames(2);
  EXPECT_EQ(offer()->Alpha(), 0) << "it would stick out below the menu";
  Press(*View<UI::PauseMenu>(), "PausePanel/ResumeButton");
  ASSERT_TRUE(Comes([] { return !View<UI::PauseMenu>() && Time::Scale() == 1; }));
  // The offer must have outlived the pause, not merely have been hidden by it.
  ASSERT_TRUE(View<UI::HeadStartBoosterPopup>());
  Game.Frames(2);
  EXPECT_EQ(offer()->Alpha(), 1);

  Press(*View<UI::HeadStartBoosterPopup>(), "Offer/ShowAdButton");
  Game.Run(1);
  // The run stands still while the video plays.
  EXPECT_EQ(Time::Scale(), 0);
  ASSERT_TRUE(GoesOnAfterVideo());
  Runner().ActivePowers()->GetAllActivePowers(after);
  // The video gives exactly one power on top of those that were active before.
  EXPECT_EQ(after.size(), before.size() + 1);
  EXPECT_TRUE(Comes([] { return View<UI::HeadStartBoosterPopup>() == nullptr; }));
}

TEST_F(WholeRun, GearWithoutEnergyWorksAgainForAVideo) {
  using GearSystem::GearHelper;
  ASSERT_TRUE(HubComes());
  VNTPlayerData& player = *VNTPlayerData::Instance();
  player.TotalRuns = 3;
  const Task<> wearing =
      GearHelper::SetEquippedGear(player.GetCurrentRunnerInfo().value(), 0, GearHelper::GetOwnedGear().at(0));
  ASSERT_TRUE(Comes([&] { return wearing.Done(); }));
  // Takes away exactly as much energy as there is, so the run begins with gear that is worn but
  // has none.
  player.Wallet().ReduceCurrency(GearHelper::GearEnergyCurrencyID, GearHelper::GetGearEnergy());
  ASSERT_TRUE(RunComes());
  ASSERT_TRUE(Comes([] { return View<UI::GearEnergyRefillPromptView>() != nullptr; }));
  // The number of the power that the worn gear gives; its presence among the active powers tells
  // whether the gear works.
  const int purse = GearHelper::GetGearPower(*GearHelper::GetOwnedGear().at(0))->ID;
  EXPECT_FALSE(Runner().ActivePowers()->GetActivePowerByID(purse));

  Press(*View<UI::GearEnergyRefillPromptView>(), "Offer/ShowAdButton");
  Game.Run(1);
  ASSERT_TRUE(GoesOnAfterVideo());
  EXPECT_TRUE(Comes([] { return View<UI::GearEnergyRefillPromptView>() == nullptr; }));
  EXPECT_TRUE(Runner().ActivePowers()->GetActivePowerByID(purse));
  // The video fills the energy up to its cap, and the gear takes one for this run at once. With a
  // cap of 5, for example, 4 would be left.
  EXPECT_EQ(GearHelper::GetGearEnergy(), GearHelper::GearEnergyRefillCap - 1);
}

TEST_F(WholeRun, CountsTalentsThatWereLearnedInTheHub) {
  ASSERT_TRUE(HubComes());
  // The runner of the hub and that of the run are the same object, so this reference, taken before
  // the talents are learned, serves for both readings.
  const auto& strikes = *Runner().Owner().Find<PlayerDamageComponent>();
  const float damage = strikes.GetSlidingAttackDamage().RawValue();
  VNTPlayerData::Instance()->SetAcquiredTalentsIdsList({1, 2, 3, 4, 5, 6, 7, 8, 9, 10});
  ASSERT_TRUE(RunComes());
  // The talents must show in three different places: one more heart than the usual three, one more
  // damage and 8 percent more coins.
  EXPECT_EQ(Runner().PawnHealth().HitPointsRemaining(), 4);
  EXPECT_EQ(strikes.GetSlidingAttackDamage().RawValue(), damage + 1);
  EXPECT_EQ(Runner().Owner().Find<GetRunnerPawnCollectedCoins>()->CoinsIncreasePercentage, 8);
}

TEST_F(WholeRun, ScoresFromTheFirstStepAndMoreOnAHigherLevel) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(1);
  EXPECT_GT(IRunnerGameLifetime::CurrentRunMeters(), 10);
  // Each metre is worth at least one point from the beginning, so the score cannot lag behind the
  // distance.
  EXPECT_GE(Runner().GetScore(), IRunnerGameLifetime::CurrentRunMeters());
  EXPECT_LT(Runner().GetScoreMultiplier(), 2);
  Service<services::EconomySystem>().Grant({{"xp", 330}});  // enough for level 5
  // The level rises during the run, and the multiplier has to follow without a new start.
  EXPECT_TRUE(Comes([] { return Runner().GetScoreMultiplier() >= 2; }));
}

TEST_F(WholeRun, DealsPerksThatCameInTheHubAndThoseForThePetThatComesAlong) {
  ASSERT_TRUE(HubComes());
  const auto granted =
      Service<InventorySystem>().Grant({{"Perk_FriendlyFace", 1}, {"Perk_Treats", 1}, {"pet_lanternfly", 1}});
  // The test does not equip the pet; it waits until the backpack has done so after the grant.
  ASSERT_TRUE(Comes([&] { return granted.Done() && VNTPlayerData::Instance()->Backpack().GetEquippedPet(); }));
  ASSERT_TRUE(RunComes());
  ASSERT_TRUE(RunnerGameLifetime::Active()->ActivePet());
  // Compares item ids over the whole deck, so a perk counts as dealt wherever it lies in it.
  const auto isDealt = [](std::string_view id) {
    return std::ranges::any_of(RunnerGameLifetime::Active()->CurrentPerksDeck()->GetAllPerks(),
                               [id](const auto& perk) { return perk->Source.PerkDovuItemId() == id; });
  };
  EXPECT_TRUE(isDealt("Perk_FriendlyFace"));
  EXPECT_TRUE(isDealt("Perk_Treats"));
}

// Describes the runner at the start of two runs as one text each, and changes everything it can in
// between. Any leftover of the first run makes the texts differ, and the failure shows both, so
// the changed value can be read off.
TEST_F(WholeRun, BeginsWithoutWhatPowersDidInTheLastOne) {
  std::string begins[2];
  for (std::string& state : begins) {
    ASSERT_TRUE(HubComes());
    ASSERT_TRUE(RunComes());
    std::vector<std::shared_ptr<Power>> powers;
    Runner().ActivePowers()->GetAllActivePowers(powers);
    // Written before any power is activated, so the second text shows what the first run left
    // behind and nothing of its own powers.
    state = WhatPowersChange(Runner()) +
            Format(", hearts {0} of {1}, speed {2}, danger {3}, powers {4}", Runner().PawnHealth().HitPointsRemaining(),
                   Runner().PawnHealth().MaxHitPoints(), RoundToInt(Runner().Motor().GetNaturalRunnerSpeed()),
                   Enemies::EnemyGameplayManager::Instance()->DangerLevel(), powers.size());
    // Activates every row of the table, so a power that is added to the table later is covered
    // without a change here.
    for (const auto& row : PowersTable::Current()->Entries()) {
      Runner().ActivePowers()->ActivatePower(Power::CreateFrom(*row));
    }
    // Adds a power that raises a stored value of the run, in case no row of the table touches that
    // one.
    Runner().ActivePowers()->ActivatePower(Power::CreateFrom(*Powers::PowerStatsImporter::Deserialize(
        {.Name = "For the run", .ActivationType = "instant", .Stats = {{"$input + 1", "STORE_ExtraJumpCount"}}})));
    Game.Run(1);
    Fall();
    ASSERT_TRUE(ResultComes());
    Game.Run(2);
    Press(*View<UI::EndGameView>(), "MenuButton");
  }
  EXPECT_EQ(begins[0], begins[1]);
}

// Feeds a written script of keys and touches to the game at 60 frames a second until it is
// finished. Play comes before Step, so each frame sees the input that belongs to it.
static void Play(TestGame& game, std::string_view script) {
  InputScript keys = InputScript::Read(script);
  while (!keys.Finished()) {
    keys.Play(*input, *touchscreen, Time::Real());
    game.Step(1 / 60.0);
  }
}

TEST_F(WholeRun, IsLeftByTheKeysAlone) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(1);
  PressKey(Key::Escape);
  Game.Run(1);
  // Down and left reach the button that ends the run, the first Enter presses it, and the second
  // answers the question with its preselected choice, which is to stay.
  for (const Key key : {Key::DownArrow, Key::LeftArrow, Key::Enter, Key::Enter}) {  // at first Enter means to stay
    PressKey(key);
    Game.Run(0.5);
  }
  EXPECT_TRUE(RunnerGameLifetime::Active()->IsRunning());
  // Staying has let the run go on, so the pause menu has to be opened again.
  PressKey(Key::Escape);
  Game.Run(1);
  // The same way as before, but with one more step to the left before the last Enter, which moves
  // from staying to ending the run.
  for (const Key key : {Key::DownArrow, Key::LeftArrow, Key::Enter, Key::LeftArrow, Key::Enter}) {
    PressKey(key);
    Game.Run(0.5);
  }
  EXPECT_TRUE(ResultComes());
}

TEST_F(WholeRun, PausesAndTellsWhatTheRunnerCarries) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  for (const char* name : {"Power_Perk_OakShield", "Power_Perk_Magnet"}) {
    Runner().ActivePowers()->ActivatePower(Power::CreateFrom(*PowersTable::Current()->GetEntryByName(name)));
  }
  Game.Run(1.5);  // the hearts have been shown
  Play(Game, "0 key p");
  const auto hasFocus = [](UI::ViewId id) { return Service<UI::UIManager>().GetViewIdWithFocus() == id; };
  ASSERT_TRUE(Comes([&] { return hasFocus(UI::ViewId::PauseMenu); }));
  const UI::PauseMenu& menu = *View<UI::PauseMenu>();
  // One icon is expected for each of the two powers activated above.
  EXPECT_EQ(menu.Owner().Child("PausePanel/ActivePerks/Icons")->ChildCount(), 2);
  Press(menu, "PausePanel/Others/SettingsButton");
  ASSERT_TRUE(Comes([&] { return hasFocus(UI::ViewId::Options); }));
  Game.Run(0.5);
  Play(Game, "0 key escape");
  ASSERT_TRUE(Comes([&] { return hasFocus(UI::ViewId::PauseMenu); }));
  // Going back from the options leads to the menu and must not start the game again.
  EXPECT_EQ(Time::Scale(), 0);
  Press(menu, "PausePanel/ResumeButton");
  Game.Run(1);
  Play(Game, "0 key escape");
  // The escape key came one second after the resume button, in the middle of the countdown. Four
  // more seconds are enough for a countdown that had not been stopped to finish.
  Game.Run(4);
  EXPECT_EQ(Time::Scale(), 0) << "the back key stops the countdown, too";
  Press(menu, "PausePanel/ResumeButton");
  EXPECT_TRUE(Comes([] { return Time::Scale() == 1; }));
  Game.Run(0.2);
  // The hearts had been shown and hidden before the pause; after it they must be visible again for
  // the player to find his way back in.
  EXPECT_EQ(Runner().Owner().FindInChildren<RunnerHealthDisplay>()->HeartsVisible(), 3);
}

// Pauses twice and presses the same turn during each countdown. Early on, 1 second after Enter, it
// must have no effect; late, 2.5 seconds after Enter, it must be kept and carried out once time
// runs.
TEST_F(WholeRun, HearsWhatIsPressedInTheLastSecondOfTheCountdown) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(1);
  PressKey(Key::P);
  Game.Run(1);
  PressKey(Key::Enter);
  Game.Run(1);
  PressKey(Key::D);  // a swipe long before the corner does not count
  EXPECT_TRUE(Comes([] { return Time::Scale() == 1; }));
  Game.Run(0.5);
  // Still near the middle, so the early press was dropped.
  EXPECT_NEAR(Runner().Position().x, 0, 0.5);
  PressKey(Key::P);
  Game.Run(1);
  PressKey(Key::Enter);
  Game.Run(2.5);
  PressKey(Key::D);
  // Makes sure that the second press came while the game stood still, since otherwise it would be
  // an ordinary turn.
  EXPECT_EQ(Time::Scale(), 0);
  EXPECT_TRUE(Comes([] { return Time::Scale() == 1; }));
  Game.Run(0.5);
  EXPECT_GT(Runner().Position().x, 1);
}

// Replaces the pause view by a valid template with an empty root. This happens in the constructor,
// before the test body loads a scene, so the run finds a view without a menu in it.
struct WithoutPauseMenu : WholeRun {
  WithoutPauseMenu() { assets->AddText("ui/views/pause", R"({"type": "Template", "root": {}})"); }
};

TEST_F(WithoutPauseMenu, TheRunGoesOnAtOnce) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(0.5);
  Play(Game, "0 key p");
  ASSERT_TRUE(Comes([] { return Time::Scale() == 1; }));
  const float before = Runner().TotalDistanceRan();
  // The time scale alone does not show that the run goes on, so the distance has to grow as well.
  Game.Run(0.5);
  EXPECT_GT(Runner().TotalDistanceRan(), before);
}

TEST_F(WholeRun, DoesNotBeginByTheEnterThatAnswersAMessage) {
  ASSERT_TRUE(HubComes());
  const auto choice = UI::ShowMessage({.Text = "Delete it?", .Ok = "Yes", .Cancel = "No"});
  ASSERT_TRUE(Comes([] { return View<UI::PlaceholderPopup>() != nullptr; }));
  Game.Run(0.3);
  // Comes 0.3 seconds after the message appeared, which is too soon to be an answer. The same key
  // is accepted half a second later.
  Play(Game, "0 key enter");
  EXPECT_FALSE(choice.Done()) << "nobody can have read it";
  Game.Run(0.5);
  Play(Game, "0 key enter");
  EXPECT_TRUE(choice.Done());
  Game.Run(1);
  const auto notice = UI::ShowMessage({.Text = "Coming soon", .Ok = "All right"});
  Game.Run(1);
  Play(Game, "0 key enter");
  EXPECT_TRUE(notice.Done());
  Game.Run(3);
  // In the hub Enter also starts a run. After three seconds a run would have begun if one of the
  // presses had passed through the message to the button behind it.
  EXPECT_FALSE(RunnerGameLifetime::Active()->IsRunning());
}

TEST_F(WholeRun, GoesOnByEnterWhenAskedWhetherToEndIt) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(0.5);
  Play(Game, "0 key p");
  ASSERT_TRUE(Comes([] { return View<UI::PauseMenu>() && View<UI::PauseMenu>()->Shown(); }));
  Press(*View<UI::PauseMenu>(), "PausePanel/Others/EndRunButton");
  Game.Run(0.5);
  // No arrow key comes before it, so Enter takes the preselected answer, and that must be the one
  // that does no harm.
  Play(Game, "0 key enter");
  EXPECT_TRUE(Comes([] { return Time::Scale() == 1; }));
  EXPECT_FALSE(Runner().Health().IsDead());
}

TEST_F(WholeRun, CannotBePausedOnceTheRunnerHasFallen) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(0.5);
  Fall();
  Game.Run(0.2);
  Play(Game, "0 key escape");
  Game.Run(0.2);
  // The runner has fallen but the result is not there yet; a menu opened in this gap would hold up
  // the ending.
  EXPECT_FALSE(View<UI::PauseMenu>());
  EXPECT_TRUE(ResultComes());
}

TEST_F(WholeRun, ShowsTheRunnerBehindTheResultWithoutTheHeartsHeLost) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(0.5);
  const auto& hearts = *Runner().Owner().FindInChildren<RunnerHealthDisplay>();
  Fall();
  // The hearts must have been seen first. Otherwise a display that does not work at all would
  // satisfy the check for 0 below.
  EXPECT_TRUE(Comes([&] { return hearts.HeartsVisible() == 3; }));
  ASSERT_TRUE(ResultComes());
  EXPECT_EQ(hearts.HeartsVisible(), 0);
}

TEST_F(WholeRun, TakesARestingFingerAndAKeyThatIsHeldInTheAirForAHold) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(0.5);
  int holds = 0;
  GameEventSystem::ListenFor(CoreEvents::BeginHoldGesture, [&](const IGameEventData*) { ++holds; });
  // Of two held keys one counts. The first press makes the runner jump, and the second begins 0.4
  // seconds after the start, when he is still in the air.
  Play(Game, "0 key w for 0.3\n0.4 key w for 0.2");  // the second press comes in the air
  EXPECT_EQ(holds, 1);
  // A finger that rests in one place for half a second is the other way to hold, and it adds one
  // to the count.
  Play(Game, "0 hold 50 40 for 0.5");
  EXPECT_EQ(holds, 2);
}

TEST_F(WholeRun, GivesTheChosenRunnerItsTraits) {
  ASSERT_TRUE(HubComes());
  const auto granted = Service<InventorySystem>().Grant({{"character_ilvessa", 1}});  // a runner who can glide
  ASSERT_TRUE(Comes([&] { return granted.Done(); }));
  VNTPlayerData::Instance()->SetCurrentRunnerId("character_ilvessa");
  ASSERT_TRUE(RunComes());
  Game.Run(0.5);
  // Gliding shows as a lower gravity scale, so the ordinary value is read first, before the jump.
  const float weight = Runner().Motor().GravityScale();
  InputScript jump = InputScript::Read("0 key w for 0.7");
  // Plays one frame of the script at each call and then looks at the runner. The wait below lasts
  // as long as the key is held, because the glide must begin within that time.
  const auto glides = [&] {
    jump.Play(*input, *touchscreen, Time::Real());
    return Runner().Motor().GravityScale() < weight;
  };
  EXPECT_TRUE(Comes(glides, 0.7));
}

// Stands in as an analytics service and keeps what it is told. Events holds the latest parameters
// under each event's name, while Steps keeps every reported step in order, repeats included.
struct HeardAnalytics final : Analytics::IAnalyticsService {
  std::map<std::string, std::map<std::string, std::string>> Events;  // latest parameters of each event
  std::vector<std::string> Steps;  // steps of a new player's start, as reported
  void SetUserProperty(std::string_view, std::string_view) override {}
  void LogEvent(const Analytics::AnalyticsEvent& event) override {
    const auto fields = event.GetEventParams();
    // Replaces the whole map of this event, so no field of an earlier event with the same name
    // remains in it.
    auto& told = Events[event.EventName()] = {fields.begin(), fields.end()};
    if (event.EventName() == "ftue_step") Steps.push_back(told["step_name"]);
  }
};

TEST_F(WholeRun, TellsHowTheRunnerGotUpAndWhatThePlayerSawLast) {
  const auto told = std::make_shared<HeardAnalytics>();
  Analytics::AnalyticsServiceManager::Instance().RegisterService(told);
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 2;
  ASSERT_TRUE(RunComes());
  Fall();
  ASSERT_TRUE(Comes(&AsksWhetherToGetUp));
  Press(*View<UI::SaveMePopup>(), "PopupRoot/ReviveButton");
  ASSERT_TRUE(Comes([] { return Time::Scale() == 1; }));
  EXPECT_EQ(told->Events["save_me"]["revive_type"], "Free");
  EXPECT_EQ(told->Events["save_me"]["death_reason"], "Test");

  // Points that arrive right before the pause must be in the reported score. The expected value is
  // read directly after them, before the menu opens.
  Service<ScoreKeeper>().UpdateScore(MetricType::Enemies, 150);  // at the moment when the pause begins
  const int score = Service<ScoreKeeper>().CurrentScore;
  View<UI::RunnerPawnHUD>()->GamePaused();
  ASSERT_TRUE(Comes([] { return View<UI::PauseMenu>() && View<UI::PauseMenu>()->Shown(); }));
  Press(*View<UI::PauseMenu>(), "PausePanel/Others/EndRunButton");
  Press(*View<UI::PauseMenu>(), "ComfirmExitPopup/Buttons/Confirm");
  ASSERT_TRUE(ResultComes());
  // The result may be visible before the event is sent, so the event is waited for and not merely
  // looked up.
  ASSERT_TRUE(Comes([&] { return told->Events.contains("end_run"); }));
  EXPECT_EQ(told->Events["end_run"]["score"], std::to_string(score));
  EXPECT_EQ(told->Events["end_run"]["reason"], "End Run Button");
}

TEST_F(WholeRun, TellsHowFarANewPlayerComes) {
  const auto told = std::make_shared<HeardAnalytics>();
  Analytics::AnalyticsServiceManager::Instance().RegisterService(told);
  // One row for each run, in the exact order in which the steps have to be reported.
  const std::vector<std::string> expected[] = {
      {"end_of_run_screen", "die_in_first_run", "first_end_run_screen", "hit_continue_end_first_run"},
      {"start_second_run", "second_end_run_screen", "hit_continue_end_second_run"}};
  for (const auto& steps : expected) {
    ASSERT_TRUE(HubComes());
    // Compares addresses: the first row lies at the start of the array, so the value is 0 for the
    // first run and 1 for the second.
    CustomMetaData::CustomMetaDataSystem::Instance()->SetInt("firstRunFTUE", &steps == expected ? 0 : 1);
    // Drops what was reported up to here, so that each round is compared with its own row alone.
    told->Steps.clear();
    ASSERT_TRUE(RunComes());
    RunnerGameLifetime::Active()->HandlePauseMenuExitButtonClicked();
    ASSERT_TRUE(ResultComes());
    Game.Run(1);
    Press(*View<UI::EndGameView>(), "MenuButton");
    // The last step belongs to the press of the button, so the comparison waits until the result
    // has gone.
    ASSERT_TRUE(Comes([] { return !View<UI::EndGameView>(); }));
    EXPECT_EQ(told->Steps, steps);
  }
}

TEST_F(WholeRun, OffersTheOtherSideOfTheSeasonInItsResultAndCountsItForThisRun) {
  const auto told = std::make_shared<HeardAnalytics>();
  Analytics::AnalyticsServiceManager::Instance().RegisterService(told);
  ASSERT_TRUE(HubComes());
  // Gives the experience for the level that opens the season, and the gems to pay for its other
  // side.
  const auto given = Service<NakamaSystem>().Apply({.Currencies = {{"xp", 330}, {"gems", 300}}});
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::LevelUp; }));
  ASSERT_TRUE(Comes([this] { return LooksAt(UI::ViewId::MainHub); }, 60)) << "its level opens the season";
  ASSERT_TRUE(RunComes());
  ASSERT_TRUE(Comes([] { return Runner().TotalDistanceRan() > 45; }));
  Fall();
  ASSERT_TRUE(ResultComes());
  Game.Run(3);
  const SceneObject& row = *Screen().Child("Panel/ExperienceRow");
  const auto& levels = Service<AccountLevel::AccountLevelService>();
  const int before = levels.PlayerAccumulatedExperience();
  // The button shows the experience with the other side and the row the experience without it, so
  // 150 against 100 would promise 50 more. A button without a readable number counts as 0 and
  // fails the next check.
  const int more = ParseNumber<int>(row.Child("SeasonButton/Text")->Find<Label>()->Text()).value_or(0) -
                   ParseNumber<int>(row.Child("ValueText")->Find<Label>()->Text()).value_or(0);
  EXPECT_GT(more, 0);
  Tap(*row.Child("SeasonButton"));
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::BattlePassPurchasePopup; }));
  Game.Run(0.7);
  PressKey(Key::Enter);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::RewardsPopup; }));
  ASSERT_TRUE(Comes([this] { return LooksAt(UI::ViewId::EndGame); }, 30));
  EXPECT_FALSE(row.Child("SeasonButton")->ActiveItself());
  // The purchase must pay the promised difference for this run, neither more nor less.
  EXPECT_TRUE(Comes([&] { return levels.PlayerAccumulatedExperience() == before + more; }));
  EXPECT_EQ(told->Events["endofrun_purchase"]["battle_pass_purchased"], "True");
  // The same run id in both events ties the purchase to the run that has just ended.
  EXPECT_EQ(told->Events["endofrun_purchase"]["run_id"], told->Events["end_run"]["run_id"]);
  Game.Run(0.5);
  Tap(*Screen().Child("MenuButton"));
  EXPECT_TRUE(HubComes());
}

TEST_F(WholeRun, PaysForTheLastChainOfCoinsAndRecordsWhatItPays) {
  ASSERT_TRUE(HubComes());
  const int before = VNTPlayerData::Instance()->Wallet().GetCurrencyAmount("coins");
  ASSERT_TRUE(RunComes());
  auto& chain = *Runner().Owner().Find<GetRunnerPawnCollectedCoins>();
  // With 50 percent more, the 10 coins picked up below are worth 15.
  chain.CoinsIncreasePercentage = 50;
  for (int i = 0; i < 10; ++i) chain.AddToCollectedCoins(1);
  RunnerGameLifetime::Active()->HandlePauseMenuExitButtonClicked();
  // Both this coin and the 500 come after the end of the run and must not count. The sum stays 15,
  // where 16 or 515 would mean that one of them slipped in.
  Runner().OnCoinPickUp(1);  // a coin that was still flying to the runner
  RunnerGameLifetime::Active()->AddCoins(500);  // as a power that pays late
  ASSERT_TRUE(ResultComes());
  Game.Run(1);
  // The game state, the wallet and the public record are filled on different ways and must agree
  // on the same 15.
  EXPECT_EQ(GameState::Instance()->CurrentRunCollectedCoins(), 15) << "what the screen counts is what was paid";
  EXPECT_EQ(VNTPlayerData::Instance()->Wallet().GetCurrencyAmount("coins"), before + 15);
  EXPECT_EQ(*Lookup(Service<services::StatsSystem>().PublicStats(), "MostCoins"), 15);
}

TEST_F(WholeRun, PaysOnceWhatPowersOwe) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  const int before = RunnerGameLifetime::Active()->CoinsCollectedThisRun();
  for (const char* effect : {"STORE_QueuedCoinsToGive", "MOD_QueuedCoinsToGive"}) {
    Runner().ActivePowers()->ActivatePower(Power::CreateFrom(*Powers::PowerStatsImporter::Deserialize(
        {.Name = effect, .ActivationType = "permanent", .Stats = {{"500", effect}}})));
    Game.Run(0.2);
  }
  // Two effects owe 500 each, so 1000 are due. The other 100 leave room for coins that the runner
  // picks up meanwhile, while paying either effect twice would add 1500.
  EXPECT_LT(RunnerGameLifetime::Active()->CoinsCollectedThisRun(), before + 1100);
}

TEST_F(WholeRun, BeginsInTheSameLandAfterTheFirstOneWasCutOff) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(3);
  const std::string land = RunnerGameLifetime::Active()->GetCurrentTrackLayoutNode()->SegmentThemeAddressableKey;
  // Restarts the game in the middle of the run, with neither a fall nor a result, so the land must
  // have been saved earlier or at the shutdown.
  Game.Restart();
  EXPECT_EQ(PlayerPrefsPlus::GetString("LastDeathTheme"), land);
}

TEST_F(WholeRun, KeepsWhatWasWonUntilTheWindowIsClosed) {
  ASSERT_TRUE(HubComes());
  const int before = VNTPlayerData::Instance()->Wallet().GetCurrencyAmount("coins");
  ASSERT_TRUE(RunComes());
  Game.Run(3);
  RunnerGameLifetime::Active()->AddCoins(40);
  // Coins and score are read right before the restart, with no frame in between in which they
  // could still grow.
  const int coins = RunnerGameLifetime::Active()->CoinsCollectedThisRun();
  const int score = Service<ScoreKeeper>().CurrentScore;
  Game.Restart();
  ASSERT_TRUE(Comes([] { return scenes->Active().Name() == "Title" && !Service<ISceneLoader>().IsLoading(); }));
  Game.Run(1);
  EXPECT_GE(coins, 40);
  EXPECT_EQ(VNTPlayerData::Instance()->Wallet().GetCurrencyAmount("coins"), before + coins);
  // The score becomes the high score because the profile has no higher one yet.
  EXPECT_EQ(HighScore::Get(), score);
}

TEST_F(WholeRun, IsPaidAsItEndsAndLeavesNothingBehindWhenAnotherSceneComes) {
  ASSERT_TRUE(HubComes());
  const int before = VNTPlayerData::Instance()->Wallet().GetCurrencyAmount("coins");
  const auto& levels = Service<AccountLevel::AccountLevelService>();
  ASSERT_TRUE(RunComes());
  Game.Run(8);
  auto& run = *RunnerGameLifetime::Active();
  run.AddCoins(40);
  const int coins = run.CoinsCollectedThisRun();
  run.HandleEndRun();
  // No frame passes between the end of the run and this check, so the coins must be paid within
  // the call itself. The experience below gets half a second.
  EXPECT_EQ(VNTPlayerData::Instance()->Wallet().GetCurrencyAmount("coins"), before + coins);
  Game.Run(0.5);
  EXPECT_GT(levels.PlayerAccumulatedExperience(), 0);

  // The result is loading.
  ASSERT_TRUE(Comes([] { return !scenes->FindAll<UI::EndGameView>().empty(); }));
  // The view is already in memory but not yet the current one. This is the moment at which another
  // scene could leave it behind.
  ASSERT_FALSE(View<UI::EndGameView>());
  Service<ISceneLoader>().LoadAndActivateScene("ExplorationScoutMode", true);
  EXPECT_TRUE(HubComes());
  EXPECT_TRUE(scenes->FindAll<UI::EndGameView>().empty());
}

TEST_F(WholeRun, ShakesTheHazardMeterWhenAMoveCracksTheIce) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(0.5);
  const SceneObject& meter = *scenes->FindByName("PoisonMeter");
  const Vec3 place = meter.LocalPosition();
  const auto away = [&] { return glm::length(meter.LocalPosition() - place); };
  Runner().ActivateIceHazardEffects();
  float furthest = 0;
  for (int move = 0; move < 2; ++move) {
    Runner().AddToActionsToBreakIce(1);
    for (int frame = 0; frame < 20; ++frame) {
      Game.Frames(1);
      // A shake passes through its resting place again and again, so the largest distance over all
      // frames is kept instead of that of one frame.
      furthest = std::max(furthest, away());
    }
  }
  EXPECT_GT(furthest, 3);
  Game.Run(1.2);
  // The meter must come to rest where it was, even though the second move began while the first
  // shake may still have been going on.
  EXPECT_LT(away(), 0.01f);
}

TEST_F(WholeRun, TellsHowToGetOutOfTheIceUntilOneIsOut) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(0.5);
  const SceneObject& note = *View<UI::RunnerPawnHUD>()->Owner().Child("IceNote");
  EXPECT_FALSE(note.ActiveInScene());
  // The note follows the runner's state in the ice, so it is switched by the two calls on the
  // runner and checked two frames after each.
  Runner().ActivateIceHazardEffects();
  Game.Frames(2);
  EXPECT_TRUE(note.ActiveInScene());
  EXPECT_EQ(note.Child("Text")->Find<Label>()->Text(), "Move to break the ice!");
  Runner().DeactivateIceHazardEffects();
  Game.Frames(2);
  EXPECT_FALSE(note.ActiveInScene());
}

TEST_F(WholeRun, SaysThatTheRoadIsNotReadyAndTriesAgain) {
  // Replaces the run's scene by one that holds its lifetime and nothing else, neither a track nor
  // a runner. This is done before anything is awaited, and HubComes is not used because the road
  // cannot get ready.
  assets->AddText("scenes/runner", R"({"type": "Scene", "roots": [{"name": "Run", "components": [
    {"type": "RunnerGameLifetime", "GameState": "session/game_state"}]}]})");
  const auto notice = [] { return View<UI::PlaceholderPopup>(); };
  ASSERT_TRUE(Comes(notice));
  Game.Run(0.5);
  notice()->ClosePopup(true);
  EXPECT_TRUE(Comes([&] { return !notice(); }));
  // After the message has been closed it must come a second time, which shows that the game has
  // tried again and not given up.
  EXPECT_TRUE(Comes(notice));
}

}  // namespace
}  // namespace Vantor
