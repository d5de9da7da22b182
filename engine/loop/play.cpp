#include "engine/loop/play.h"

#include <sys/resource.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <memory>
#include <nlohmann/json.hpp>
#include <optional>
#include <thread>

#include "engine/errors/errors.h"
#include "engine/input/input.h"
#include "engine/input/input_script.h"
#include "engine/log/log.h"
#include "engine/loop/cost_of.h"
#include "engine/loop/engine.h"
#include "engine/loop/time.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/screen.h"
#include "engine/storage/files.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"

namespace engine {

// ---- the command line ----

const char* PlayOptions::HelpText() {
  return
#include "engine/loop/help.txt"
      ;
}

static int Whole(std::string_view option, std::string_view text) {
  const auto number = ParseNumber<int>(text);
  if (!number || *number <= 0) throw InvalidArgument(std::string(option) + " needs a whole number above 0.");
  return *number;
}

void PlayOptions::Read(std::span<char* const> arguments) {
  for (std::size_t i = 0; i < arguments.size(); ++i) {
    const std::string_view option = arguments[i];
    const auto value = [&]() -> std::string_view {
      if (i + 1 >= arguments.size()) throw InvalidArgument(std::string(option) + " needs a value.");
      return arguments[++i];
    };
    if (option == "--sample")
      Sample = value();
    else if (option == "--show")
      Show = value();
    else if (option == "--types") {
      Types = true;
      if (i + 1 < arguments.size() && !std::string_view(arguments[i + 1]).starts_with("--")) TypesWith = value();
    } else if (option == "--input")
      Input = value();
    else if (option == "--picture")
      Picture = value();
    else if (option == "--every")
      Every = Whole(option, value());
    else if (option == "--report")
      Report = value();
    else if (option == "--data")
      Data = value();
    else if (option == "--backend")
      value();  // only skipped here: the game reads the address when it connects
    else if (option == "--frames")
      Frames = Whole(option, value());
    else if (option == "--log")
      Log = true;
    else if (option == "--headless")
      Headless = true;
    else if (option == "--help" || option == "-h")
      Help = true;
    else if (option == "--size") {
      const std::string_view size = value();
      const std::size_t x = size.find('x');
      if (x == size.npos) throw InvalidArgument("--size is written like 540x960.");
      Width = Whole(option, size.substr(0, x));
      Height = Whole(option, size.substr(x + 1));
    } else if (option.starts_with("--")) {  // all others are options of the game, which reads them when it needs them
      throw InvalidArgument("There is no option " + std::string(option) + ". --help lists them all.");
    }
  }
  if (Every > 0 && Picture.empty()) throw InvalidArgument("--every needs a --picture.");
  if (Headless && !Picture.empty()) throw InvalidArgument("--headless draws nothing: leave it out for a --picture.");
}

// ---- playing ----

double ProcessorSeconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

namespace {

using Clock = std::chrono::steady_clock;
double InSeconds(Clock::duration time) { return std::chrono::duration<double>(time).count(); }

// Seconds since the process began, by the system's own account, so that the loading of libraries counts, too.
double SecondsSinceStart() {
  std::ifstream stat("/proc/self/stat"), uptime("/proc/uptime");
  std::string text;
  std::getline(stat, text);
  double now = 0;
  uptime >> now;
  std::istringstream fields(text.substr(std::min(text.rfind(')') + 1, text.size())));
  std::string field;
  for (int i = 0; i < 20 && fields >> field; ++i) {
  }
  return now - ParseNumber<double>(field).value_or(0) / static_cast<double>(sysconf(_SC_CLK_TCK));
}

double PeakMemory() {  // megabytes
  rusage usage{};
  getrusage(RUSAGE_SELF, &usage);
  return static_cast<double>(usage.ru_maxrss) / 1024;
}

double FrameTime(int shown) {
  const int wanted = Time::TargetFrameRate();
  if (!Time::VerticalSync() && wanted != 0) return wanted > 0 ? 1.0 / wanted : 0;
  return 1.0 / (wanted > 0 ? std::min(wanted, shown) : shown);  // not every driver waits for the display
}

std::unique_ptr<Screen> OpenWindow(const PlayOptions& options, bool scripted) {
  const bool display = std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
  if (!display && scripted) setenv("SDL_VIDEODRIVER", "offscreen", 0);  // a picture needs no display
  auto window = std::make_unique<Screen>(options.Title, options.Width, options.Height, options.Ground);
  if (!scripted) window->ShrinkToDisplay();
  if (!options.Report.empty()) window->SetVerticalSync(false);
  return window;
}

InputScript ReadScript(const std::string& file) {
  const auto text = ReadFile(file);
  if (!text) throw NotFound("There is no file " + file);
  return InputScript::Read(*text);
}

// Sleeps until the next frame is due. Waits below 1 ms are left to the vertical sync: sleeping that long would miss
// every other refresh.
void KeepFrameRate(Clock::time_point begin, Screen& window) {
  const std::chrono::duration<double> time(FrameTime(window.RefreshRate()));
  const auto due = begin + std::chrono::duration_cast<Clock::duration>(time);
  if (due - Clock::now() <= std::chrono::milliseconds(1)) return;
  window.Finish();
  std::this_thread::sleep_until(due);
}

// With --every, only the saved pictures and the frames just before them are drawn. Work that is spread over several
// frames, such as a new sky, needs these.
bool IsDrawn(const PlayOptions& options, int frame) {
  constexpr int Before = 4;
  if (options.Every <= 0 || !options.Report.empty()) return true;
  const int toPicture = options.Every - 1 - frame % options.Every;
  return frame < Before || toPicture < Before || (options.Frames > 0 && options.Frames - frame <= Before);
}

void SavePicture(const std::string& file, int frame) {
  const std::filesystem::path path(file);
  const std::string name = Format("{0}_{1:00000}.png", path.stem().string(), frame);
  SavePng((path.parent_path() / name).string(), renderer->TakePicture());
}

struct Measured {
  double FirstFrame = 0;  // seconds from process start
  double Real = 0, Drawing = 0, Game = 0;
  int Frames = 0;  // without the first ones, which load
  std::vector<double> Processor;  // milliseconds of the main thread in each frame; drawing counts if there is a window

  void Save(const std::string& file) const {
    const int frames = std::max(Frames, 1);
    const double real = std::max(Real, 1e-9);
    std::vector<double> processor = Processor;
    processor.push_back(0);
    std::ranges::sort(processor);
    const nlohmann::ordered_json report{{"frames_per_second", frames / real},
                                        {"ms_outside_drawing", (Real - Drawing) * 1000 / frames},
                                        {"processor_ms_99_of_100", processor[processor.size() * 99 / 100]},
                                        {"processor_ms_most", processor.back()},
                                        {"first_frame_ms", FirstFrame * 1000},
                                        {"peak_memory_mb", PeakMemory()},
                                        {"simulated_seconds_per_second", Game / real}};
    WriteFile(file, report.dump(2) + "\n");
  }
};

}  // namespace

int Play(const PlayOptions& options) {
  if (options.Help) {
    std::fputs(PlayOptions::HelpText(), stdout);
    return 0;
  }
  constexpr int Warmup = 30;  // the report leaves out the first frames
  logsPlainMessages = options.Log;
  const bool scripted = options.Frames > 0 || options.Headless || !options.Picture.empty();
  const std::unique_ptr<Screen> window = options.Headless ? nullptr : OpenWindow(options, scripted);
  Engine game({.Headless = options.Headless || scripted,
               .Width = options.Width,
               .Height = options.Height,
               .DataFolder = options.Data,
               .FirstScene = options.Sample.empty() ? options.FirstScene : "samples/" + options.Sample});
  if (!window) {  // touches need the size of a screen even without a window
    renderer->SetSize(options.Width, options.Height);
    input->SetScreen(Vec2(options.Width, options.Height), 0);
  }
  std::optional<InputScript> script;
  if (!options.Input.empty()) script = ReadScript(options.Input);

  Measured measured;
  auto last = Clock::now();
  double pausedFor = 0;  // seconds
  bool syncs = true;
  for (int frame = 0; !Engine::Quitting() && (!options.Frames || frame < options.Frames); ++frame) {
    const auto begin = Clock::now();
    const double passed = InSeconds(begin - std::exchange(last, begin));
    const double step = scripted ? 1 / 60.0 : std::min(passed, 0.1);
    if (window) game.HandleWindow(*window);
    pausedFor = game.Paused() && !scripted ? pausedFor + step : 0;
    // Half a second still runs, so that the player sees the page that tells of the pause. Then the game stands still.
    if (pausedFor > 0.5) {
      game.DrawAgain(*window);
      window->Finish();  // shows the picture now: no next frame would
      std::this_thread::sleep_for(std::chrono::milliseconds(50));
      continue;
    }
    if (script) script->Play(*input, *touchscreen, Time::Real());
    const double processorBegin = ProcessorSeconds();
    game.Draws = IsDrawn(options, frame);
    game.Frame(step);
    const double processor = ProcessorSeconds() - processorBegin;
    const auto drawn = Clock::now();
    if (window) {
      const CostOf cost("showing");
      window->Show();
    }
    const auto end = Clock::now();
    if (!scripted) {
      const CostOf cost("waiting");
      if (syncs != Time::VerticalSync()) window->SetVerticalSync(syncs = !syncs);
      KeepFrameRate(begin, *window);
      window->TakeRest();
    }

    if (options.Every > 0 && (frame + 1) % options.Every == 0) SavePicture(options.Picture, frame + 1);
    if (frame == 0) measured.FirstFrame = SecondsSinceStart();
    if (frame < Warmup) continue;
    ++measured.Frames;
    if (!options.Report.empty()) measured.Processor.push_back(processor * 1000);
    measured.Real += InSeconds(end - begin);
    measured.Drawing += InSeconds(end - drawn) + game.DrawingSeconds();
    measured.Game += step;
  }
  if (Engine::Result() != 0) return Engine::Result();
  if (!options.Picture.empty()) SavePng(options.Picture, renderer->TakePicture());
  if (!options.Report.empty()) measured.Save(options.Report);
  return 0;
}

}  // namespace engine
