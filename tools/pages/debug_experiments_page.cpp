/*
 * Fills a page of one-touch experiments on rendering, consent, gear, profiling and picture
 * loading. Authored assets come first, then the built-in ones, and AddExperiment wraps both so
 * that a press is logged before it runs. Results are told through Say. Components that an
 * experiment disables go through DebugHacksOpener::PutAside and return when the menu opens,
 * whereas switches and the forced quality stay. The picture's address and loaded flag are shared
 * by the assets, the entry and the preview.
 */
#include "engine/data/loading.h"
#include "engine/log/error_text.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/rendering/ground_shadow.h"
#include "engine/rendering/quality.h"
#include "engine/rendering/renderer.h"
#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "engine/ui/canvas.h"
#include "engine/ui/sprite.h"
#include "framework/objects/service_locator.h"
#include "game/ads/applovin_initializer.h"
#include "game/gear/screens/large_gear_info_panel.h"
#include "game/run/flow/runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/settings/graphics_quality_controller.h"
#include "game/startup/gates/privacy_consent.h"
#include "game/track/themes/look_orders.h"
#include "game/ui/framework/ui_manager.h"
#include "services/backend/inventory_system.h"
#include "services/live/satori_flag_fetcher.h"
#include "tools/pages/debug_experiment_assets.h"
#include "tools/pages/debug_hacks_opener.h"
#include "tools/pages/debug_pages.h"

namespace Vantor::Tools {

static void DisableCanvases() {
  DebugHacksOpener::HideDebugHacks();
  for (Canvas* const canvas : scenes->FindAll<Canvas>()) {
    // A nested canvas is skipped, as is one in the world; only a root canvas on the screen is put
    // aside.
    if (canvas->Root() == canvas && !canvas->InWorld()) DebugHacksOpener::PutAside(*canvas);
  }
}

// Afterwards only the engine works in a frame, so that its own cost can be read.
static void StopScripts() {
  DebugHacksOpener::HideDebugHacks();
  // A callback's number is its bit position: number 3 would give 1u << 3 = 8. Works joins two such
  // bits, so a component with either one matches.
  constexpr auto Bit = [](Callback callback) { return 1u << static_cast<int>(callback); };
  constexpr std::uint32_t Works = Bit(Callback::Update) | Bit(Callback::PhysicsStep);
  for (Component* const component : scenes->FindAll<Component>()) {
    // The opener has to go on because its OnUpdate reads F1 and the fingers, and the UIManager
    // because ShowDebugHacks loads the menu through it. Without them the stopped components could
    // not be brought back by hand.
    const bool isNeeded = dynamic_cast<DebugHacksOpener*>(component) || dynamic_cast<UI::UIManager*>(component);
    if (component->Type().Callbacks & Works && !isNeeded) DebugHacksOpener::PutAside(*component);
  }
}

static std::string QualityText(int level) {
  // With three levels, 1 gives the name followed by (1), while 3 or -1 gives Missing with the
  // number, so NameOf gets only valid levels.
  const bool isThere = level >= 0 && level < quality->Count();
  return isThere ? Format("{0}({1})", quality->NameOf(level), level) : Format("Missing({0})", level);
}

static Task<> CheckGPUSettings() {
  const std::string chip = renderer->Device().Name;
  Say(Format("Device='{0}', targetFPS={1}, Quality={2}", chip, Time::TargetFrameRate(), QualityText(quality->Level())));
  const auto lines = co_await SatoriFlagFetcher::GetFlag("RavAdod-DeviceQualityPresets", true);
  const auto presets = DeviceQualityPresets::Parse(lines.value_or(""));
  const auto own = DeviceQualityPresets::Find(presets, chip);
  Say(own ? Format("Preset='{0}', targetFPS={1}, Quality={2}", own->GPUName, own->TargetFramerate,
                   QualityText(own->QualityLevel))
          : Format("Preset not found at for '{0}'", chip));
  for (const auto& preset : presets) {
    Say(Format("- {0}: {1}, fpsCap={2}", preset.GPUName, QualityText(preset.QualityLevel), preset.TargetFramerate));
  }
}

static Task<> GiveTestGear() {
  Say("Waiting...");
  co_await Services().Resolve<InventorySystem>().Grant({{"Gear_CoinBooster_Common", 1}});
  Say("Gave 'Gear_CoinBooster_Common'");
}

// Only shows the question; the answer is not kept.
static Task<> TestCCPA() {
  Say("Will show popup");
  const bool isAllowed = co_await CCPAPopupPrompt::Ask();
  Say(Format("Response: {0}", isAllowed ? "Confirmed" : "Cancelled"));
}

// Shows the network's own question. Its answer is kept.
static Task<> TestGDPR() {
  Say("Attempting GDPR");
  // Needs Ads::Find() to be non-null; ShowExperiments adds the button only then.
  Ads::VideoNetwork& network = Ads::Find()->Network();
  std::string problem = "No errors";
  try {
    co_await network.AskForConsentAgain();
  } catch (const std::exception& error) {
    // The error is kept as text, so that the consent is still reported after a failed question.
    problem = error.what();
  }
  const std::optional<bool> consent = network.Consent();
  const auto word = [](bool is) { return is ? "True" : "False"; };
  // An unanswered question reads False and False, a refusal False and True, an agreement True and
  // True.
  Say(Format("GDPR Complete. {0} has consent? '{1}', is consent set? '{2}'", problem, word(consent.value_or(false)),
             word(consent.has_value())));
}

// ---- a picture that is loaded while the game runs ----

static std::string& PictureToLoad() {
  // One string shared by the typed entry, the authored assets and the preview; whoever wrote last
  // decides what is loaded.
  static std::string address = "icons/egg";
  return address;
}
static constinit bool isPictureLoaded = false;

// Takes the name by value, because the coroutine outlives the caller's string while it waits.
static Task<> LoadRemoteContent(std::string name) {
  isPictureLoaded = false;
  const std::string& address = PictureToLoad();
  Say(Format("Loading bundled image '{0}' at address '{1}'", name, address));
  const Handle<Sprite> load = Load<Sprite>(address);
  co_await Until([load] { return load.Done(); });
  // Done also covers a failed load, so the non-null result decides. ShowRemoteContent draws the
  // picture only while this flag is set.
  isPictureLoaded = load.Result() != nullptr;
  Say("Load complete");
  Say(isPictureLoaded ? "Load status: Succeeded" : TextOf(load.Error(), "Load status: Failed\nerrors"));
  Say("Test complete");
}

Task<> LoadOnDemandResourceExperimentAsset::Run() const {
  PictureToLoad() = ExperimentData.TestImagePath;
  return LoadRemoteContent(ExperimentData.TestSpriteAssetName);
}

Task<> ToggleRealtimeShadowExperimentAsset::Run() const {
  ExperimentData.Run();
  co_return;
}
void ToggleRealtimeShadowExperimentAsset::ToggleRealtimeShadowExperiment::Run() const {
  GroundShadow::AreDrawn = !GroundShadow::AreDrawn;
  Say(Format("Shadow enabled={0}", GroundShadow::AreDrawn));
}

static void AddExperiment(DebugRows& rows, const std::string& name, auto run) {
  // Both name and run are copied into the button. Returning run() lets the same wrapper take plain
  // functions and those that give a Task.
  rows.Button(name, [name, run] {
    Log("Ran experiment: " + name);
    return run();
  });
}

static void ShowRemoteContent(DebugRows& rows) {
  rows.Section("Remote content: a picture by its address");
  rows.Entry(
      "Address", [] { return PictureToLoad(); },
      [](const std::string& typed) {
        PictureToLoad() = typed;
        // The loaded picture no longer belongs to the new address, so the preview goes until the
        // next load.
        isPictureLoaded = false;
      });
  // The name is what follows the last slash: icons/egg gives egg. Without a slash rfind returns
  // npos, and npos + 1 wraps to 0, which keeps the whole address.
  AddExperiment(rows, "Load Remote Content",
                [] { return LoadRemoteContent(PictureToLoad().substr(PictureToLoad().rfind('/') + 1)); });
  if (isPictureLoaded) rows.Picture(PictureToLoad(), assets->Find<Sprite>(PictureToLoad()));
}

static void ShowExperiments(DebugRows& rows) {
  for (const auto& asset : assets->Get<DebugExperimentsSO>("tools/experiments").SerializedExperiments) {
    AddExperiment(rows, asset->ExperimentName(), [asset] { return asset->Run(); });
  }
  if (IsSignedIn()) {
    AddExperiment(rows, "GiveGearOneOfEach", &GiveAllGear);
    AddExperiment(rows, "GiveTestGear", &GiveTestGear);
    AddExperiment(rows, "GiveGearEnergy", &RefillGearEnergy);
    AddExperiment(rows, "TakeGearEnergy", &TakeGearEnergy);
  }
  AddExperiment(rows, "Begin Local Profile", [] { RecordProfile(true); });
  AddExperiment(rows, "Stop Local Profile", [] { RecordProfile(false); });
  AddExperiment(rows, "Check GPU Settings", &CheckGPUSettings);
  AddExperiment(rows, "Test CCPA", &TestCCPA);
  if (Ads::Find()) AddExperiment(rows, "Test GDPR", &TestGDPR);
  rows.Section("Until the menu opens again");
  AddExperiment(rows, "Disable Canvases", &DisableCanvases);
  AddExperiment(rows, "Stop Scripts", &StopScripts);
  rows.Section("Until they are changed again");
  rows.Switch(
      "Show Debug Labels on gear", [] { return UI::ShowDebugLabels; },
      [](bool on) {
        UI::ShowDebugLabels = on;
        Say(Format("show debug labels = {0}", on));
      });
  rows.Switch(
      "No Choices Perks", [] { return RunnerGameLifetime::NoPerkChoicesMode; },
      [](bool on) {
        RunnerGameLifetime::NoPerkChoicesMode = on;
        Say(Format("No Perk Choices Mode = {0}", on));
      });
  rows.Switch("Gutters and scenery", BasePartLookInstantiationOrder::DebugShowGutterOOB);
  rows.Switch("Looks of new stretches", LookOrder::DebugShowLooks);
  if (auto* const controller = GraphicsQualityController::Instance()) {
    std::vector<std::string> levels{"Automatic"};
    for (int level = 0; level < quality->Count(); ++level) levels.push_back(quality->NameOf(level));
    // Entry 0 is Automatic and level n stands at n + 1, so a forced level 1 shows as entry 2. The
    // handler receives the entry's number, not the level.
    rows.Choice(
        "Quality", std::move(levels), [controller] { return controller->ForceQualityMode() + 1; },
        [controller](int choice) {
          choice == 0 ? controller->ForceQualityLevel(controller->Automatic)
                      : controller->HandleDebugQualityDropdownChanged(choice);
        });
    // The put-aside canvases return with the menu; the forced level stays until another is chosen.
    AddExperiment(rows, "Minimal Rendering", [controller] {
      controller->ForceQualityLevel(1);
      GraphicsQualityController::ApplyMinimalRenderingDebugExperiment();
      DisableCanvases();
    });
  }
  if (IsInRun()) {
    AddExperiment(rows, "Stop Runner", [] {
      IRunnerGameLifetime::ActiveInstancePawn()->DebugHalt();
      Say("DebugHalt has run");
    });
  }
  ShowRemoteContent(rows);
}

const DebugPage DebugExperimentsPage{.Title = "Experiments", .Fill = &ShowExperiments, .CollectsWords = true};

}  // namespace Vantor::Tools
