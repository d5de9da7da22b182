/*
 * Checks how the arguments are read from NembraCommandLine.txt in the game's data folder, and that
 * the process's own command line is used when there is no such file.
 */
#include "framework/platform/runtime_command_line.h"

#include <gmock/gmock.h>

#include "engine/loop/test_game.h"
#include "engine/storage/files.h"

namespace Ostrel::Nembra::Utilities {
namespace {

using testing::ElementsAre;

TEST(RuntimeCommandLine, ComesFromTheFirstLineWithText) {
  const TestGame game;
  // Overwrites the file before asking, so the calls below also show that the arguments are read
  // afresh.
  const auto argumentsOf = [&](std::string_view file) {
    WriteFile(game.DataFolder() / "NembraCommandLine.txt", file);
    return RuntimeCommandLine::GetCommandLineArgs();
  };
  // The comment and the blank line are skipped, the trailing remark is cut off, and the second
  // line with arguments is ignored.
  const auto arguments =
      argumentsOf("// a comment\r\n\r\n  -SessionThemeOverride Mossvale // now\r\n-SessionThemeOverride Other");
  // The empty first element fills the place that the program's name has in a process's own
  // arguments.
  EXPECT_THAT(arguments, ElementsAre("", "-SessionThemeOverride", "Mossvale"));
  // Option names match in any case. "Mossvale" comes last, so no value follows it and the result
  // is empty.
  EXPECT_EQ(RuntimeCommandLine::ValueOf(arguments, "-sessionthemeoverride"), "Mossvale");
  EXPECT_EQ(RuntimeCommandLine::ValueOf(arguments, "Mossvale"), "");

  // Quotes hold words together and stay in the argument.
  EXPECT_THAT(argumentsOf("a \"b c\" d"), ElementsAre("", "a", "\"b c\"", "d"));
  // An unclosed quote leaves the line in one piece.
  EXPECT_THAT(argumentsOf("a \"b c d"), ElementsAre("", "a \"b c d"));
  // Two spaces in a row yield an empty argument between them.
  EXPECT_THAT(argumentsOf("-x  y"), ElementsAre("", "-x", "", "y"));
  // UTF-16 with a byte order mark. The length is given because the text holds zero bytes, at which
  // a plain literal would end.
  EXPECT_THAT(argumentsOf(std::string_view("\xFF\xFE-\0x\0", 6)), ElementsAre("", "-x"));  // as some editors save it
}

TEST(RuntimeCommandLine, IsTheProcesssOwnWithoutAFile) {
  const TestGame game;
  EXPECT_THAT(RuntimeCommandLine::GetCommandLineArgs()[0], testing::HasSubstr("tests-framework"));
  EXPECT_THAT(RuntimeCommandLine::CommandLine(), testing::HasSubstr("tests-framework"));
}

}  // namespace
}  // namespace Ostrel::Nembra::Utilities
