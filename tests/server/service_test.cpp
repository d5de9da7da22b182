#include <gtest/gtest.h>

#include <atomic>
#include <future>
#include <nlohmann/json.hpp>
#include <thread>

#include "databases.h"
#include "engine/loop/test_game.h"
#include "engine/web/web.h"
#include "said.h"
#include "server/allowance.h"
#include "server/database_pool.h"
#include "server/http_service.h"
#include "server/postgres.h"
#include "server/service_clock.h"
#include "services/backend/achievements_system.h"
#include "services/backend/answers.h"
#include "services/backend/backend_error.h"
#include "services/backend/economy_system.h"
#include "services/backend/outbox.h"
#include "services/remote/remote_service.h"
#include "web/web_server.h"

namespace services {

static Json Answer(DatabasePool& pool, const std::string& procedure, const Json& arguments, const std::string& token,
                   std::int64_t now) {
  return pool.Answer(procedure, arguments, pool.WhoAsks(token, now), now);
}

// The service for many players, and devices that reach it over HTTP.
struct SharedService : testing::TestWithParam<const DatabaseKind*> {
  SharedService() { Start(); }
  void Start() {
    Http.reset();
    Pool.reset();
    Pool = std::make_unique<DatabasePool>([this] { return GetParam()->Open(Game.DataFolder()); },
                                          DatabasePool::Settings{.Count = 4, .OneWriter = GetParam()->OneWriter});
    Http = std::make_unique<HttpService>(*Pool, HttpService::Settings{.Port = Port});
    Port = Http->Port();
  }

  struct Device {
    Device(int port, std::string secret, Identity how = Identity::Device)
        : Secret(secret),
          Line(engine::MakeOwned<RemoteService>("http://127.0.0.1:" + std::to_string(port))),
          Server(engine::MakeOwned<NakamaSystem>(
              *Line, [secret, how](GameServerClient& client) { return client.Authenticate(how, secret); })),
          Economy(engine::MakeOwned<EconomySystem>(*Server)) {}
    std::string Secret;
    engine::Owned<RemoteService> Line;
    engine::Owned<NakamaSystem> Server;
    engine::Owned<EconomySystem> Economy;
  };
  std::unique_ptr<Device> SignIn(const std::string& secret, Identity how = Identity::Device) {
    auto device = std::make_unique<Device>(Port, secret, how);
    Await(device->Server->Initialize());
    Await(device->Economy->Initialize());
    return device;
  }
  std::int64_t Coins(Device& device) {
    Await(device.Economy->Refresh());
    return device.Economy->Balance("coins");
  }

  template <class T>
  T Await(engine::Task<T> task) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
    while (!task.Done() && std::chrono::steady_clock::now() < end) {
      Game.Step(0.001);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return task.Result();
  }
  template <class T>
  std::int64_t StatusOf(engine::Task<T> task) {
    try {
      Await(std::move(task));
      return 0;
    } catch (const BackendError& refused) {
      return refused.Status;
    }
  }
  engine::Task<Json> Ask(Device& device, const std::string& procedure, Json arguments) {
    return device.Line->Ask(procedure, std::move(arguments), device.Server->Session()->AuthToken);
  }

  int SignInFrom(const std::string& address, const std::string& secret) {  // returns the status of the answer
    httplib::Client line("127.0.0.1", Port);
    const Json device = {{"identity", "device"}, {"secret", secret}};
    const auto answer =
        line.Post("/ask", {{"X-Forwarded-For", address}},
                  Json{{"procedure", "signIn"}, {"arguments", device}, {"id", ""}}.dump(), "application/json");
    return answer ? answer->status : 0;
  }

  engine::TestGame Game;
  int Port = 0;
  std::unique_ptr<DatabasePool> Pool;
  std::unique_ptr<HttpService> Http;
};
INSTANTIATE_TEST_SUITE_P(In, SharedService, testing::Values(&AFile, &APostgres),
                         [](const auto& info) { return std::string(info.param->Name); });

TEST_P(SharedService, BringsTwoDevicesTogetherByACodeThatIsGoodOnce) {
  const auto phone = SignIn("phone"), desktop = SignIn("desktop"), stranger = SignIn("stranger");
  Await(phone->Economy->Grant({{"coins", 11}}));
  EXPECT_EQ(Coins(*desktop), 100);
  EXPECT_EQ(StatusOf(desktop->Server->Client().Authenticate(Identity::PlatformAccount, "desktop")), 401);

  const std::string code = Await(Ask(*phone, "showCode", {{"secret", "phone"}}))["code"];
  EXPECT_EQ(code.size(), 8u);
  const auto enter = [&](Device& device) {
    return StatusOf(Ask(device, "enterCode", {{"code", code}, {"secret", device.Secret}}));
  };
  EXPECT_EQ(enter(*desktop), 0);
  EXPECT_EQ(enter(*desktop), 0) << "the first answer may have got lost";
  EXPECT_EQ(enter(*stranger), 404);
  const auto link = desktop->Server->Client().Link(*desktop->Server->Session(), Identity::PlatformAccount, "desktop");
  EXPECT_EQ(StatusOf(link), 409) << "each has an account of his own";

  const auto same = SignIn("desktop", Identity::PlatformAccount);
  EXPECT_EQ(same->Server->UserId(), phone->Server->UserId());
  EXPECT_EQ(Coins(*same), 111);
  Await(same->Economy->Grant({{"coins", 2}}));
  EXPECT_EQ(Coins(*phone), 113);
}

TEST_P(SharedService, TakesACodeBackOnlyFromTheDeviceThatEnteredIt) {
  const auto phone = SignIn("phone"), desktop = SignIn("desktop"), stranger = SignIn("stranger");
  const std::string code = Await(Ask(*phone, "showCode", {{"secret", "phone"}}))["code"];
  const auto say = [&](const char* what, Device& device) {
    return StatusOf(Ask(device, what, {{"code", code}, {"secret", device.Secret}}));
  };
  EXPECT_EQ(say("enterCode", *desktop), 0);
  say("giveCodeBack", *stranger);
  EXPECT_EQ(say("enterCode", *stranger), 404) << "only who has it gives it back";
  say("giveCodeBack", *desktop);
  EXPECT_EQ(StatusOf(desktop->Server->Client().Authenticate(Identity::PlatformAccount, "desktop")), 401);
  EXPECT_EQ(say("enterCode", *stranger), 0);
}

TEST_P(SharedService, ShowsBeforeARunTheCoinsOfAnotherDevice) {
  const auto phone = SignIn("phone"), same = SignIn("phone");
  Await(phone->Economy->Grant({{"coins", 38}}));
  Await(same->Server->Refresh());
  EXPECT_EQ(same->Economy->Balance("coins"), 138);
}

TEST_P(SharedService, KeepsTheHigherCountOfTwoDevices) {
  const auto phone = SignIn("phone"), same = SignIn("phone");
  const auto pets = [&](Device& device, std::int64_t seen) {
    const auto all = engine::MakeOwned<AchievementsSystem>(*device.Server);
    Await(all->Initialize());
    Await(all->Reach({{"menagerie", seen}}));
    return std::ranges::find(all->All(), "menagerie", &Achievement::Id)->Count;
  };
  EXPECT_EQ(pets(*phone, 2), 2);
  EXPECT_EQ(pets(*same, 1), 2) << "it has heard later of the second";
  EXPECT_EQ(pets(*same, 3), 3);
}

TEST_P(SharedService, IsFoundAtOnceWhenThePlayerWantsToRun) {
  const auto phone = SignIn("phone");
  Http.reset();
  EXPECT_THROW(Await(phone->Server->Refresh()), Unreachable);
  Start();
  EXPECT_NO_THROW(Await(phone->Server->Refresh())) << "the next look by itself is a second away";
}

TEST_P(SharedService, NeverCountsARunTwiceWhoseAnswerWasLost) {
  const auto phone = SignIn("phone"), same = SignIn("phone");
  const Change earned = {.Currencies = {{"coins", 4}}, .RequestId = "coins of a run"};
  Await(same->Server->Apply(earned));  // so the phone's request is booked before it gets an answer
  Http.reset();
  phone->Server->ApplySurely(earned);
  EXPECT_THROW(Await(phone->Server->Refresh()), Unreachable);
  Start();
  phone->Server->Settled.Add([&](const NakamaSystem::Booking&) {
    const Amounts waiting = phone->Server->Outbox().Currencies();
    EXPECT_EQ(phone->Economy->Balance("coins") + (waiting.empty() ? 0 : waiting[0].second), 104);
  });
  Await(phone->Server->Refresh());
  EXPECT_EQ(phone->Economy->Balance("coins"), 104);
}

TEST_P(SharedService, ForgetsACodeAfterTenMinutes) {
  const std::int64_t now = 1'800'000'000;
  const auto ask = [&](const std::string& procedure, const Json& arguments, const std::string& token, int later) {
    return Answer(*Pool, procedure, arguments, token, now + later);
  };
  const std::string token = ask("signIn", {{"identity", "device"}, {"secret", "phone"}}, "", 0)["auth"];
  const std::string code = ask("showCode", {{"secret", "phone"}}, token, 0)["code"];
  EXPECT_THROW(ask("enterCode", {{"code", code}, {"secret", "other"}}, token, 600), BackendError);
  EXPECT_NO_THROW(ask("enterCode", {{"code", code}, {"secret", "other"}}, token, 599));
}

TEST_P(SharedService, AcceptsACodeFromOneOfManyDevicesThatEnterItAtOnce) {
  const std::int64_t now = 1'800'000'000;
  const std::string token = Answer(*Pool, "signIn", {{"identity", "device"}, {"secret", "phone"}}, "", now)["auth"];
  const std::string code = Answer(*Pool, "showCode", {{"secret", "phone"}}, token, now)["code"];
  std::vector<std::future<bool>> devices;
  for (int i = 0; i < 8; ++i) {
    devices.push_back(std::async(std::launch::async, [&, i] {
      try {
        Answer(*Pool, "enterCode", {{"code", code}, {"secret", std::to_string(i)}}, token, now);
        return true;
      } catch (const BackendError&) {
        return false;
      }
    }));
  }
  EXPECT_EQ(std::ranges::count_if(devices, [](auto& device) { return device.get(); }), 1);
}

// As if another service on the same database had booked the first request, and its answer had got lost.
TEST_P(SharedService, UnlinksADeviceAlsoIfThatIsAskedAgain) {
  const std::int64_t now = 1'800'000'000;
  const Json device = {{"identity", "device"}, {"secret", "phone"}},
             player = {{"identity", "google"}, {"secret", "phone"}};
  const std::string token = Answer(*Pool, "signIn", device, "", now)["auth"];
  Answer(*Pool, "showCode", {{"secret", "phone"}}, token, now);
  Answer(*Pool, "link", player, token, now);
  for (int i = 0; i < 2; ++i) EXPECT_NO_THROW(Answer(*Pool, "unlink", device, token, now));
  EXPECT_THROW(Answer(*Pool, "unlink", player, token, now), BackendError) << "nobody could sign in any more";
}

TEST_P(SharedService, KeepsNothingOfADeletedAccount) {
  const auto phone = SignIn("phone");
  Await(phone->Economy->Grant({{"coins", 1}}));
  Await(Ask(*phone, "showCode", {{"secret", "phone"}}));
  Await(Ask(*phone, "deleteAccount", Json::object()));
  const auto database = GetParam()->Open(Game.DataFolder());
  for (const char* table : {"users", "identities", "tokens", "devices", "codes", "wallet", "items", "stats", "requests",
                            "progress", "sales", "counters"}) {
    EXPECT_FALSE(database->Ask("SELECT 1 FROM " + std::string(table)).Next()) << table;
  }
}

// Another device renews its session, or signs in, while the account is deleted.
TEST_P(SharedService, LeavesNoSessionOfADeletedAccount) {
  const std::int64_t now = 1'800'000'000;
  const Json signIn = {{"identity", "device"}, {"secret", "phone"}};
  for (int i = 0; i < 50; ++i) {
    const Json session = Answer(*Pool, "signIn", signIn, "", now);
    std::atomic<bool> deleted = false;
    std::vector<std::future<void>> devices;
    for (int device = 0; device < 2; ++device) {
      devices.push_back(std::async(std::launch::async, [&] {
        while (!deleted) {
          try {
            Answer(*Pool, "renew", {{"refresh", session["refresh"]}}, "", now);
          } catch (const BackendError& refused) {
            EXPECT_EQ(refused.Status, 401);
            return;
          }
        }
      }));
    }
    Answer(*Pool, "deleteAccount", Json::object(), session["auth"], now);
    deleted = true;
    for (std::future<void>& device : devices) device.get();
    const auto database = GetParam()->Open(Game.DataFolder());
    ASSERT_FALSE(database->Ask("SELECT 1 FROM tokens").Next()) << "try " << i;
  }
}

// Two devices of one player; each sends every request twice at the same time.
TEST_P(SharedService, LosesAndDoublesNothingWhenAllComeAtOnce) {
  constexpr int each = 40;
  const std::int64_t now = 1'800'000'000;
  const std::string token = Answer(*Pool, "signIn", {{"identity", "device"}, {"secret", "phone"}}, "", now)["auth"];
  std::vector<std::future<void>> players;
  for (const char* name : {"a", "a", "b", "b"}) {
    players.push_back(std::async(std::launch::async, [&, name] {
      for (int i = 0; i < each; ++i) {
        Json change = ToJson(Change{.Currencies = {{"coins", i % 4 == 3 ? -5 : 3}}, .GrantItems = {{"egg_topaz", 1}}});
        change["request"] = name + std::to_string(i);
        Answer(*Pool, "change", change, token, now);
      }
    }));
  }
  for (std::future<void>& player : players) player.get();
  EXPECT_EQ(Answer(*Pool, "wallet", Json::object(), token, now)["wallet"]["coins"], 100 + 2 * (30 * 3 - 10 * 5));
  int eggs = 0;
  for (const Json& item : Answer(*Pool, "items", Json::object(), token, now))
    if (item["id"] == "egg_topaz") eggs += item["count"].get<int>();
  EXPECT_EQ(eggs, 2 * each);
}

TEST_P(SharedService, RefusesUnknownAccountsAndBadRequests) {
  const auto phone = SignIn("phone");
  const std::string player = Await(Ask(*phone, "showCode", {{"secret", "phone"}}))["code"];
  const std::string id = Await(phone->Server->Client().GetAccount(*phone->Server->Session())).GoogleId;
  const struct {
    const char* Procedure;
    Json Arguments;
    const char* Token;
    int Status;
  } cases[] = {
      {"wallet", Json::object(), "", 401},
      {"wallet", Json::object(), "made.up", 401},
      {"signIn", {{"identity", "google"}, {"secret", id}}, "", 401},
      {"signIn", {{"identity", "google"}, {"secret", ""}}, "", 401},
      {"signIn", {{"identity", "device"}, {"secret", ""}}, "", 401},
      {"signIn", {{"identity", "by name"}, {"secret", "x"}}, "", 400},
      {"adoptLostAccount", {{"secret", "x"}}, "", 401},
      {"enterCode", {{"code", "' OR 1=1"}, {"secret", "x"}}, nullptr, 404},
      {"forgetPurchases", Json::object(), nullptr, 404},
      {"change", "no arguments", nullptr, 400},
  };
  for (const auto& [procedure, arguments, token, status] : cases) {
    const std::string who = token ? token : phone->Server->Session()->AuthToken;
    EXPECT_EQ(StatusOf(phone->Line->Ask(procedure, arguments, who)), status) << procedure << arguments;
  }
  EXPECT_EQ(Await(phone->Line->Ask("lostAccount", {{"secret", "x"}}, ""))["found"], false) << "it is the only one";
}

TEST_P(SharedService, LimitsHowOftenCodesAndSignInsAreTried) {
  const auto phone = SignIn("phone");
  httplib::Client line("127.0.0.1", Port);
  const Json code = {{"code", "WRNGCODE"}, {"secret", "phone"}};
  for (const auto& [procedure, status] : {std::pair("showCode", 200), {"enterCode", 404}}) {
    const Json same = {{"procedure", procedure}, {"arguments", code}, {"id", procedure}};
    for (int lost = 0; lost < 20; ++lost) {  // answers, so that the phone asks again under the same id
      const auto answer = line.Post("/ask", {{"Authorization", "Bearer " + phone->Server->Session()->AuthToken}},
                                    same.dump(), "application/json");
      ASSERT_TRUE(answer);
      EXPECT_EQ(answer->status, status);
    }
  }
  std::int64_t status = 0;
  int tries = 2;
  while (status != 429 && ++tries < 100)
    status = StatusOf(Ask(*phone, "enterCode", {{"code", "ABCDEFGH"}, {"secret", "phone"}}));
  EXPECT_EQ(tries, 11);
  for (tries = 0, status = 0; status != 429 && ++tries < 100;)
    status = StatusOf(phone->Server->Client().Authenticate(Identity::Device, "guess " + std::to_string(tries)));
  EXPECT_EQ(tries, 60);
}

TEST_P(SharedService, CountsAllAddressesOfOneNetworkTogether) {
  const auto signIn = [this](const std::string& address) { return SignInFrom(address, address); };
  for (int i = 0; i < 60; ++i) EXPECT_EQ(signIn("2001:db8::" + std::to_string(i)), 200);
  EXPECT_EQ(signIn("2001:db8::ffff"), 429);
  EXPECT_EQ(signIn("2001:db8:0:1::1"), 200);
  for (int i = 0; i < 61; ++i) EXPECT_EQ(signIn("::ffff:10.0.0." + std::to_string(i)), 200) << "IPv4";
}

TEST_P(SharedService, LimitsNewAccountsOfAnAddressButRefusesNoPlayerWhoHasOne) {
  Http.reset();
  Http = std::make_unique<HttpService>(*Pool, HttpService::Settings{.Port = Port, .NewAccountsPerDay = 2});
  const struct {
    const char *Address, *Secret;
    int Status;
  } cases[] = {{"10.0.0.1", "a", 200}, {"10.0.0.1", "a", 200}, {"10.0.0.1", "b", 200}, {"10.0.0.1", "c", 429},
               {"10.0.0.1", "b", 200}, {"10.0.0.2", "c", 200}, {"10.0.0.1", "c", 200}, {"10.0.0.1", "d", 429},
               {"", "d", 200},         {"", "e", 200},         {"", "f", 200}};  // some web servers name no address
  for (const auto& [address, secret, status] : cases)
    EXPECT_EQ(SignInFrom(address, secret), status) << address << ' ' << secret;
}

TEST(SharedAllowance, IsWholeAgainWhenItsTimeIsOver) {
  const std::int64_t now = 1'800'000'000;
  Allowance allowance(1, Day);
  EXPECT_TRUE(allowance.Take("school", now));
  EXPECT_TRUE(allowance.IsUsedUp("school", now + Day - 1));
  EXPECT_FALSE(allowance.IsUsedUp("school", now + Day));
}

TEST_P(SharedService, AnswersOthersWhileTheRequestsOfOneAccountWait) {
  if (GetParam()->OneWriter) GTEST_SKIP() << "A file is locked for all players at once";
  const auto other = SignIn("other");
  std::vector<std::unique_ptr<Device>> devices;
  for (int i = 0; i < 4; ++i) devices.push_back(SignIn("phone"));
  const auto database = GetParam()->Open(Game.DataFolder());
  std::optional<Transaction> busy(*database);
  database->LockPlayer(devices[0]->Server->UserId());
  std::vector<engine::Task<ChangeResult>> earned;
  for (const auto& device : devices) earned.push_back(device->Economy->Grant({{"coins", 1}}));
  const auto begin = std::chrono::steady_clock::now();
  while (std::chrono::steady_clock::now() < begin + std::chrono::milliseconds(500)) Game.Step(0.001);
  EXPECT_EQ(Coins(*other), 100);
  EXPECT_LT(std::chrono::steady_clock::now(), begin + std::chrono::seconds(3));
  busy.reset();
  for (engine::Task<ChangeResult>& one : earned) Await(std::move(one));
  EXPECT_EQ(Coins(*devices[0]), 104);
}

TEST_P(SharedService, AnswersOthersWhileManyAccountsOfOneAddressWait) {
  if (GetParam()->OneWriter) GTEST_SKIP() << "A file is locked for all players at once";
  const auto other = SignIn("other");
  const auto database = GetParam()->Open(Game.DataFolder());
  std::vector<std::unique_ptr<Device>> devices;
  for (int i = 0; i < 8; ++i) devices.push_back(SignIn("phone " + std::to_string(i)));
  for (const auto& [address, accounts] : {std::pair("10.0.0.1", 8), {"", 3}}) {  // some web servers name no address
    std::optional<Transaction> busy(*database);
    std::vector<std::jthread> waiting;
    for (int i = 0; i < accounts; ++i) {
      database->LockPlayer(devices[i]->Server->UserId());
      waiting.emplace_back([this, address, token = devices[i]->Server->Session()->AuthToken] {
        httplib::Client line("127.0.0.1", Port);
        line.Post("/ask", {{"Authorization", "Bearer " + token}, {"X-Forwarded-For", address}},
                  R"({"procedure": "updateStats", "arguments": {"request": "x", "updates": []}, "id": ""})",
                  "application/json");
      });
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(300));
    const auto begin = std::chrono::steady_clock::now();
    EXPECT_EQ(Coins(*other), 100);
    EXPECT_LT(std::chrono::steady_clock::now(), begin + std::chrono::seconds(3)) << address;
    busy.reset();
  }
}

TEST_P(SharedService, CountsNothingForAnAccountThatStrangersAskInItsName) {
  const auto phone = SignIn("phone");
  const auto ask = [&](const std::string& procedure, const std::string& token, int address) {
    httplib::Client line("127.0.0.1", Port);
    const auto answer = line.Post(
        "/ask", {{"Authorization", "Bearer " + token}, {"X-Forwarded-For", "10.0.0." + std::to_string(address)}},
        Json{{"procedure", procedure}, {"arguments", {{"code", "ABCDEFGH"}, {"secret", "phone"}}}, {"id", ""}}.dump(),
        "application/json");
    return answer ? answer->status : 0;
  };
  const std::string madeUp = phone->Server->UserId() + ".9999999999.x", own = phone->Server->Session()->AuthToken;
  for (int address = 0; address < 20; ++address) EXPECT_EQ(ask("enterCode", madeUp, address), 401);
  EXPECT_EQ(ask("enterCode", own, 20), 404) << "it may still try";

  std::atomic<bool> ends = false;
  std::vector<std::jthread> strangers;
  for (int i = 0; i < 8; ++i) {
    strangers.emplace_back([&] {
      while (!ends) ask("wallet", madeUp, 21);
    });
  }
  for (int i = 0; i < 100; ++i) EXPECT_EQ(ask("wallet", own, 22), 200);
  ends = true;
}

TEST_P(SharedService, SharesItsPortWithNoOtherService) {
  EXPECT_THROW(HttpService(*Pool, {.Port = Port}), engine::InvalidOperation);
}

TEST_P(SharedService, GoesOnWhereItWasWhenItIsBack) {
  const auto phone = SignIn("phone");
  Await(phone->Economy->Grant({{"coins", 1}}));
  Http.reset();
  EXPECT_THROW(Await(phone->Economy->Grant({{"coins", 2}})), Unreachable);
  EXPECT_FALSE(phone->Line->Online());
  const engine::Task<> earned = phone->Server->ApplySurely({.Currencies = {{"coins", 4}}});
  Start();
  Await(earned);
  EXPECT_TRUE(phone->Line->Online());
  EXPECT_EQ(Coins(*phone), 105);
}

TEST_P(SharedService, DoesARepeatedRequestOnce) {
  const auto phone = SignIn("phone");
  const std::string body = R"({"procedure": "deleteAccount", "arguments": {}, "id": "one"})";
  const engine::WebRequest request = {.Address = "http://127.0.0.1:" + std::to_string(Port) + "/ask",
                                      .Body = body,
                                      .Headers = {"Authorization: Bearer " + phone->Server->Session()->AuthToken}};
  for (int i = 0; i < 2; ++i) EXPECT_EQ(Await(engine::AskWeb(request)).Status, 200);
  engine::WebRequest another = request;
  another.Body.replace(body.find("one"), 3, "two");
  EXPECT_EQ(Await(engine::AskWeb(another)).Status, 401);
  another.Body = std::string(300'000, ' ') + body;
  EXPECT_EQ(Await(engine::AskWeb(another)).Status, 413);
}

TEST_P(SharedService, RefusesRequestsWithFarMoreEntriesThanTheGameSends) {
  const auto phone = SignIn("phone");
  const auto send = [&](int entries) {
    Json updates = Json::array();
    for (int i = 0; i < entries; ++i)
      updates.push_back({{"public", true}, {"name", "Highscore"}, {"operator", "max"}, {"value", i}});
    return StatusOf(Ask(*phone, "updateStats", {{"request", std::to_string(entries)}, {"updates", updates}}));
  };
  EXPECT_EQ(send(200), 0);
  EXPECT_EQ(send(400), 413);
}

TEST_P(SharedService, ForgetsOldRequestsOnceTheyFillTheDisk) {
  const auto phone = SignIn("phone");
  GetParam()
      ->Open(Game.DataFolder())
      ->Do(
          "INSERT INTO requests (user, id, granted) WITH RECURSIVE runs(run) AS (SELECT 1 UNION ALL SELECT run + 1 "
          "FROM runs WHERE run < 1000) SELECT ?, 'run ' || run, ? FROM runs",
          phone->Server->UserId(), "[" + std::string(10'000, ' ') + "]");
  for (int i = 0; i < 100; ++i) Await(phone->Economy->Grant({{"coins", 1}}));  // looks at each hundredth
  const auto isBooked = [&](const std::string& id) { return Await(Ask(*phone, "isBooked", {{"id", id}}))["booked"]; };
  EXPECT_EQ(isBooked("run 1"), false);
  EXPECT_EQ(isBooked("run 500"), true);
  EXPECT_EQ(Coins(*phone), 200);
}

TEST_P(SharedService, TakesNoBodyThatIsDearToRead) {
  for (const char* header : {"Transfer-Encoding: chunked", "Content-Encoding: gzip", "Content-Encoding: br",
                             "Content-Type: multipart/form-data; boundary=b"}) {
    const engine::WebRequest request = {.Address = "http://127.0.0.1:" + std::to_string(Port) + "/ask",
                                        .Body = R"({"procedure": "wallet", "arguments": {}, "id": ""})",
                                        .Headers = {header}};
    EXPECT_EQ(Await(engine::AskWeb(request)).Status, 415) << header;
  }
}

TEST(SharedTables, LieBesideThoseOfOtherPrograms) {
  Postgres database("options='-csearch_path=own,others'");
  database.Do("DROP SCHEMA IF EXISTS own, others CASCADE");
  for (const std::string schema : {"own", "others"}) database.Do("CREATE SCHEMA " + schema);
  database.Do("CREATE TABLE others.things (id TEXT)");
  EXPECT_FALSE(database.HasTable("things"));
  database.MakeTables({"things (id TEXT)"});
  EXPECT_TRUE(database.HasTable("things"));
}

TEST(SharedClock, FollowsTheMachineButNoLeapThatDoesNotLast) {
  ServiceClock clock;
  const double leap = 400.0 * Day;
  EXPECT_EQ(clock.At(1005, 1000), 1005);
  EXPECT_EQ(clock.At(1010 + leap, 1010), 1015);
  EXPECT_EQ(clock.At(1020, 1020), 1025) << "put back, it goes on steadily";
  EXPECT_EQ(clock.At(2000 + leap, 2000), 2005);
  EXPECT_EQ(clock.At(3000 + leap, 3000), 3000 + leap);
  EXPECT_EQ(clock.At(3010, 3010), 3010 + leap);
  EXPECT_EQ(clock.At(3700, 3700), 3700) << "it was wrong, and is corrected";
}

TEST(SharedLine, TakesAnAnswerFromNoPossibleTimeForNone) {
  engine::TestGame game;
  for (const std::string time : {"1e300", "9e15", "-1e18"}) {
    WebServer server;
    server.Post("/ask", [time](const httplib::Request&, httplib::Response& answer) {
      answer.set_content(R"({"answer": {}, "time": )" + time + "}", "application/json");
    });
    const auto line = engine::MakeOwned<RemoteService>(server.Address(""));
    const engine::Task<Json> asked = line->Ask("wallet", Json::object(), "");
    while (!asked.Done()) game.Step(0.001);
    EXPECT_THROW(asked.Result(), Unreachable) << time;
  }
}

TEST(SharedFile, KeepsAnsweredChangesWhenTheDiskIsFull) {
  const engine::TestGame game;
  bool isFull = true;
  DatabasePool pool(
      [&] {
        auto file = AFile.Open(game.DataFolder());
        if (isFull) file->Do("PRAGMA max_page_count = 100");
        return file;
      },
      {.Count = 2, .OneWriter = true});
  const std::int64_t now = 1'800'000'000;
  const std::string token = Answer(pool, "signIn", {{"identity", "device"}, {"secret", "phone"}}, "", now)["auth"];
  int earned = 0;
  const auto earn = [&] {
    Json change = ToJson(Change{.Currencies = {{"coins", 1}}});
    change["request"] = "run " + std::to_string(earned);
    Answer(pool, "change", change, token, now);
    ++earned;
  };
  EXPECT_THROW(for (int i = 0; i < 10'000; ++i) earn(), Unreachable);
  EXPECT_GT(earned, 0);
  isFull = false;
  earn();
  EXPECT_EQ(Answer(pool, "wallet", Json::object(), token, now)["wallet"]["coins"], 100 + earned);
}

// A connection that breaks (Opens), or that finds the database locked while getting ready.
struct NeverReady final : Database {
  explicit NeverReady(bool opens) : Opens(opens) {}
  bool HasTable(std::string_view) override { return false; }
  bool LockPlayer(const std::string&) override { return false; }
  std::unique_ptr<Rows::Source> Query(std::string_view, std::span<const Value>) override {
    throw DatabaseError(DatabaseError::Other, "gone");
  }
  int Execute(std::string_view, std::span<const Value>) override {
    if (!Opens) throw DatabaseError(DatabaseError::InUse, "busy");
    return 0;
  }
  void Begin() override { throw DatabaseError(DatabaseError::Other, "gone"); }
  bool Opens;
};

TEST(SharedDatabase, IsConnectedAnewWhenItWasNotReady) {
  const engine::TestGame game;
  int connections = 0;
  DatabasePool pool(
      [&]() -> std::unique_ptr<Database> {
        if (++connections > 2) return AFile.Open(game.DataFolder());
        return std::make_unique<NeverReady>(connections == 1);
      },
      {.Count = 1});
  EXPECT_TRUE(
      Answer(pool, "signIn", {{"identity", "device"}, {"secret", "phone"}}, "", 1'800'000'000).contains("auth"));
  EXPECT_EQ(connections, 3);
}

}  // namespace services
