#include <gtest/gtest.h>

#include <set>

#include "engine/loop/test_game.h"
#include "engine/storage/files.h"
#include "tools/console/commands/command_table.h"
#include "tools/pages/debug_pages.h"

namespace Vantor::Tools {
namespace {

// The build links the players' game beside this program.
TEST(PlayersGame, HasNothingOfWhatDevelopersUse) {
  const TestGame game;
  const auto here = std::filesystem::read_symlink("/proc/self/exe");
  const std::string developers = ReadFile(here).value_or("");
  const std::string players = ReadFile(here.parent_path() / "vantor-player").value_or("");
  ASSERT_FALSE(players.empty());

  std::vector<std::string> names;
  for (const auto& command : CommandTable().Take()) names.push_back(command->Name());
  EXPECT_EQ(names.size(), 32u);
  for (const DebugPage* const page : DebugPages) names.emplace_back(page->Title);

  // Names that the game has for things of its own.
  const std::set<std::string> shared{"CapFPS",        "Clear",  "FPSReporter", "Invincibility", "TimeScaleMultiplier",
                                     "Account Level", "Runner", "Drawing",     "Time"};
  for (const std::string& name : names) {
    const std::string literal = '\0' + name + '\0';
    EXPECT_NE(developers.find(name), developers.npos) << name;
    if (!shared.contains(name)) EXPECT_EQ(players.find(literal), players.npos) << name;
  }
  const std::string ofTools = typeid(CommandTable).name();  // "N6Vantor5Tools…"
  const std::string prefix = ofTools.substr(0, ofTools.find("12CommandTable"));
  EXPECT_NE(developers.find(prefix), developers.npos);
  EXPECT_EQ(players.find(prefix), players.npos) << "no class of the tools either";
}

}  // namespace
}  // namespace Vantor::Tools
