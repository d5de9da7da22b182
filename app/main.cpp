#include <cstdio>
#include <exception>

#include "engine/loop/play.h"
#include "stand_ins.h"

int main(int argc, char** argv) {
  try {
    engine::PlayOptions options;
    options.Title = "Vantor";
    options.FirstScene = "Application";
    options.Read({argv + 1, argv + argc});
    if (options.Help) {
      std::fputs(engine::PlayOptions::HelpText(), stdout);
      return 0;
    }
    RegisterStandIns();
    return engine::Play(options);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
