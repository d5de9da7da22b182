#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "engine/loop/test_game.h"
#include "engine/storage/files.h"
#include "tools/console/commands/command_table.h"
#include "tools/pages/debug_pages.h"

namespace Vantor::Tools {
namespace {

// The build links the players' program beside this one.
TEST(PlayersGame, HasNoToolsForDevelopers) {
  const TestGame game;
  const auto here = std::filesystem::read_symlink("/proc/self/exe");
  const std::string developers = ReadFile(here).value_or("");
  const std::string players = ReadFile(here.parent_path() / "vantor-player").value_or("");
  ASSERT_FALSE(players.empty());

  std::vector<std::string> names{"RegionBuilder"};  // an editor, which writes into the assets
  for (const auto& command : CommandTable().Take()) names.push_back(command->Name());
  for (const DebugPage* const page : DebugPages) names.emplace_back(page->Title);

  // Single words, such as "Time", also stand for other things. `shared` holds names that the game itself uses, too.
  const std::set<std::string> shared{"Account Level", "CapFPS", "FPSReporter", "HUD", "TimeScaleMultiplier"};
  const auto isOneWord = [](std::string_view name) {
    return std::none_of(name.begin() + 1, name.end(), [](char c) { return c == ' ' || (c >= 'A' && c <= 'Z'); });
  };
  int found = 0;
  for (const std::string& name : names) {
    if (isOneWord(name) || shared.contains(name)) continue;
    EXPECT_NE(developers.find(name), developers.npos) << name;
    EXPECT_EQ(players.find('\0' + name + '\0'), players.npos)
        << name << " is in the players' game; if a part of the game has that name too, it belongs to `shared`.";
    ++found;
  }
  EXPECT_GT(found, 0) << "nothing was looked for";
  const std::string ofTools = typeid(CommandTable).name();  // "N6Vantor5Tools…"
  const std::string prefix = ofTools.substr(0, ofTools.find("12CommandTable"));
  EXPECT_NE(developers.find(prefix), developers.npos);
  EXPECT_EQ(players.find(prefix), players.npos) << "no class of the tools either";
}

}  // namespace
}  // namespace Vantor::Tools
