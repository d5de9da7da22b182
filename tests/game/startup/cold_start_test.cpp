/*
 * Runs the application's start against a local backend, lets requests, answers, files or assets
 * fail at a chosen moment, and checks that the start gets through by itself or asks the player and
 * can go on from there. Faults come from switches of the local service, from a FaultyBackend
 * registered in its place, or from files and assets that are replaced before the start reads them.
 * The moment matters: the fixture stops as soon as the service locator exists, and tests wait for
 * a certain state before they set a fault, because a fault hits whichever request comes next.
 */
#include <gmock/gmock.h>

#include "engine/data/assets.h"
#include "engine/input/input.h"
#include "engine/input/input_script.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "engine/storage/files.h"
#include "engine/storage/preferences.h"
#include "engine/storage/replaced_assets.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "framework/boot/application_lifetime.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/account/session/game_coordinator.h"
#include "game/ads/applovin_initializer.h"
#include "game/analytics/event_journal.h"
#include "game/hub/exploration_controller.h"
#include "game/powers/powers_table.h"
#include "game/startup/gates/legal_age_gate_popup.h"
#include "game/startup/gates/privacy_consent.h"
#include "game/startup/splash_screen_popup_prompt.h"
#include "game/track/planning/track_system_configuration.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/popups/placeholder_popup.h"
#include "services/backend/store_system.h"
#include "services/local/database_file.h"
#include "services/local/local_service.h"
#include "startup/asked_before.h"
#include "storage/trouble.h"

namespace Vantor {
namespace {

// The first start of a new player, with a backend that can fail from the first request on.
struct ColdStart : testing::Test {
  // The game is a member and so is already built when this body runs, but the age has to be
  // written before its first frame. The loop ends in the first frame that has a locator, and the
  // backend is registered before the start goes on to look for it.
  ColdStart() {
    AskedBefore();
    while (!ServiceLocator::Exists()) game.Frames(1);
    Services().Register(std::shared_ptr<Connection>(ConnectToBackend()));
  }
  static LocalService& Backend() { return *LocalService::Running(); }
  static bool Ready() { return ApplicationLifetime::Instance()->IsApplicationReady(); }
  static bool Asks() {  // whether a question is on the screen
    return scenes->FindAny<SplashScreenPopupPrompt>() || scenes->FindAny<UI::PlaceholderPopup>();
  }
  template <class F>
  void Until(F there, double seconds) {
    // Counts 60 frames to a second, so 2 seconds are at most 120 frames. The condition is asked
    // before each frame, and nothing runs if it already holds. A timeout marks the test as failed
    // but does not end it, so the lines after the call still run.
    for (int frame = 0; frame < seconds * 60 && !there(); ++frame) game.Frames(1);
    EXPECT_TRUE(there());
  }

  TestGame game{{.FirstScene = "Application"}};
};

TEST_F(ColdStart, TellsThatThereIsNoConnectionUntilThereIsOne) {
  Backend().SetOnline(false);
  Until(&Asks, 2);
  // The start must not get ready later on either, while there is still no connection.
  game.Run(3);
  EXPECT_FALSE(Ready());
  Backend().SetOnline(true);
  Until(&Ready, 5);
  // The notice has to go away by itself, as the test does not close it.
  EXPECT_FALSE(Asks());
}

TEST_F(ColdStart, AsksTheAgeOnceAndKnowsChildrenOnlyAsChildren) {
  // Takes back half of what AskedBefore has set, so that the question comes after all.
  preferences->SetInt("SetAge", 0);
  Analytics::SetSharesEvents(true);  // an adult's answer that is still on the device
  const auto popup = [] { return scenes->FindAny<UI::LegalAgeGatePopup>(); };
  Until(popup, 2);
  game.Run(0.5);
  popup()->UpdateAgeValue(12);
  scenes->FindByName("AcceptButton")->Find<Button>()->Click();
  Until(&Ready, 5);
  // The answer was 12, yet 1 is what both places keep: that the player is a child, but not how
  // old.
  EXPECT_EQ(preferences->GetInt("ReportedAge"), 1);
  EXPECT_EQ(CustomMetaData::CustomMetaDataSystem::Instance()->GetInt("AgeValue"), 1);
  EXPECT_EQ(CustomMetaData::CustomMetaDataSystem::Instance()->GetString("CCPAConsent"), "DoNotSell");
  EXPECT_FALSE(Analytics::SharesEvents());
  // The second start has only what the device has kept, and must get ready from it without asking.
  game.Restart();
  game.Run(3);
  EXPECT_FALSE(popup());
  EXPECT_TRUE(Ready());
}

TEST_F(ColdStart, AsksWhereTheLawWantsItWhetherThePlayerSharesHowHePlays) {
  // The flag is exchanged as plain text, so the spelling here has to match the file to the space.
  // ReloadCatalogue follows, for the backend to take the changed file in.
  ReplaceAsset("services/flags.json",
               Replace(*ReadAsset("services/flags.json"), R"("is_ccpa_region": false)", R"("is_ccpa_region": true)"));
  Backend().ReloadCatalogue();
  Analytics::SetSharesEvents(true);  // another player's answer that is still on the device
  const auto popup = [] { return scenes->FindAny<CCPAPopupPrompt>(); };
  Until(popup, 5);
  game.Run(0.5);
  // As long as the question is open, the old answer must not count, neither for analytics nor for
  // ads.
  EXPECT_FALSE(Analytics::SharesEvents());
  EXPECT_FALSE(Ads::Find()) << "videos would be loaded without the answer";
  scenes->FindByName("ConfirmButton")->Find<Button>()->Click();
  Until(&Ready, 5);
  EXPECT_TRUE(Analytics::SharesEvents());
  game.Restart();
  game.Run(3);
  EXPECT_FALSE(popup());
  EXPECT_TRUE(Analytics::SharesEvents());
}

TEST_F(ColdStart, GoesOnWithoutPowersAndTheirVariables) {
  // Renaming the key takes the variables away and leaves the file valid, while the powers become
  // an empty object. Getting ready in time is the whole test.
  ReplaceAsset("services/flags.json", Replace(*ReadAsset("services/flags.json"), "RavAdod-PowerVariables", "Slip"));
  ReplaceAsset("services/powers.json", "{}");
  Backend().ReloadCatalogue();
  Until(&Ready, 5);
}

TEST_F(ColdStart, TakesTheRoadThatTheCommandLineNames) {
  assets->AddText("track/roads/own",
                  R"({"type": "TrackSystemConfiguration", "OrchestratorConfig": "track/roads/first_run"})");
  // Has to be written before the start reads its command line, for which the fixture has stopped
  // early enough.
  WriteFile(game.DataFolder() / "NembraCommandLine.txt", "-SessionTrackSystemConfigurationOverride track/roads/own");
  Until(&Ready, 5);
  const auto& road = ExplorationController::DefaultTrackSystemConfiguration;
  EXPECT_EQ(road, assets->Find<TrackSystemConfiguration>("track/roads/own"));
  // The orchestrator has to come from the same road, so that the two never belong to different
  // ones.
  EXPECT_EQ(ExplorationController::DefaultTrackOrchestratorConfiguration, road->OrchestratorConfig);
}

TEST_F(ColdStart, WaitsForASlowBackend) {
  // Requests that wait for each other add up their half seconds, hence 20 seconds instead of 5.
  Backend().Delay = 0.5;
  Until(&Ready, 20);
}

TEST_F(ColdStart, LoadsThePurseAsSoonAsTheBackendAnswers) {
  const auto signedIn = [] {
    // Resolve comes after Contains, since the system is registered only in the course of the
    // start.
    return Services().Contains<NakamaSystem>() && Services().Resolve<NakamaSystem>().IsInitialized();
  };
  Until(signedIn, 5);
  // The connection is cut right after the sign-in, while the purse is still to be fetched. The 100
  // coins at the end show that it was fetched later.
  Backend().SetOnline(false);
  Until(&Asks, 5);  // asks for a connection
  EXPECT_FALSE(Ready());
  Backend().SetOnline(true);
  Until(&Ready, 5);
  EXPECT_FALSE(Asks());
  EXPECT_EQ(VNTPlayerData::Instance()->Wallet().Coins(), 100);
}

TEST_F(ColdStart, LetsThePlayerPlayWhileHisPurseIsStillToCome) {
  Until([] { return Services().Contains<InventorySystem>(); }, 5);
  const auto& inventory = Services().Resolve<InventorySystem>();
  Until([&] { return !inventory.Catalog().empty(); }, 5);
  // Set only once the catalogue is there. Any earlier, the three refusals would be used up by
  // other requests.
  Backend().RefuseRequests = 3;  // fails the requests for wallet, achievements and statistics
  Until(&Ready, 2);
  auto& purse = VNTPlayerData::Instance()->Wallet();
  auto& levels = Services().Resolve<AccountLevel::AccountLevelService>();
  EXPECT_EQ(purse.Coins(), 0);
  // These coins are earned on top of an empty purse. When the real one arrives with 100, both have
  // to be added: 100 + 5 = 105, where overwriting would give 100 or 5.
  purse.AddCoins(5);
  levels.ApplyRunExperience(100);
  game.Run(5);
  EXPECT_EQ(purse.Coins(), 105);
  EXPECT_EQ(levels.PlayerAccumulatedExperience(), 10);
  // After the restart the purse is loaded anew, so 105 shows that the early coins have been
  // stored.
  game.Restart();
  Until(&Ready, 5);
  EXPECT_EQ(VNTPlayerData::Instance()->Wallet().Coins(), 105);
}

TEST_F(ColdStart, LetsThePlayerTryAgainAfterARefusedSignIn) {
  Backend().RefuseRequests = 4;
  // How many questions four refusals lead to is left open. Each round waits for the end or for a
  // question, closes whichever kind is there, and 20 answers are the limit.
  for (int answers = 0; answers < 20 && !Ready(); ++answers) {
    Until([] { return Ready() || Asks(); }, 20);
    if (auto* notice = scenes->FindAny<SplashScreenPopupPrompt>()) notice->ClosePopup();
    if (auto* message = scenes->FindAny<UI::PlaceholderPopup>()) message->ClosePopup(true);
    // Gives the closed question time to go, so that the next round does not take it for a new one.
    game.Run(0.5);
  }
  EXPECT_TRUE(Ready());
}

TEST_F(ColdStart, DoesNotBeginWithoutPowers) {
  // Stretches each request over several frames, so that the test can step in between the end of
  // one sign-in and the answer to the next.
  Backend().Delay = 0.1;
  Until(
      [] {
        const ServiceLocator& services = Services();
        return services.Contains<GameCoordinator>() &&
               services.Resolve<GameCoordinator>().CurrentAuthProviderType() != AuthProviderType::None;
      },
      5);
  Backend().RefuseRequests = 1;  // fails the sign-in to live operations
  Until(&Ready, 10);
  // Ready has to mean that the powers have come in spite of the refusal, not that the start went
  // on without them.
  EXPECT_TRUE(PowersTable::Current()->GetEntryByName("Power_Perk_Magnet"));
}

TEST_F(ColdStart, AsksForEachLiveFlagIfTheRequestForAllHasFailed) {
  Backend().Delay = 0.1;
  Until(
      [] {
        const ServiceLocator& services = Services();
        return services.Contains<StoreSystem>() && services.Resolve<StoreSystem>().IsInitialized();
      },
      10);
  Backend().RefuseRequests = 1;  // fails the request for flags, which follows that for the nest
  Until([] { return Ready() || Asks(); }, 30);
  // One failed request has to be made good without troubling the player.
  EXPECT_FALSE(Asks());
  EXPECT_TRUE(PowersTable::Current()->GetEntryByName("Power_Perk_Magnet"));
}

TEST_F(ColdStart, AsksForThePlayersRecordsUntilTheyCome) {
  Until([] { return CustomMetaData::CustomMetaDataSystem::Instance() != nullptr; }, 5);
  Backend().RefuseRequests = 3;
  Until([] { return Ready() || Asks(); }, 30);
  EXPECT_FALSE(Asks());
  // The number goes down with each refusal, so 0 shows that all three were met and got over.
  EXPECT_EQ(Backend().RefuseRequests, 0);
}

// A shared backend that answers one kind of request with nothing, or not at all.
struct FaultyBackend final : Connection {
  FaultyBackend(std::string procedure, bool isAnswered) : Fails(std::move(procedure)), IsAnswered(isAnswered) {}
  const std::string& Name() const override { return Real->Name(); }
  // Claims to be online, so that the fault shows in the request itself and not as a missing
  // connection.
  bool Online() const override { return true; }
  bool IsShared() const override { return true; }
  // Passes other procedures on to the real backend. The arguments are taken by value because a
  // coroutine can go on after the caller's own variables are gone. Being one, it also hands the
  // exception to whoever awaits the answer.
  Task<Json> Ask(std::string procedure, Json arguments, std::string token) override {
    if (procedure != Fails) co_return co_await Real->Ask(std::move(procedure), std::move(arguments), std::move(token));
    ++Asked;
    if (!IsAnswered) throw Unreachable("No answer");
    co_return Json::object();
  }
  // Can be changed while the game runs: a name that is never asked for, such as "nothing", mends
  // the backend.
  std::string Fails;
  bool IsAnswered;
  int Asked = 0;
  std::shared_ptr<Connection> Real{ConnectToBackend()};
};

// Restarts and registers the faulty backend at the same early moment as the fixture does. The
// locator and the test share it, so the test can still change Fails and read Asked afterwards.
static std::shared_ptr<FaultyBackend> RestartWith(TestGame& game, std::string fails, bool isAnswered) {
  game.Restart();
  while (!ServiceLocator::Exists()) game.Frames(1);
  const auto backend = std::make_shared<FaultyBackend>(std::move(fails), isAnswered);
  Services().Register<Connection>(backend);
  return backend;
}

TEST_F(ColdStart, HasPowersThoughLiveOperationsFailedUntilThePlayerTriedAgain) {
  // The fixture has got no further than the locator, so there are no flags from an earlier start
  // to fall back on and the player has to be asked.
  const auto backend = RestartWith(game, "flags", false);
  Until(&Asks, 30);
  backend->Fails = "nothing";
  scenes->FindAny<SplashScreenPopupPrompt>()->ClosePopup();
  Until(&Ready, 5);
  EXPECT_TRUE(PowersTable::Current()->GetEntryByName("Power_Perk_Magnet"));
}

TEST_F(ColdStart, NeedsNoAnswerToEachRequestIfTheGameHasStartedBefore) {
  // A complete start comes first, so that the device has something to go on with.
  Until(&Ready, 5);
  for (const auto& [procedure, isAnswered] :
       {std::pair("flags", true), std::pair("updateStats", false), std::pair("account", false)}) {
    SCOPED_TRACE(procedure);
    game.Run(1);  // until the flags are saved
    const auto backend = RestartWith(game, procedure, isAnswered);
    Until(&Ready, 5);
    EXPECT_TRUE(PowersTable::Current()->GetEntryByName("Power_Perk_Magnet"));
    game.Run(20);
    // More than 0 shows that the fault was met at all, and fewer than 10 in these 20 seconds that
    // the attempts keep a distance.
    EXPECT_GT(backend->Asked, 0);
    EXPECT_LT(backend->Asked, 10) << "without pauses";
  }
}

TEST_F(ColdStart, TellsThatThereIsNoRoomToSaveBeforeThePlayerEarnsAnything) {
  {
    // The disk is full only as long as this object lives. The end of the block makes room again
    // before the key answers the message.
    const FullDisk disk(100'000);
    Until(&Asks, 5);
    const SceneObject* const message = scenes->FindByName("MessageNext");
    EXPECT_THAT(message->Find<Label>()->Text(), testing::HasSubstr("no room"));
  }
  InputScript key = InputScript::Read("0.5 key enter");  // as fast as one can read
  // At 60 frames a second the key is due after 30 frames, so 40 are enough to include it.
  for (int frame = 0; frame < 40; ++frame, game.Frames(1)) key.Play(*input, *touchscreen, Time::Real());
  Until(&Ready, 5);
}

TEST_F(ColdStart, SaysWhichSceneIsBrokenAsOftenAsThePlayerTries) {
  assets->AddText("scenes/title", R"({"type": "Scene"})");
  // The scene stays broken, so closing the notice has to lead to the same message again.
  for (int tries = 0; tries < 2; ++tries) {
    Until(&Asks, 5);
    EXPECT_THAT(scenes->FindByName("MessageNext")->Find<Label>()->Text(), testing::HasSubstr("Title"));
    scenes->FindAny<SplashScreenPopupPrompt>()->ClosePopup();
  }
}

TEST_F(ColdStart, TellsWhichOfItsFoldersItMayNotWriteIn) {
  // A file under this name keeps the start from making a folder there.
  WriteFile(game.DataFolder() / "service", "no folder");
  Until(&Asks, 5);
  EXPECT_THAT(scenes->FindByName("MessageNext")->Find<Label>()->Text(), testing::HasSubstr("/service"));
  std::filesystem::remove(game.DataFolder() / "service");
  scenes->FindAny<SplashScreenPopupPrompt>()->ClosePopup();
  Until(&Ready, 5);
}

TEST_F(ColdStart, LetsThePlayerTryAgainWhenAFileCannotBeRead) {
  const std::filesystem::path file = game.DataFolder() / "credentials.json";
  for (const char* name : {"credentials.json", "DovuSave.json"})  // the second file is only a cache
    std::filesystem::create_directory(game.DataFolder() / name);  // a folder cannot be read as a file
  Until(&Asks, 5);
  EXPECT_THAT(scenes->FindByName("MessageNext")->Find<Label>()->Text(),
              testing::AllOf(testing::HasSubstr(file), testing::Not(testing::HasSubstr("connection"))));
  // Only this one is removed. The cache stays unreadable, and the start has to get ready all the
  // same.
  std::filesystem::remove(file);
  scenes->FindAny<SplashScreenPopupPrompt>()->ClosePopup();
  Until(&Ready, 5);
}

TEST_F(ColdStart, SaysWhyTheBackendOfThisDeviceCannotUseItsFile) {
  const std::filesystem::path file = game.DataFolder() / "service" / "players.db";
  // Checks the reason, removes the cause and only then confirms, because confirming starts the
  // next attempt.
  const auto saysSoUntil = [this](const char* reason, const std::function<void()>& mend) {
    Until(&Asks, 5);
    const SceneObject* const message = scenes->FindByName("MessageNext");
    ASSERT_TRUE(message);
    EXPECT_THAT(message->Find<Label>()->Text(), testing::HasSubstr(reason));
    mend();
    scenes->FindByName("ConfirmButton")->Find<Button>()->Click();
    Until(&Ready, 5);
  };
  std::filesystem::create_directories(file);  // a folder cannot be opened as a database
  saysSoUntil("unable to open", [&] { std::filesystem::remove(file); });
  // ASSERT_TRUE leaves only the lambda, so the test has to stop by itself before it opens a
  // database that may not be there.
  if (HasFailure()) return;
  const auto setVersion = [&](const char* number) {
    // SQLite keeps this number in the file for the application's own use, so the version can be
    // changed without touching a table.
    services::DatabaseFile(file).Do(std::string("PRAGMA user_version = ") + number);
  };
  setVersion("0x00020002");
  game.Restart();
  saysSoUntil("newer version", [&] { setVersion("1"); });
}

TEST_F(ColdStart, GivesEachStartingPerkOnceThoughTheFirstAnswerGotLost) {
  Until([] { return Services().Contains<AccountLevel::AccountLevelService>(); }, 5);
  // A request may have been carried out though its answer never came. If the next attempt gave the
  // perks again, their count would be 2.
  Backend().LoseAnswers = 100;
  Until(&Asks, 60);
  Backend().LoseAnswers = 0;
  scenes->FindAny<SplashScreenPopupPrompt>()->ClosePopup();
  Until(&Ready, 5);
  for (const ItemPtr& item : Services().Resolve<InventorySystem>().Items()) {
    if (item->Category() == "perk") EXPECT_EQ(item->Count(), 1) << item->Id();
  }
}

}  // namespace
}  // namespace Vantor
