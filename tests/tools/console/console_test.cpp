/*
 * Plays a developer at the console: scripted keys are fed in frame by frame, and the tests read
 * the input line, the shown text and what two commands of their own were told. The Console fixture
 * instantiates the console and registers those commands again whenever it is reopened. Later tests
 * look at the hold on game time and at LogHandler by themselves; those that install a log handler
 * first set the former one aside, and put it back when they are done.
 */
#include <gmock/gmock.h>

#include "engine/input/input.h"
#include "engine/input/input_script.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "engine/storage/files.h"
#include "engine/ui/entry.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/runner/input/input_actions_instance.h"
#include "tools/console/debug_command_controller_opener.h"
#include "tools/console/log_handler.h"
#include "tools/console/mode_command.h"

namespace Vantor::Tools {
namespace {

using testing::ElementsAre, testing::HasSubstr, testing::Not, testing::StartsWith;

enum class Colours { Plain, Loud, LoudForEver };
constexpr std::pair<std::string_view, Colours> ColoursNames[] = {
    {"Plain", Colours::Plain}, {"Loud", Colours::Loud}, {"Loud_For_Ever", Colours::LoudForEver}};
EnumNames<Colours> NamesOf(Colours) { return ColoursNames; }

// A mode command of which one value outlasts the console and the others do not, to try both.
class CommandColours final : public ModeCommand<Colours> {
 public:
  CommandColours() : ModeCommand("Colours", "TestColours") {}
  using ModeCommand::Chosen;

 private:
  std::string Explanation() const override { return "How bright it is."; }
  bool IsKept(Colours mode) const override { return mode == Colours::LoudForEver; }
};

// Writes down its arguments just as they arrive. The list belongs to the fixture and has to exist
// as long as the command may run.
class CommandNote final : public ConsoleCommand {
 public:
  explicit CommandNote(std::vector<std::string>& notes, std::string name = "Note")
      : ConsoleCommand(std::move(name)), notes_(&notes) {}
  std::string GetHelp() const override { return "Keeps what it is told"; }

 private:
  std::vector<std::string> Arguments() const override { return {"Milk", "Bread", "Bread and butter"}; }
  void Run(std::string_view arguments) override { notes_->push_back(std::string(arguments)); }
  std::vector<std::string>* notes_;
};

// A console, and the keyboard of a developer.
class Console : public testing::Test {
 protected:
  Console() { Open(); }
  void Open() {
    SceneObject& console = Instantiate(*assets->Find<SceneObject>("tools/console/console"));
    controller = console.Find<DebugCommandController>();
    controller->RegisterCommand(std::make_unique<CommandNote>(notes));
    controller->RegisterCommand(std::make_unique<CommandColours>());
    Game.Frames(5);
  }
  // Feeds the script one frame at a time by the real clock, as game time may stand still
  // meanwhile, and grants three more frames for the last key to take effect.
  void Play(std::string_view text) {
    InputScript script = InputScript::Read(text);
    while (!script.Finished()) {
      script.Play(*input, *touchscreen, Time::Real());
      Game.Frames(1);
    }
    Game.Frames(3);
  }
  std::string Line() { return controller->Owner().FindInChildren<Entry>(Which::All)->Text(); }
  std::string Said() { return PartOf<Label>(*controller->Owner().Child("Console/Output/Text/Letters")).Text(); }

  TestGame Game;
  std::vector<std::string> notes;
  DebugCommandController* controller = nullptr;
};

// Space falls at 0.1 s, while the control key is held until 0.3 s.
constexpr std::string_view OpenIt = "0 key leftCtrl for 0.3\n0.1 key space\n";

TEST_F(Console, RunsCommandsAndLeavesMistypedOnes) {
  Play(OpenIt);
  ASSERT_TRUE(controller->IsVisible());
  // The first blank ends the command's name and the second belongs to the argument. The {0} must
  // come through as plain text.
  Play("0 type note  two blanks {0}\n0.1 key enter\n");
  EXPECT_THAT(notes, ElementsAre(" two blanks {0}"));
  EXPECT_EQ(Line(), "");
  Play("0 type nope {0} <b>\n0.1 key enter\n0.2 type !\n");
  EXPECT_THAT(Said(), HasSubstr("Command nope not registered. Type Help for the list of commands."));
  EXPECT_EQ(Line(), "nope {0} <b>!") << "still there to be mended, and the keyboard with it";
  Play("0 key escape\n");
  EXPECT_FALSE(controller->IsVisible());
}

TEST_F(Console, OpensAndClosesByAButton) {
  auto& opener = Game.Add<DebugCommandControllerOpener>();
  EXPECT_FALSE(opener.Owner().ActiveInScene());
  opener.ToggleDebugCommandController();
  EXPECT_TRUE(controller->IsVisible());
  opener.ToggleDebugCommandController();
  EXPECT_FALSE(controller->IsVisible());
}

TEST_F(Console, GoesThroughItsHistoryAndItsOptions) {
  Play(OpenIt);
  Play("0 type note a\n0.1 key enter\n0.2 type note b\n0.3 key enter\n0.4 key upArrow\n");
  EXPECT_EQ(Line(), "note b");
  Play("0 key upArrow\n0.1 key upArrow\n");
  EXPECT_EQ(Line(), "note a") << "the oldest stays";
  controller->ExecuteCommand("Note");
  EXPECT_THAT(controller->GetAutocompleteOptions("bread"), ElementsAre("Note Bread", "Note Bread and butter"));
  EXPECT_THAT(controller->GetAutocompleteOptions("note "),
              ElementsAre("Note Help", "Note Milk", "Note Bread", "Note Bread and butter"));
  // Enter clears the line first. Tab then walks through the options for the typed "note b" and
  // starts over after the last; searching anew for the completed line would stick at the longer
  // option.
  Play("0 key enter\n0.1 type note b\n0.2 key tab\n");
  EXPECT_EQ(Line(), "Note Bread");
  Play("0 key tab\n");
  EXPECT_EQ(Line(), "Note Bread and butter");
  Play("0 key tab\n");
  EXPECT_EQ(Line(), "Note Bread");
  notes.clear();
  for (Button* const option : controller->Owner().FindAllInChildren<Button>()) {
    if (option->Owner().FindInChildren<Label>()->Text() != "Note\nBread and butter") continue;
    option->Click();
    break;
  }
  EXPECT_THAT(notes, ElementsAre("Bread and butter")) << "one click is enough, also after Tab";
}

TEST_F(Console, RunsTheLinesThatTheGameWasStartedWith) {
  // A dash inside quotes belongs to the argument, and the last semicolon adds no command. Without
  // quotes, the value ends before the next word that begins with a dash, so the second Note is
  // told nothing instead of -4.
  controller->ParseCommandLine(R"(game -Foo 1 -DebugCommand "Note 2-3;Note last;" -DebugCommand Note -4 --data /x)");
  EXPECT_THAT(notes, ElementsAre("2-3", "last", ""));
}

TEST_F(Console, ShowsAnswersWholeAndTheLatestOfTheLog) {
  const std::string answer(5000, 'a');
  controller->AppendScrollText(answer);
  for (const char letter : {'b', 'c', 'd'}) Log(std::string(2040, letter));
  Play(OpenIt);
  // The d's follow the answer at once: the older log lines of b and c gave way, while the 5000
  // letters of the answer stayed whole.
  EXPECT_THAT(Said(), StartsWith(answer + "\n" + std::string(2040, 'd')));
}

TEST_F(Console, WritesItsAnswersIntoTheLogFile) {
  // The log file may be opened some frames after the start, so its path is awaited, for at most
  // 600 frames.
  for (int frame = 0; frame < 600 && controller->Logs()->FullFilePath().empty(); ++frame) Game.Frames(1);
  controller->ParseCommandLine("-DebugCommand Nope;Note Help");
  const std::string text = ReadFile(controller->Logs()->FullFilePath()).value_or("");
  EXPECT_THAT(text, HasSubstr("Command Nope not registered."));
  EXPECT_THAT(text, HasSubstr("Note: Keeps what it is told"));
}

TEST_F(Console, ShowsOnlyItsAnswersIfAskedTo) {
  controller->SetRecordLogMessages(false);
  Log("a message");
  controller->AppendScrollText("an answer");
  controller->SetRecordLogMessages(true);
  Log("another message");
  Play(OpenIt);
  EXPECT_THAT(Said(), HasSubstr("an answer\nanother message"));
  // "another message" does not contain "a message", so this catches the first log line alone.
  EXPECT_THAT(Said(), Not(HasSubstr("a message")));
}

TEST_F(Console, ShowsWatchedValuesWhileTheyAreWatched) {
  const SceneObject& panel = *controller->Owner().Child("OneFrameText");
  controller->SetOneFrameText("Speed: 12");
  // An empty text adds no line. The panel lasts while it is fed: one frame later it shows, and
  // after two more without new text it is hidden.
  controller->AppendOneFrameText("");
  controller->AppendOneFrameText("Lane: 2");
  Game.Frames(1);
  EXPECT_TRUE(panel.ActiveInScene());
  EXPECT_EQ(PartOf<Label>(*panel.Child("Text")).Text(), "Speed: 12\nLane: 2");
  Game.Frames(2);
  EXPECT_FALSE(panel.ActiveInScene());
}

TEST_F(Console, KeepsTheModesThatAreMeantToStay) {
  // Looks the command up afresh on each call, since reopening makes a new one.
  const auto chosen = [this] { return dynamic_cast<CommandColours*>(controller->Find("COLOURS"))->Chosen(); };
  controller->ExecuteCommand("Colours loud_for_ever");
  Destroy(&controller->Owner());
  Game.Frames(2);
  Open();
  EXPECT_EQ(chosen(), Colours::LoudForEver);
  // Loud is not kept, and choosing it must also undo the earlier kept choice, or LoudForEver would
  // return here.
  controller->ExecuteCommand("Colours Loud");
  Destroy(&controller->Owner());
  Game.Frames(2);
  Open();
  EXPECT_EQ(chosen(), Colours::Plain) << "that was for one session only";
}

// ---- what others have stopped stays so ----

TEST(GameOnHold, RestoresTheFormerSpeed) {
  TestGame game;
  ServiceLocator::Initialize();
  auto& time = game.Add<TimeScaleManager>();
  Services().Register<ITimeScaleManager>(&time);
  // The hold must give back the speed it found, 0 and 0.1 included, and not simply 1.
  for (const float lesson : {0.f, 0.1f, 1.f}) {
    time.SetTimeScale(lesson);
    {
      const GameOnHold console;
      EXPECT_EQ(Time::Scale(), 0);
    }
    EXPECT_EQ(Time::Scale(), lesson);
  }
}

// ---- the log ----

TEST(ConsoleLog, KeepsTheLatestFiveFilesAndAllThatWasSaid) {
  TestGame game;
  const std::string folder = LogHandler::GetLogsDirectory();
  // Five files of the log's own name are there, and opening one more removes the oldest. other.log
  // neither counts nor goes.
  for (const char* name :
       {"nembralog_20200101T000000Z.log", "nembralog_20210101T000000Z.log", "other.log",
        "nembralog_20220101T000000Z.log", "nembralog_20230101T000000Z.log", "nembralog_20240101T000000Z.log"}) {
    WriteFile(folder + "/" + name, "old");
  }
  const auto usual = SetLogHandler(nullptr);
  const auto logs = LogHandler::Install();
  // Said before Open and still expected in the file, so the handler must hold such lines back
  // until then.
  LogWarning("before there was a file");
  logs->Open("nembralog");
  LogException(std::make_exception_ptr(Error("broken")), "a bridge");
  logs->DisableLogs = true;
  Log("nobody hears this");
  logs->Remove();
  SetLogHandler(usual);

  const std::string text = ReadFile(logs->FullFilePath()).value_or("");
  EXPECT_THAT(text, HasSubstr("][Warning] - before there was a file\n"));
  EXPECT_THAT(text, HasSubstr("][Exception] - a bridge: broken\n"));
  EXPECT_EQ(text.find("nobody"), text.npos);
  EXPECT_FALSE(std::filesystem::exists(folder + "/nembralog_20200101T000000Z.log"));
  EXPECT_TRUE(std::filesystem::exists(folder + "/nembralog_20210101T000000Z.log"));
  EXPECT_TRUE(std::filesystem::exists(folder + "/other.log"));
}

TEST(ConsoleLog, CanBePutAsideForAWhile) {
  TestGame game;
  const auto usual = SetLogHandler(nullptr);
  const auto logs = LogHandler::Install();
  std::vector<std::string> lines;
  logs->Logged.Add([&](LogType, std::string_view line) { lines.emplace_back(line); });
  const auto newer = LogHandler::Install();
  // Both handlers are already installed when they are set again. A line must still be heard once,
  // which the exact list at the end shows.
  for (const auto& installed : {newer, logs}) LogHandler::SetOverrideHandler(installed);  // none may follow itself
  Log("before");
  EXPECT_EQ(LogHandler::DisableOverrideHandler(), newer);
  LogHandler::SetOverrideHandler(logs);
  const auto putAside = LogHandler::DisableOverrideHandler();
  EXPECT_EQ(putAside, logs);
  EXPECT_EQ(LogHandler::TryGet(), nullptr);
  Log("meanwhile");
  LogHandler::SetOverrideHandler(putAside);
  Log("after");
  logs->Remove();
  Log("too late");
  SetLogHandler(usual);
  EXPECT_THAT(lines, ElementsAre("before", "after"));
}

TEST(ConsoleLog, ColoursLeadingTagsOnly) {
  const auto coloured = [](std::string_view text) { return LogHandler::FormatWithColor(text, Colour{1, 0, 0, 1}); };
  EXPECT_EQ(coloured("[A][B] c [D]"), "[<color=#FF0000FF>A</color>][<color=#FF0000FF>B</color>] c [D]");
  // An empty answer means that nothing was coloured: the tag has no text, or other text stands
  // before it.
  EXPECT_EQ(coloured("[]x"), "");
  EXPECT_EQ(coloured("x [A]"), "");
}

}  // namespace
}  // namespace Vantor::Tools
