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
    for (int i = 0; i < 20'000 && !task.Done(); ++i) {
      game.Step(1 / 60.0);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return task.Result();
  };
  EXPECT_THROW(ask(), Unreachable);
  EXPECT_TRUE(line->Online());
  isThere = false;
  EXPECT_THROW(ask(), Unreachable);
  EXPECT_FALSE(line->Online());
}

}  // namespace
}  // namespace services
