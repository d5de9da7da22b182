/*
 * Checks which addresses the browser hands to Start, replaced here by a function that only
 * collects them, so nothing really opens.
 */
#include "engine/system/browser.h"

#include <gmock/gmock.h>

#include "engine/loop/test_game.h"

namespace engine {
namespace {

TEST(Browser, OpensWebPagesAndNothingElse) {
  const TestGame game;
  std::vector<std::string> opened;
  browser->Start = [&](const std::string& address) { return opened.push_back(address), true; };
  // The scheme may be in capitals, but an address without a host or with a space or line break is
  // refused.
  for (const char* address :
       {"https://vantor.example/news?a=1&b=$(x)", "HTTP://vantor.example", "", "http://", "file:///etc/passwd",
        "javascript:alert(1)", "-https://a", "https://a b", "https://a\n"}) {
    browser->Open(address);
  }
  EXPECT_THAT(opened, testing::ElementsAre("https://vantor.example/news?a=1&b=$(x)", "HTTP://vantor.example"));
}

}  // namespace
}  // namespace engine
