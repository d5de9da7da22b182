/*
 * Signs players in against a local service whose line can be cut, whose requests and answers can
 * get lost and whose clock can be moved. `Start` plays a game start on the same data folder, and
 * `Run` steps frames until the sign-in is complete and returns the player's id. Comparing the ids
 * of successive starts shows whether an account was kept, switched or begun anew. The fixture
 * answers messages by itself and collects them, so a test can also check what the player was
 * asked. `Start` makes a new coordinator, so references taken from the old one do not carry over.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "account/signed_in_player.h"
#include "engine/storage/files.h"
#include "engine/storage/replaced_assets.h"
#include "engine/text/numbers.h"
#include "framework/files/player_prefs_plus.h"
#include "framework/json/fetch_flag.h"
#include "game/account/records/file_save_data_storage.h"
#include "game/account/session/link_account.h"
#include "game/account/session/new_account_util.h"
#include "game/account/session/play_games_auth_provider.h"
#include "said.h"
#include "services/backend/backend_error.h"
#include "services/backend/outbox.h"
#include "services/live/satori_flag_fetcher.h"
#include "services/live/satori_system.h"
#include "storage/trouble.h"

namespace Vantor {

// A phone with game services, which give a code for each sign-in. The backend can check it.
struct Phone final : IPlatformGames {
  bool IsSignedIn() const override { return SignedIn; }
  // An empty `Player` plays a phone on which signing in fails. Tests change the name between
  // starts to fail, recover or switch players.
  Task<bool> SignIn() override { return Answer(SignedIn = !Player.empty()); }
  std::string PlayerId() const override { return Player; }
  // The code is made known to the service as it is handed out, so the backend can trace it to this
  // player.
  Task<std::string> RequestServerSideAccess() override {
    LocalService::Running()->PlatformPlayers["code of " + Player] = Player;
    return Answer("code of " + Player);
  }
  template <class T>
  static Task<T> Answer(T value) {
    co_return value;
  }
  void SetActiveSocial(bool active) override { Active = active; }
  void ShowAchievements() override {}
  void ShowLeaderboard() override {}
  std::string Player;
  bool SignedIn = false, Active = false;
};

struct SignIn : testing::Test {
  // The order matters. The restart ends the old game first, the flags are replaced before anything
  // connects, and the line and the losses are set before the coordinator is added, so that they
  // already apply to its first request.
  void Start(bool online = true, int lost = 0) {  // starts the game on the same device
    Game.Restart();
    if (!Flags.empty()) engine::ReplaceAsset("services/flags.json", Flags);
    ServiceLocator::Initialize();
    if (Device) Services().Register<IPlatformGames>(Device.get());
    Services().Register(std::shared_ptr<Connection>(ConnectToBackend()));
    LocalService::Running()->SetOnline(online);
    LocalService::Running()->LoseRequests = lost;
    Coordinator = &Game.Add<GameCoordinator>();
    Services().Register(Coordinator.Get());
    // Answers yes if the message offers an ok button, otherwise no. `OnMessage` runs after that,
    // so a change it makes to the line or the phone meets the next attempt. It stays set across
    // starts until a test replaces it.
    Coordinator->OnErrorMessage.Add([this](std::string message, std::string, bool, std::string ok, std::string) {
      Messages.push_back(message);
      Coordinator->CompleteErrorMessage(!ok.empty());
      if (OnMessage) OnMessage();
    });
    Coordinator->OnLoginRequired.Add([this] {
      ++Questions;
      Coordinator->CompleteAuthProvider(AuthProviderType::Device);
    });
  }
  std::string Run(double seconds = 5) {  // returns the id of the signed-in player
    // Five seconds are at most 300 frames. If the sign-in is not complete by then, the id known so
    // far is returned, so tests that need longer pass more seconds.
    for (int frame = 0; frame < seconds * 60 && !Coordinator->IsInitialized(); ++frame) Game.Step(1 / 60.0);
    return Coordinator->NakamaSystem().UserId();
  }

  TestGame Game;
  std::string Flags;  // live flags of the service; empty: those of the game
  std::unique_ptr<Phone> Device;
  Ref<GameCoordinator> Coordinator;
  std::vector<std::string> Messages;
  std::function<void()> OnMessage;
  int Questions = 0;
};

TEST_F(SignIn, WithoutGameServicesTheDevicesAccountIsTakenSilentlyAndKept) {
  Start();
  const std::string user = Run();
  EXPECT_FALSE(user.empty());
  EXPECT_EQ(Coordinator->CurrentAuthProviderType(), AuthProviderType::Device);
  Start();
  EXPECT_EQ(Run(), user);
  // Drops the session but not the key of the device, which is enough to find the same account
  // again.
  Coordinator->ClearSession();
  Start();
  EXPECT_EQ(Run(), user);
  EXPECT_TRUE(Messages.empty());
}

TEST_F(SignIn, OfflineTheStoredSessionIsEnoughAndANewDeviceIsAskedToWait) {
  Start();
  const std::string user = Run();
  Start(false);
  EXPECT_EQ(Run(), user);

  Coordinator->ClearSession();
  Start(false);
  OnMessage = [this] {
    // The first two attempts fail offline. The line returns with the third message, so the next
    // attempt succeeds and the count stays at 3.
    if (Messages.size() == 3) LocalService::Running()->SetOnline(true);
  };
  EXPECT_EQ(Run(), user);
  EXPECT_EQ(Messages.size(), 3u);
}

TEST_F(SignIn, ShowsNoOtherMessageWhenTheConnectionBreaksMeanwhile) {
  Start();
  const std::string user = Run();
  const auto startAndBreakLine = [this] {
    // One request is lost on a working line, and then the line breaks while the sign-in still
    // waits for its answer. `Start` sets the line itself, so it has to be cut afterwards.
    Start(true, 1);
    LocalService::Running()->SetOnline(false);
  };
  startAndBreakLine();
  // Runs for up to a minute because the lost request may have to be given up first.
  EXPECT_EQ(Run(60), user);
  EXPECT_THAT(Messages, testing::IsEmpty()) << "the stored session is enough";

  Coordinator->ClearSession();
  startAndBreakLine();
  OnMessage = [] { LocalService::Running()->SetOnline(true); };
  EXPECT_EQ(Run(60), user);
  EXPECT_THAT(Messages, testing::ElementsAre(testing::HasSubstr("offline")));
}

TEST_F(SignIn, ASessionThatEndsWithinTheHourIsMadeAnew) {
  Start();
  const std::string user = Run();
  const std::string first = Coordinator->NakamaSystem().Session()->RefreshToken;
  // The middle part of the token is its end in Unix seconds. With 1.1 hours, or 3960 seconds, left
  // it is kept; with 0.9 hours, or 3240 seconds, it falls below the hour and is replaced.
  for (const auto& [hours, renewed] : {std::pair(1.1, false), std::pair(0.9, true)}) {
    const std::string stored =
        user + "." + std::to_string(ToInt64(DateTime::UtcNow().UnixSeconds() + hours * 3600)) + ".x";
    Credentials().Set("nakama.RefreshToken", stored);
    Start();
    EXPECT_EQ(Run(), user);
    EXPECT_EQ(Coordinator->NakamaSystem().Session()->RefreshToken != stored, renewed);
  }
}

TEST_F(SignIn, ABackendThatNoLongerKnowsTheSessionSignsThePlayerInAnew) {
  Start();
  const std::string user = Run();
  for (const char* token : {"nakama.AuthToken", "satori.AuthToken"}) Credentials().Set(token, "worth nothing");
  Start();
  EXPECT_EQ(Run(), user);
  EXPECT_TRUE(Messages.empty());
  const Task<> flags = Services().Resolve<SatoriSystem>().FetchFlags({"RavAdod-AppInfo"});
  Game.Run(0.1);
  // `Result` throws if the fetch has failed, so this line is the check.
  flags.Result();
}

TEST_F(SignIn, APlatformThatFailsLaterNeverLeadsSilentlyToAnotherAccount) {
  Device = std::make_unique<Phone>();
  Device->Player = "Ilvessa";
  Start();
  const std::string user = Run();
  EXPECT_EQ(Coordinator->CurrentAuthProviderType(), AuthProviderType::GooglePlayGames);
  EXPECT_TRUE(Device->Active);

  Coordinator->ClearSession();
  Device->SignedIn = false;
  Device->Player.clear();
  OnMessage = [this] {
    // The phone refuses until the fourth message and then knows the player again. Four messages
    // and the old id show that the game kept asking instead of taking an account of the device.
    if (Messages.size() == 4) Device->Player = "Ilvessa";
  };
  Start();
  EXPECT_EQ(Run(), user);
  EXPECT_EQ(Messages.size(), 4u);
}

TEST_F(SignIn, AnotherPlayerOfThePlatformMaySwitchToHisAccount) {
  Device = std::make_unique<Phone>();
  Device->Player = "Ilvessa";
  Start();
  const std::string hers = Run();
  Device->Player = "Corvanth";
  // Without this the phone would still count as signed in, though under another name.
  Device->SignedIn = false;
  Start();
  const std::string his = Run();  // answers "Yes"
  EXPECT_NE(his, hers);
  EXPECT_EQ(Messages.size(), 1u);
  Start();
  EXPECT_EQ(Run(), his);
  EXPECT_EQ(Messages.size(), 1u);
}

TEST_F(SignIn, SwitchesPlayersAtTheNextStartAlsoAfterTheSessionWasRenewed) {
  Device = std::make_unique<Phone>();
  Device->Player = "Corvanth";
  Start();
  const std::string his = Run();
  Device->Player = "Ilvessa";
  Device->SignedIn = false;
  Start();
  EXPECT_NE(Run(), his);  // answers "Yes"
  Messages.clear();

  Device->Player = "Corvanth";
  Coordinator->ClearSession();  // as after "Yes" in the options
  // Two days later the session has to be renewed, and the coins cause a request that does so. The
  // empty outbox shows that it went through. The renewal must not undo the switch the player has
  // already agreed to.
  LocalService::Running()->ClockAhead += 2 * 86400;
  Coordinator->NakamaSystem().ApplySurely({.Currencies = {{"coins", 7}}});
  Game.Run(1);
  EXPECT_TRUE(Coordinator->NakamaSystem().Outbox().IsEmpty());
  Start();
  EXPECT_EQ(Run(), his);
  EXPECT_THAT(Messages, testing::IsEmpty()) << "he has answered already";
}

TEST_F(SignIn, CoinsOfADeletedAccountAreDroppedAndThoseOfAnotherWait) {
  Device = std::make_unique<Phone>();
  const auto earnOffline = [this] {
    LocalService::Running()->SetOnline(false);
    Coordinator->NakamaSystem().ApplySurely({.Currencies = {{"coins", 7}}});
    Game.Run(0.1);
  };
  // Waiting changes are stored together with the id of their player, so finding the id in the file
  // tells whether that player's coins are still kept.
  const auto isKept = [this](const std::string& user) {
    return ReadFile(Game.DataFolder() / "outbox.newer.json")->find(user) != std::string::npos;
  };
  Device->Player = "Ilvessa";
  Start();
  const std::string hers = Run();
  earnOffline();
  Device->Player = "Corvanth";
  Device->SignedIn = false;
  Start();
  const std::string his = Run();  // answers "Yes"
  // A copy, because the next start ends the coordinator that holds it.
  const Session session = *Coordinator->NakamaSystem().Session();
  earnOffline();
  Start(false);
  Run();
  LocalService::Running()->SetOnline(true);
  EXPECT_TRUE(isKept(hers) && isKept(his));

  const Task<> deleted = Coordinator->NakamaSystem().Client().DeleteAccount(session);  // as on another device
  Game.Frames(3);
  EXPECT_FALSE(deleted.Failed());
  Start();
  EXPECT_NE(Run(), his);
  EXPECT_TRUE(isKept(hers));
  EXPECT_FALSE(isKept(his));
}

TEST_F(SignIn, CoinsOfAnAccountAreDroppedAlsoIfItIsDeletedRightAfterItWasLinked) {
  Device = std::make_unique<Phone>();
  Start();
  const std::string user = Run();
  Device->Player = "Hadra";
  const Task<LinkOutcome> link = LinkAccount(&Coordinator->SocialAuthProvider());
  Game.Run(0.2);
  ASSERT_EQ(link.Result(), LinkOutcome::Linked);
  NakamaSystem& server = Coordinator->NakamaSystem();
  const Task<> deleted = server.Client().DeleteAccount(*server.Session());  // as on another device
  // The deletion is sent before the line is cut, so it takes effect while the coins that follow
  // have to wait in the outbox.
  LocalService::Running()->SetOnline(false);
  server.ApplySurely({.Currencies = {{"coins", 7}}});
  Game.Run(0.1);
  EXPECT_FALSE(deleted.Failed());
  Start();
  EXPECT_NE(Run(), user);
  // An empty list means that no coins wait for any account.
  EXPECT_EQ(*ReadFile(Game.DataFolder() / "outbox.newer.json"), "[]");
}

TEST_F(SignIn, ADeletedAccountIsNoticedAlsoIfTheLineBreaksWhileANewOneBegins) {
  Start();
  const std::string user = Run();
  NakamaSystem& server = Coordinator->NakamaSystem();
  const Task<> deleted = server.Client().DeleteAccount(*server.Session());
  LocalService::Running()->SetOnline(false);
  server.ApplySurely({.Currencies = {{"coins", 7}}});
  Game.Run(0.1);
  EXPECT_FALSE(deleted.Failed());
  // The token is emptied once the old account is found to be gone. The loop below steps up to that
  // point so that the line can be cut while the new sign-in is under way.
  Start();
  while (!Credentials().Get("satori.AuthToken").empty()) Game.Step(1 / 60.0);
  LocalService::Running()->SetOnline(false);  // the new sign-in is under way
  EXPECT_NE(Run(), user);
  EXPECT_EQ(*ReadFile(Game.DataFolder() / "outbox.newer.json"), "[]");
}

TEST_F(SignIn, OnlyADeletedAccountIsGoneWhenAnotherOneIsSignedInDuringTheGame) {
  for (const bool isDeleted : {false, true}) {
    Device = std::make_unique<Phone>();
    Device->Player = isDeleted ? "Hadra" : "Ilvessa";
    Start();
    Run();
    services::NakamaSystem& server = Coordinator->NakamaSystem();
    if (isDeleted) {
      server.Client().DeleteAccount(*server.Session());
    } else {
      Device->Player = "Corvanth";
      Device->SignedIn = false;
      // Her session cannot be renewed after 61 days, and the phone now answers for another player.
      // That changes the player too, but her account still exists.
      LocalService::Running()->ClockAhead += 61 * 86400;  // the session has to be replaced
    }
    server.ApplySurely({.Currencies = {{"coins", 7}}});
    Game.Run(5);
    EXPECT_TRUE(server.HasPlayerChanged());
    EXPECT_EQ(server.IsAccountGone(), isDeleted);
    // Coins of a deleted account are dropped, while those of an account that merely gave way to
    // another stay in the outbox.
    EXPECT_EQ(server.Outbox().IsEmpty(), isDeleted);
  }
}

TEST_F(SignIn, TheLastWayToAnAccountCannotBeRemoved) {
  Device = std::make_unique<Phone>();
  Start();
  Run();
  IAuthProvider& device = *Coordinator->AuthProviders.at(AuthProviderType::Device);
  const auto await = [this](Task<AuthResult<bool>> task) {
    Game.Run(0.2);
    return task.Result();
  };
  // The device is the sole way to this account, so removing it is refused. After the phone's
  // player is linked there are two ways, and the same call succeeds.
  EXPECT_FALSE(await(device.Unlink()).Success);
  Device->Player = "Hadra";
  EXPECT_TRUE(await(Coordinator->SocialAuthProvider().Link()).Success);
  EXPECT_TRUE(await(device.Unlink()).Success);
}

TEST_F(SignIn, SecretsAreOnlyForTheirOwnerAndNeverInTheLog) {
  struct Everything final : LogHandler {
    void OnLog(LogType, const Object*, std::string_view text) override { All += text; }
    void OnException(std::exception_ptr, const Object*, std::string_view where) override { All += where; }
    std::string All;
  };
  const auto log = std::make_shared<Everything>();
  // Set before the start so that what is logged during the sign-in is caught as well.
  SetLogHandler(log);
  Start();
  Run();
  SetLogHandler(nullptr);
  const std::filesystem::path file = Game.DataFolder() / "credentials.json",
                              spare = Game.DataFolder() / "device.secret";
  // The comparison is exact: owner may read and write, and one further bit for group or others
  // fails it.
  for (const auto& own : {file, spare})
    EXPECT_EQ(std::filesystem::status(own).permissions(),
              std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
  for (const char* key : {"device.Secret", "nakama.AuthToken", "nakama.RefreshToken", "satori.AuthToken"}) {
    const std::string secret = Credentials().Get(key);
    // An empty text is found in whatever is searched, so the searches below would say nothing
    // about a missing secret.
    ASSERT_FALSE(secret.empty()) << key;
    EXPECT_EQ(log->All.find(secret), std::string::npos) << key;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Game.DataFolder()))
      if (entry.is_regular_file() && entry.path() != file && entry.path() != spare)
        EXPECT_EQ(ReadFile(entry.path())->find(secret), std::string::npos) << key << " in " << entry.path();
  }
}

TEST_F(SignIn, TheDevicesAccountOutlivesEitherOfItsFiles) {
  Start();
  const std::string user = Run();
  const std::filesystem::path file = Game.DataFolder() / "credentials.json",
                              spare = Game.DataFolder() / "device.secret";
  // The key of the device lies in both files, and either can restore the other. The damage is an
  // empty file or a number where a text belongs. Each start also has to repair the damaged file,
  // because the second round damages the other one and relies on it.
  for (const auto& each : {file, spare}) {
    for (const char* damaged : {"", "{\"device.Secret\": 7}"}) {
      WriteFile(each, damaged);
      Start();
      EXPECT_EQ(Run(), user) << each << " holds " << damaged;
    }
    std::filesystem::remove(each);
    Start();
    EXPECT_EQ(Run(), user) << "without " << each;
  }
  std::filesystem::remove(spare);
  // A folder in place of the file cannot be read or simply overwritten. The file is removed first
  // because a folder cannot be created over it.
  std::filesystem::create_directory(spare);
  Start();
  EXPECT_EQ(Run(), user) << spare << " cannot be read";
}

TEST_F(SignIn, AsksBeforeItBeginsANewAccountForALostKey) {
  Start();
  const std::string user = Run();
  Coordinator->ForgetEverything();
  Start();
  EXPECT_EQ(Run(), user);  // answers "Go on"
  EXPECT_EQ(Messages.size(), 1u);
  Start();
  EXPECT_EQ(Run(), user);
  EXPECT_EQ(Messages.size(), 1u);

  Coordinator->ForgetEverything();
  Start();
  // Replaced after `Start`, which adds the usual handler, and before `Run`, in which the question
  // comes. Two handlers would both answer it.
  Coordinator->OnErrorMessage.RemoveAll();
  Coordinator->OnErrorMessage.Add([this](auto...) { Coordinator->CompleteErrorMessage(false); });
  EXPECT_NE(Run(), user);  // answers "Begin anew"
}

TEST_F(SignIn, ALiveSessionThatIsNotKnownAnyMoreIsMadeAnew) {
  Start();
  const std::string user = Run();
  Credentials().Set("satori.AuthToken", "worth nothing");
  Start();
  EXPECT_EQ(Run(), user);
  const Task<> flags = Services().Resolve<SatoriSystem>().FetchFlags({"RavAdod-AppInfo"});
  Game.Run(0.1);
  flags.Result();
  // A token that is still the old one would mean that the fetch above worked without a new live
  // session.
  EXPECT_NE(Credentials().Get("satori.AuthToken"), "worth nothing");
}

TEST_F(SignIn, AFileThatNestsWithoutEndCostsOnlyItself) {
  Start();
  const std::string user = Run();
  for (const char* file : {"credentials.json", "DovuSave.json", "outbox.json"}) {
    for (const char* deep : {"[", "{\"a\":"}) {
      std::string text;
      // Repeats the opening 100,000 times, so the second variant has 500,000 characters. A reader
      // that goes one call deeper for each level without a limit would run out of stack.
      for (int i = 0; i < 100'000; ++i) text += deep;
      WriteFile(Game.DataFolder() / file, text);
      Start();
      EXPECT_EQ(Run(), user) << file;
    }
  }
}

TEST_F(SignIn, TheAccountOutlivesAFolderThatIsDeletedWhileTheGameRuns) {
  Start();
  const std::string user = Run();
  // The game still runs and holds its account in memory. `Start` ends it before the new one reads
  // the folder, so what it knows can get back to disk in between.
  for (const auto& entry : std::filesystem::directory_iterator(Game.DataFolder())) remove_all(entry.path());
  Start();
  EXPECT_EQ(Run(), user);
}

TEST_F(SignIn, StartingOverNeedsTheServer) {
  Start();
  const std::string user = Run();
  LocalService::Running()->SetOnline(false);
  const Task<> refused = NewAccountUtil::RequestNewAccount(true);
  Game.Run(0.2);
  // Offline the request has to fail and leave everything in place, since the account would
  // otherwise live on at the server without a way back to it here.
  EXPECT_NE(refused.Error(), nullptr);
  Start();
  EXPECT_EQ(Run(), user);

  WriteFile(Game.DataFolder() / "holiday.jpg", "not the game's");
  ISaveDataStorage<SaveSystem::SaveData>& saves = Game.Add<SaveSystem::FileSaveDataStorage>();
  // Loaded before `Data` is used, so that there is a save the late write below could bring back.
  saves.Load({});
  saves.Data()->ExplorationScoutSaveData.NumRegionsCompleted = 2;
  Services().Register(&saves);
  const Task<> done = NewAccountUtil::RequestNewAccount(true);
  Game.Run(0.2);
  done.Result();
  EXPECT_TRUE(std::filesystem::exists(Game.DataFolder() / "holiday.jpg"));
  EXPECT_TRUE(std::filesystem::exists(Game.DataFolder() / "service/players.db"));  // the backend still needs the file
  Services().Resolve<NakamaSystem>().ApplySurely({.Currencies = {{"coins", 1}}});  // while the game quits
  // The account is already deleted here. Neither this save nor the coins above may leave traces of
  // it on disk, which the checks after the next start confirm.
  saves.Save({});
  Start();
  EXPECT_FALSE(std::filesystem::exists(Game.DataFolder() / "SaveData/anonymous.json"));
  EXPECT_NE(Run(), user);
  Game.Run(0.2);
  Start();  // waits for the outbox's last write
  // The file may be missing, which is as good as one without the id.
  EXPECT_EQ(ReadFile(Game.DataFolder() / "outbox.json").value_or("").find(user), std::string::npos);
}

TEST_F(SignIn, StartingOverTakesWhatBelongsToTheAccountAndLeavesTheRest) {
  Start();
  // The later texts use `user`, which works because the names of one declaration are initialized
  // from left to right.
  const std::string user = Run(), ofUser = R"({"requests":[{"user":")" + user + R"("}]})",
                    ofOther = R"({"requests":[{"user":"another account"}]})";
  const auto file = [this](const char* name) { return Game.DataFolder() / name; };
  const auto exists = [&](const char* name) { return std::filesystem::exists(file(name)); };
  PlayerPrefsPlus::SetString("LastDeathTheme", "track/themes/sands");
  std::filesystem::create_directory(file("unfinished_purchases"));
  WriteFile(file("unfinished_purchases/1.json"), ofUser);
  WriteFile(file("unfinished_purchases/2.json"), ofOther);
  for (const std::string& run : {ofUser, ofOther}) {
    // Both runs are written to the same file in turn: the one of this account is deleted, the
    // other's stays.
    WriteFile(file("unfinished_run.json"), run);
    NewAccountUtil::DeleteSaveData();
    EXPECT_EQ(exists("unfinished_run.json"), run == ofOther);
  }
  EXPECT_FALSE(exists("PlayerPrefsPlus.json"));
  EXPECT_FALSE(exists("unfinished_purchases/1.json"));
  EXPECT_TRUE(exists("unfinished_purchases/2.json"));

  PlayerPrefsPlus::SetString("Backend", "http://127.0.0.1:7350");
  // A set-aside copy of unreadable preferences may hold data of the account as well, so it goes
  // too. The address of the backend is the one setting checked here that survives.
  WriteFile(file("PlayerPrefsPlus.json.unreadable"), ofUser);
  NewAccountUtil::DeleteSaveData();
  EXPECT_FALSE(exists("PlayerPrefsPlus.json.unreadable"));
  EXPECT_EQ(PlayerPrefsPlus::GetString("Backend"), "http://127.0.0.1:7350") << "other accounts may lie there";
}

TEST_F(SignIn, StartingOverDeletesTheDataHereAlsoOnAFullDisk) {
  Start();
  Run();
  PlayerPrefsPlus::SetString("LastDeathTheme", "track/themes/sands");
  {
    const FullDisk disk(4);
    Coordinator->StartOver();
    // The restart is inside the block so that the last writes of the old game also meet the full
    // disk.
    Game.Restart();
  }
  EXPECT_FALSE(PlayerPrefsPlus::HasKey("LastDeathTheme"));
}

TEST_F(SignIn, ARenewedSessionThatAFullDiskRefusesIsWrittenWhenTheGameEnds) {
  Start();
  Run();
  services::Session renewed = *Coordinator->NakamaSystem().Session();
  renewed.AuthToken = "renewed";
  {
    const FullDisk disk(4);
    EXPECT_NO_THROW(Coordinator->NakamaSystem().SessionUpdated(renewed));
  }
  // The disk has room again, so the ending game can write the session that was refused before.
  // Restarting inside the block would lose this chance.
  Game.Restart();
  EXPECT_EQ(Credentials().Get("nakama.AuthToken"), "renewed");
}

TEST_F(SignIn, AnAccountIsDeletedOnceAlsoIfARequestOrAnAnswerGetsLost) {
  // In the first case the server deletes the account but its answer is lost, so the repeated
  // request has to count as success. Two days of sleep in the next two cases let the session age
  // before the repetition. With 99 lost requests none gets through in the time given, and the
  // account stays.
  const struct {
    int LostRequests, LostAnswers;
    double SleptDays;
    bool IsDeleted;
  } cases[] = {{0, 1, 0, true}, {1, 0, 2, true}, {0, 1, 2, true}, {99, 0, 0, false}};
  for (const auto& c : cases) {
    SCOPED_TRACE(Format("{0} requests and {1} answers lost, {2} days", c.LostRequests, c.LostAnswers, c.SleptDays));
    Start();
    const std::string user = Run();
    PlayerPrefsPlus::SetString("LastDeathTheme", "track/themes/sands");
    const Task<> deleted = NewAccountUtil::RequestNewAccount(true);
    LocalService::Running()->LoseRequests = c.LostRequests;
    LocalService::Running()->LoseAnswers = c.LostAnswers;
    Game.Run(0.5);
    LocalService::Running()->ClockAhead += static_cast<std::int64_t>(c.SleptDays * 86400);
    Game.Run(10);
    EXPECT_EQ(deleted.Done() && !deleted.Failed(), c.IsDeleted);
    Start();
    EXPECT_EQ(Run() != user, c.IsDeleted);
    // The data here goes together with the account: a failed deletion must leave both.
    EXPECT_EQ(PlayerPrefsPlus::HasKey("LastDeathTheme"), !c.IsDeleted);
  }
}

TEST_F(SignIn, DeletingAnAccountFailsIfAnotherPlayerSignsInMeanwhile) {
  Device = std::make_unique<Phone>();
  Device->Player = "Hadra";
  Start();
  Run();
  const Task<> deleted = NewAccountUtil::RequestNewAccount(true);
  LocalService::Running()->LoseRequests = 1;
  Game.Run(0.5);
  // The repeated request needs a new session, but the phone now answers for Veyla. It must fail,
  // since going on would delete her account or report Hadra's as deleted.
  LocalService::Running()->ClockAhead += 800 * 86400;  // the session has expired
  Device->Player = "Veyla";
  Device->SignedIn = false;
  Game.Run(20);
  EXPECT_TRUE(deleted.Failed()) << "Hadra's account still exists";
}

TEST_F(SignIn, AGameThatHasBeenOpenForDaysCanStillBeLinkedAndStartOver) {
  Device = std::make_unique<Phone>();
  Start();
  const std::string user = Run();
  Device->Player = "Hadra";
  // Moved by two days before the linking and again before the deletion, so both have to cope with
  // a session from days ago.
  LocalService::Running()->ClockAhead += 2 * 86400;
  const Task<LinkOutcome> link = LinkAccount(&Coordinator->SocialAuthProvider());
  Game.Run(0.2);
  ASSERT_EQ(link.Result(), LinkOutcome::Linked);

  LocalService::Running()->ClockAhead += 2 * 86400;
  const Task<> done = NewAccountUtil::RequestNewAccount(true);
  Game.Run(0.2);
  done.Result();
  Start();
  EXPECT_NE(Run(), user);
}

TEST_F(SignIn, FlagsComeFromTheLastFetchThenFromTheService) {
  Start();
  Run();
  const auto await = [this](auto task) {
    Game.Run(0.1);
    return task.Result();
  };
  // Puts the flags into the cache, one of them being a name that gives no value.
  await(Services().Resolve<SatoriSystem>().FetchFlags({"RavAdod-AvailableFTUESequences", "RavAdod-None"}));
  Game.Run(1);  // the cache is written
  Start();
  Run();
  LocalService::Running()->SetOnline(false);
  // Offline, a flag from the last fetch is answered from the cache, while one that was not fetched
  // throws.
  EXPECT_EQ(await(SatoriFlagFetcher::GetFlag("RavAdod-AvailableFTUESequences", true)), "default");
  EXPECT_THROW(await(SatoriFlagFetcher::GetFlag("RavAdod-AppInfo", false)), Unreachable);
  LocalService::Running()->SetOnline(true);
  const auto log = LogWatch::Start();
  EXPECT_TRUE(await(SatoriFlagFetcher::GetFlag("RavAdod-AppInfo", true)).has_value());
  EXPECT_THAT(log->Last(), testing::HasSubstr("RavAdod-AppInfo"));
  // The case of a name matters. With the line restored, an unknown flag gives no value instead of
  // an error.
  EXPECT_EQ(await(SatoriFlagFetcher::GetFlag("ravadod-appinfo", false)), std::nullopt);
  SetLogHandler(nullptr);
}

TEST_F(SignIn, AFlagThatIsNullGivesNoRecord) {
  using Names = std::vector<std::string>;
  // Set before `Start`, which puts them in place of the game's own flags.
  Flags = R"({"RavAdod-None": null, "RavAdod-Some": ["a"]})";
  Start();
  Run();
  for (const auto& [flag, isThere] : {std::pair{"RavAdod-None", false}, {"RavAdod-Some", true}}) {
    const auto names = FetchFlag<Names>(flag, &ServiceUtil::ParseJsonMessage<Names>, false);
    // Waits up to 600 frames, or ten seconds. A null flag has to end without a value and not as an
    // empty list.
    for (int frame = 0; frame < 600 && !names.Done(); ++frame) Game.Step(1 / 60.0);
    EXPECT_EQ(names.Result().has_value(), isThere) << flag;
  }
}

}  // namespace Vantor
