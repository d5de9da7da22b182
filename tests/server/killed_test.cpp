#include <gtest/gtest.h>

#include <atomic>
#include <thread>

#include "backend_program.h"
#include "databases.h"
#include "engine/data/json_parser.h"
#include "engine/loop/test_game.h"
#include "services/backend/answers.h"

namespace services {

// The service's own program, killed again and again while a player earns coins.
struct KilledService : testing::TestWithParam<const DatabaseKind*> {
  KilledService() { GetParam()->Open(Game.DataFolder()); }
  void Start() { Program.Start(GetParam()->Address(Game.DataFolder())); }

  // Repeats a request until it is answered, as the game does.
  Json Ask(const std::string& procedure, const Json& arguments) {
    const std::string body = Json{{"procedure", procedure}, {"arguments", arguments}, {"id", ""}}.dump();
    for (int tries = 0; tries < 3000; ++tries) {
      httplib::Client line("127.0.0.1", Program.Port);
      const auto answer = line.Post("/ask", {{"Authorization", "Bearer " + Token}}, body, "application/json");
      if (answer && answer->status == 200) return engine::ParseMessage(answer->body)["answer"];
      if (answer && answer->status != 503) ADD_FAILURE() << answer->body;
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    ADD_FAILURE() << "no answer to " << procedure;
    return Json::object();
  }

  engine::TestGame Game;
  BackendProgram Program;
  std::string Token;
};
INSTANTIATE_TEST_SUITE_P(With, KilledService, testing::Values(&AFile, &APostgres),
                         [](const auto& info) { return std::string(info.param->Name); });

TEST_P(KilledService, KeepsEachAnsweredChangeOnce) {
  Start();
  Token = Ask("signIn", {{"identity", "device"}, {"secret", "phone"}}).value("auth", "");
  std::atomic<bool> ends = false;
  std::atomic<int> earned = 0;
  std::thread player([&] {
    for (; !ends; ++earned) {
      Json change = ToJson(Change{.Currencies = {{"coins", 1}}});
      change["request"] = std::to_string(earned);
      Ask("change", change);
    }
  });
  for (int kills = 0; kills < 8; ++kills) {
    for (const int before = earned; earned < before + 10;) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    if (kills % 4 != 3) Program.Kill();
    if (kills % 4 >= 2) GetParam()->Crash();  // the database crashes alone, or together with the service
    if (!Program.Runs()) Start();
  }
  ends = true;
  player.join();
  EXPECT_EQ(Ask("wallet", Json::object())["wallet"]["coins"], 100 + earned);
}

}  // namespace services
