/*
 * Controls the frame rate, the quality level, the render scale and whether the frame rate reporter
 * is visible. The cap and the quality level only note a number in Set; Update then enforces it, so
 * a value written by the options is replaced again. Numbers below each command's limit switch the
 * enforcing off. The render scale is written once for each use and is not restored if something
 * else changes it.
 */
#include <algorithm>

#include "engine/loop/time.h"
#include "engine/rendering/quality.h"
#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "framework/debug/fps_reporter.h"
#include "tools/console/commands/command_table.h"
#include "tools/console/mode_command.h"

namespace Vantor::Tools {
namespace {

// The options and the device's tier set the same values, so these commands set theirs in every frame.
class CommandCapFPS final : public NumberCommand {
 public:
  CommandCapFPS() : NumberCommand("CapFPS") {}
  std::string GetHelp() const override {
    return Format(
        "Set the FPS limit, without vertical sync. It goes before the options' own, in every frame. Use -1 for "
        "unlimited. Use a value lower than -1 to stop reapplying every frame. Current={0}.",
        Time::TargetFrameRate());
  }
  void Update() override {
    // -1 is still passed on, as the unlimited rate. From -2 down the last rate stays until
    // something else sets it.
    if (wanted_ >= -1) Time::SetTargetFrameRate(wanted_);
  }

 private:
  float Current() const override { return static_cast<float>(Time::TargetFrameRate()); }
  void Set(float framesPerSecond) override {
    wanted_ = RoundToInt(framesPerSecond);
    // A cap, -1 included, turns vertical sync off, and -2 or less turns it on again. The number
    // was rounded before, so 59.6 counts as 60.
    Time::SetVerticalSync(wanted_ < -1);
  }

  // Lies below -1, so no rate is enforced until the command is used.
  int wanted_ = -9999;
};

class CommandSetQualityLevel final : public NumberCommand {
 public:
  CommandSetQualityLevel() : NumberCommand("SetQualityLevel") {}
  std::string GetHelp() const override {
    std::string text =
        "Enter the number of the desired quality level. It goes before the options' own. Use a negative value to "
        "cancel. ";
    for (int level = 0; level < quality->Count(); ++level) text += Format("{0}. {1}. ", level, quality->NameOf(level));
    return text + Format("Current={0}", quality->Level());
  }
  void Update() override {
    // With 3 levels a wanted 7 is compared as 2. Without this limit the two would differ in every
    // frame, and SetLevel would be called each time.
    if (wanted_ >= 0 && quality->Level() != std::min(wanted_, quality->Count() - 1)) quality->SetLevel(wanted_);
  }

 private:
  // Offers one argument for each level: 0, 1 and 2 when there are three.
  std::vector<std::string> Arguments() const override {
    std::vector<std::string> levels;
    for (int level = 0; level < quality->Count(); ++level) levels.push_back(std::to_string(level));
    return levels;
  }
  float Current() const override { return static_cast<float>(quality->Level()); }
  // A negative number ends the enforcing but leaves the present level as it is.
  void Set(float level) override { wanted_ = RoundToInt(level); }

  int wanted_ = -9999;
};

class CommandRenderScale final : public NumberCommand {
 public:
  CommandRenderScale() : NumberCommand("RenderScale") {}
  std::string GetHelp() const override {
    return Format("Set the render scale, 0 to 1. Use 1 for full scale. Current={0}.", Current());
  }

 private:
  float Current() const override { return quality->Resolution(); }
  // Numbers outside the range are cut to its ends: 1.5 sets 1, and -1 sets 0.
  void Set(float share) override { quality->SetResolution(std::clamp(share, 0.f, 1.f)); }
};

enum class Reporter { Show, Session_Hide, Computer_Hide };
constexpr std::pair<std::string_view, Reporter> ReporterNames[] = {
    {"Show", Reporter::Show}, {"Session_Hide", Reporter::Session_Hide}, {"Computer_Hide", Reporter::Computer_Hide}};
EnumNames<Reporter> NamesOf(Reporter) { return ReporterNames; }

class CommandFPSReporter final : public ModeCommand<Reporter> {
 public:
  CommandFPSReporter() : ModeCommand("FPSReporter", "FPSReporter") {}

 private:
  std::string Explanation() const override {
    return "Set persistent showing or hiding the FPSReporter in the upper right. On is the default. Session means off "
           "for this session. Computer means off on this device.";
  }
  bool IsKept(Reporter mode) const override { return mode == Reporter::Computer_Hide; }
  void Apply() override {
    // The search has to include a hidden reporter, or Show could not bring it back. Without a
    // reporter nothing happens.
    auto* const reporter = scenes->FindAny<FPSReporter>(Which::All);
    if (reporter) reporter->Owner().SetActive(Chosen() == Reporter::Show);
  }
};

}  // namespace

void AddPictureCommands(CommandTable& table) {
  table.Add<CommandCapFPS, CommandSetQualityLevel, CommandRenderScale, CommandFPSReporter>();
}

}  // namespace Vantor::Tools
