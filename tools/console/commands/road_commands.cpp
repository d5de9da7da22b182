/*
 * Console commands for the track: one starts a run on a named road, one overrides ethereal
 * surfaces, one shows or hides the gutters. Loading acts once, at the moment it is run. The other
 * two hold a chosen mode through ModeCommand; the surface override is checked against that mode in
 * each Update, while the gutter flag is written when Apply is called.
 */
#include "engine/text/text.h"
#include "framework/objects/service_locator.h"
#include "game/track/obstacles/ethereal/ethereal_manager.h"
#include "game/track/themes/look_orders.h"
#include "tools/console/commands/command_table.h"
#include "tools/console/debug_command_controller.h"
#include "tools/console/mode_command.h"
#include "tools/road/choose_road.h"

namespace Vantor::Tools {
namespace {

class CommandLoadTrackConfiguration final : public ConsoleCommand {
 public:
  CommandLoadTrackConfiguration() : ConsoleCommand("LoadTrackConfiguration") {}
  std::string GetHelp() const override {
    return "Load the specified track configuration. Options: " + Join(Arguments(), ", ");
  }

 private:
  std::vector<std::string> Arguments() const override {
    std::vector<std::string> names;
    for (const TrackConfiguration& road : AllRoads()) names.push_back(road.TrackOrchestrators->Name());
    return names;
  }
  void Run(std::string_view road) override {
    if (road.empty()) return Say(GetHelp());
    // A name that StartRunOn turns down leaves the console open, so that the message can be read;
    // only a started run closes it.
    if (!StartRunOn(road)) return Say("Track Configuration not found: " + std::string(road) + ".");
    DebugCommandController::Instance()->SetVisible(false);  // an open console stops time
  }
};

enum class NoEthereal { Off, On, Computer };
constexpr std::pair<std::string_view, NoEthereal> NoEtherealNames[] = {
    {"Off", NoEthereal::Off}, {"On", NoEthereal::On}, {"Computer", NoEthereal::Computer}};
EnumNames<NoEthereal> NamesOf(NoEthereal) { return NoEtherealNames; }

class CommandNoEtherealSurfaces final : public ModeCommand<NoEthereal> {
 public:
  CommandNoEtherealSurfaces() : ModeCommand("NoEtherealSurfaces", "NembraCommandNoEtherealSurfaces") {}

  void Update() override {  // each run makes its surfaces anew
    auto* const surfaces = ServiceLocator::Find<IEtherealManager>();
    // Null stands for no override, and it results from the mode Off as well as from a missing
    // manager.
    const Ref<IEtherealManager> wanted = Chosen() == NoEthereal::Off ? nullptr : surfaces;
    if (wanted == held_) return;
    // The override is taken from the manager that got it, before held_ moves on. When a new run
    // replaces manager A by B, A is disabled and B enabled; when the mode turns to Off, A is
    // disabled and nothing is held. While nothing changes, the comparison above returns first, so
    // a manager isn't enabled anew in each frame.
    if (held_) held_->DisableEtherealSurfaceOverride();
    held_ = wanted;
    if (held_) held_->EnableEtherealSurfaceOverride();
  }

 private:
  std::string Explanation() const override {
    return "Set persistent no ethereal surfaces. On means that sleeping bridges and ramps stay awake until the game "
           "ends. "
           "Computer means it will persist until set to some other value.";
  }
  bool IsKept(NoEthereal mode) const override { return mode == NoEthereal::Computer; }

  Ref<IEtherealManager> held_;
};

enum class Sides { Active, Session_Disable, Computer_Disable };
constexpr std::pair<std::string_view, Sides> SidesNames[] = {{"Active", Sides::Active},
                                                             {"Session_Disable", Sides::Session_Disable},
                                                             {"Computer_Disable", Sides::Computer_Disable}};
EnumNames<Sides> NamesOf(Sides) { return SidesNames; }

class CommandShowGutterOOB final : public ModeCommand<Sides> {
 public:
  CommandShowGutterOOB() : ModeCommand("ShowGutterOOB", "ShowGutterOOB") {}

 private:
  std::string Explanation() const override {
    return "Set persistent showing or hiding the gutters and out of bounds object. Session means off for this session. "
           "Computer means off on this device.";
  }
  bool IsKept(Sides mode) const override { return mode == Sides::Computer_Disable; }
  // Both Disable modes hide the objects alike; they differ only in IsKept.
  void Apply() override { BasePartLookInstantiationOrder::DebugShowGutterOOB = Chosen() == Sides::Active; }
};

}  // namespace

void AddRoadCommands(CommandTable& table) {
  table.Add<CommandLoadTrackConfiguration, CommandNoEtherealSurfaces, CommandShowGutterOOB>();
}

}  // namespace Vantor::Tools
