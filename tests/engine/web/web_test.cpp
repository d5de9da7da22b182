/*
 * Sends requests through AskWeb to a real HTTP server on this machine. Each test registers
 * handlers on the server, and Ask then steps the game until the task is done and hands back its
 * WebAnswer. Game and server run on different threads, so an answer needs both game frames and
 * real time. The tests look at good answers, at requests that must end with a Trouble text, and at
 * a restart during a request.
 */
#include "engine/web/web.h"

#include <gtest/gtest.h>

#include <chrono>

#include "engine/loop/test_game.h"
#include "web/web_server.h"

namespace engine {
namespace {

struct WebTest : testing::Test {
  WebAnswer Ask(WebRequest request) {
    const Task<WebAnswer> task = AskWeb(std::move(request));
    EXPECT_FALSE(task.Done()) << "answers come on a later frame";
    // Game time and real time advance together by 1 ms a round, and the sleep leaves the server's
    // thread time to answer. The 20,000 rounds allow about 20 seconds before the loop gives up.
    for (int i = 0; i < 20'000 && !task.Done(); ++i) {
      game.Step(0.001);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return task.Result();
  }
  TestGame game;
  // Declared after the game and so destroyed first, which joins the server's thread while the game
  // still exists.
  WebServer server;
};

TEST_F(WebTest, BringsStatusAndBody) {
  server.Post("/echo", [](const httplib::Request& request, httplib::Response& answer) {
    answer.status = 418;
    answer.set_content(request.get_header_value("Who") + request.body, "text/plain");
  });
  server.Get("/read",
             [](const httplib::Request&, httplib::Response& answer) { answer.set_content("news", "text/plain"); });

  // The explicit length 5 keeps the leading zero byte, which would otherwise end the string. With
  // "me" in front the answer has 7 bytes.
  const WebAnswer echo =
      Ask({.Address = server.Address("/echo"), .Body = std::string("\0body", 5), .Headers = {"Who: me"}});
  EXPECT_EQ(echo.Status, 418);
  EXPECT_EQ(echo.Body, std::string("me\0body", 7));
  EXPECT_EQ(Ask({.Address = server.Address("/read")}).Body, "news");
}

TEST_F(WebTest, SaysWhyThereIsNoAnswer) {
  server.Get("/long", [](const httplib::Request&, httplib::Response& answer) {
    answer.set_content(std::string(5000, 'x'), "text/plain");
  });
  server.Get("/slow", [](const httplib::Request&, httplib::Response&) {
    std::this_thread::sleep_for(std::chrono::milliseconds(300));
  });
  server.Get("/away", [this](const httplib::Request&, httplib::Response& answer) {
    answer.set_redirect(server.Address("/long"));  // back to plain http
  });
  std::string gone;
  {
    // The server ends with this block, so the address kept in gone is one where it no longer
    // listens.
    const WebServer closed;
    gone = closed.Address("/");
  }
  // The limits are just missed on purpose: 5000 bytes against 4999, and a handler that takes 300
  // ms against 50 ms.
  for (const WebRequest& request : std::vector<WebRequest>{
           {.Address = server.Address("/long"), .MostBytes = 4999},
           {.Address = server.Address("/slow"), .Seconds = 0.05},
           {.Address = server.Address("/away")},
           {.Address = gone},
           {.Address = "http://example.org/"},
           {.Address = "http://localhost@example.org/"},
           {.Address = "file:///etc/hostname"},
           {.Address = "no address"},
       }) {
    const WebAnswer answer = Ask(request);
    EXPECT_EQ(answer.Status, 0) << request.Address;
    EXPECT_EQ(answer.Body, "") << request.Address;
    EXPECT_NE(answer.Trouble, "") << request.Address;
  }
}

TEST_F(WebTest, DoesNotDelayTheEndOfTheGame) {
  server.Get("/slow",
             [](const httplib::Request&, httplib::Response&) { std::this_thread::sleep_for(std::chrono::seconds(1)); });
  AskWeb({.Address = server.Address("/slow")});
  game.Run(0.1);
  // The handler sleeps for a whole second, so a restart that waited for it would miss the limit of
  // 500 ms.
  const auto start = std::chrono::steady_clock::now();
  game.Restart();
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(500));
}

}  // namespace
}  // namespace engine
