/*
 * Checks how version texts compare, and what a start does when the flags demand a minimum version.
 * The fixture rewrites the head of the flags asset before the test steps the game, and each test
 * then waits for the conflict view or for the title. Too low a version has to show the view and
 * keep the title away.
 */
#include <gmock/gmock.h>

#include "engine/storage/files.h"
#include "engine/storage/replaced_assets.h"
#include "engine/system/browser.h"
#include "engine/ui/button.h"
#include "game/startup/gates/enforce_game_version_boot_step.h"
#include "game/startup/gates/game_version_conflict.h"
#include "startup/started_game.h"

namespace Vantor {
namespace {

TEST(GameVersion, IsComparedPartByPart) {
  const TestGame game;
  struct Case {
    const char *Version, *Minimum;
    bool IsOlder;
  };
  // The parts compare as numbers, so 1.9 is older than 1.10, and a missing part counts as less
  // than a zero: 1.4 is older than 1.4.0. If either text cannot be read as a version, the answer
  // is false, so a broken flag locks nobody out.
  for (const Case& test : {Case{"1.4.2 (1234)", "1.4.2", false}, Case{"1.4", "1.4.0", true}, Case{"1.9", "1.10", true},
                           Case{"2.0", "1.9.9", false}, Case{"3", "4.0", false}, Case{"1.0", "soon", false},
                           Case{"Unknown. It cannot be read", "9.0", false}, Case{"1.0", "", false}})
    EXPECT_EQ(IsOlderVersion(test.Version, test.Minimum), test.IsOlder) << test.Version << " < " << test.Minimum;
}

struct OldGame : StartedGame {
  static void Demand(const std::string& version, const std::string& store) {
    const std::string flags = *ReadAsset("services/flags.json");
    // Everything before the first ']' is replaced. The rest is kept from that bracket on, so it
    // closes the new array.
    const std::size_t end = flags.find(']');
    ReplaceAsset("services/flags.json", R"({"RavAdod-AppInfo": [{"Name": "MINGAMEVERSION", "Value": ")" + version +
                                            R"("}, {"Name": "AndroidStoreLink", "Value": ")" + store + "\"}" +
                                            flags.substr(end));
  }
  // The manager is looked up first, because Comes already polls this before the start has
  // registered it.
  static UI::UI_GameVersionConflict* Notice() {
    return ServiceLocator::Find<UI::UIManager>() ? View<UI::UI_GameVersionConflict>() : nullptr;
  }
  static Button& Update() { return *scenes->FindByName("WeblinkButton")->Find<Button>(); }
};

TEST_F(OldGame, LeadsToTheStoreAndNoFurther) {
  Demand("99.0", "https://store.example/vantor");
  ASSERT_TRUE(Comes(&Notice));
  Game.Run(1);
  std::string opened;
  browser->Start = [&](const std::string& address) { return opened = address, true; };
  Update().Click();
  EXPECT_EQ(opened, "https://store.example/vantor");
  // This waits the full 15 seconds, so a gate that opened late would also fail the test.
  EXPECT_FALSE(TitleComes());
}

TEST_F(OldGame, HasNoButtonWithoutAStore) {
  Demand("99.0", "");
  ASSERT_TRUE(Comes(&Notice));
  EXPECT_FALSE(scenes->FindByName("WeblinkButton"));
}

TEST_F(OldGame, StartsWhenNobodyDemandsMore) {
  Demand("1.0", "");
  EXPECT_TRUE(TitleComes());
}

}  // namespace
}  // namespace Vantor
