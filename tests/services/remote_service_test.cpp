/*
 * Checks how the connection to the backend judges failed requests: when it counts as offline, and
 * which requests it sends a second time. Each test answers from a local web server whose handlers
 * run beside the test, hence the atomics, and steps a TestGame until the task is done. A failure
 * shows as Result() throwing or as Error() being set.
 */
#include <gtest/gtest.h>

#include <atomic>
#include <nlohmann/json.hpp>

#include "engine/loop/test_game.h"
#include "services/backend/backend_error.h"
#include "services/backend/connection.h"
#include "web/web_server.h"

namespace services {
namespace {

TEST(RemoteService, IsAwayOnlyOnceItAnswersNothing) {
  engine::TestGame game;
  std::atomic<bool> isThere = true;
  WebServer server;
  server.Get("/time", [&](const httplib::Request&, httplib::Response& answer) {
    answer.set_content(isThere ? R"({"time": 1800000000})" : "", "application/json");
  });  // all other requests fail
  const auto line = ConnectToBackend(server.Address(""));
  const auto ask = [&] {
    const engine::Task<Json> task = line->Ask("updateStats", Json::object(), "");
    // The exchange takes real time while the game's clock moves by steps, so a pause of 1 ms
    // follows each step. At most 20'000 steps are made, about 333 game seconds, so a task that
    // never ends can't hang the loop.
    for (int i = 0; i < 20'000 && !task.Done(); ++i) {
      game.Step(1 / 60.0);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return task.Result();
  };
  EXPECT_THROW(ask(), Unreachable);
  // The request failed, but /time still answers, and that is enough to count as online.
  EXPECT_TRUE(line->Online());
  isThere = false;
  EXPECT_THROW(ask(), Unreachable);
  EXPECT_FALSE(line->Online());
}

// After a long wait without an answer, only what the player may have paid for is asked again, after all others.
TEST(RemoteService, AsksAgainAfterALongWaitOnlyForWhatMayHaveBeenPaid) {
  engine::TestGame game;
  std::atomic<int> asked = 0;
  std::atomic<bool> isLate = false;  // for the first answer
  std::string order;  // procedures; only the server writes it, and each answer comes after that
  WebServer server;
  const auto say = [](httplib::Response& answer, const char* text) { answer.set_content(text, "application/json"); };
  server.Get("/time",
             [&](const httplib::Request&, httplib::Response& answer) { say(answer, R"({"time": 1800000000})"); });
  server.Post("/ask", [&](const httplib::Request& request, httplib::Response& answer) {
    order += Json::parse(request.body).at("procedure").get<std::string>() + " ";
    // Only the first request of a case is held back and fails; later ones are answered at once.
    if (++asked > 1) return say(answer, R"({"answer": {}, "time": 1800000000})");
    while (!isLate) std::this_thread::yield();
    answer.status = 502;  // a proxy gives up
  });
  const auto line = ConnectToBackend(server.Address(""));
  const struct {
    const char* Procedure;
    Json Arguments;
    const char* Order;
  } cases[] = {{"buy", {{"request", "one"}}, "buy flags buy "},
               {"updateStats", {{"request", "two"}}, "updateStats flags "},
               {"store", Json::object(), "store flags "}};
  for (const auto& [procedure, arguments, expected] : cases) {
    asked = 0;
    // Must be reset before asking: it is still true from the case before, and the first answer
    // would no longer wait.
    isLate = false;
    order.clear();
    const engine::Task<Json> task = line->Ask(procedure, arguments, "");
    const engine::Task<Json> next = line->Ask("flags", Json::object(), "");
    while (asked == 0) game.Step(0.001);
    // The server holds the first request by now, so these six seconds all count as waiting for its
    // answer.
    game.Step(6);
    isLate = true;
    while (!task.Done() || !next.Done()) game.Step(0.001);
    EXPECT_EQ(order, expected);
    // This compares pointers, not text: procedure refers to the array's own element, so only the
    // first case is expected to succeed.
    EXPECT_EQ(task.Error() == nullptr, procedure == cases[0].Procedure);
  }
}

}  // namespace
}  // namespace services
