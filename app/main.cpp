/*
 * Reads the options, then prints the engine's types, plays the scene "stage" for what options.Show
 * asks, or plays the chosen scene; a standard exception ends in a message and exit code 1.
 */
#include <cstdio>
#include <exception>

#include "engine/data/types_text.h"
#include "engine/loop/engine.h"
#include "engine/loop/play.h"
#include "options.h"
#include "tools/stage/stage.h"

int main(int argc, char** argv) {
  try {
    engine::PlayOptions options = ReadOptions(argc, argv);
    if (options.Types) {
      const engine::Engine engine({.Headless = true, .DataFolder = options.Data});
      std::fputs(engine::TextOfTypes(options.TypesWith).c_str(), stdout);
      return 0;
    }
    if (!options.Show.empty()) {
      tools::Stage::Ask(options.Show);
      options.FirstScene = "stage";
      // A picture without a frame count gets 40 frames; a count other than 0 stays.
      if (!options.Picture.empty() && options.Frames == 0) options.Frames = 40;
      return engine::Play(options);
    }
    return engine::Play(options);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
