#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "backend_program.h"
#include "engine/loop/test_game.h"

namespace services {

using namespace std::chrono;

// A request for thousands of overlapping parts would be answered with thousands of copies.
TEST(Ranges, DoNotMultiplyAnAnswer) {
  engine::TestGame game;
  BackendProgram program;
  program.Start("players.db", game.DataFolder());
  for (const auto end = steady_clock::now() + 30s; !program.Answers() && steady_clock::now() < end;)
    std::this_thread::sleep_for(10ms);

  std::string parts = "bytes=0-";
  while (parts.size() < 2000) parts += ",0-";
  httplib::Client client("127.0.0.1", program.Port);
  for (const char* const path : {"/time", "/nowhere"}) {
    const auto answer = client.Get(path, {{"Range", parts}});
    ASSERT_TRUE(answer);
    EXPECT_LT(answer->body.size(), 1000U) << path;
  }
}

}  // namespace services
