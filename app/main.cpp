#include <cstdio>
#include <exception>

#include "engine/loop/play.h"

int main(int count, char** arguments) {
  try {
    engine::PlayOptions options{.Title = "Vantor", .FirstScene = "Application"};
    options.Read({arguments + 1, arguments + count});
    if (options.Help) return std::fputs(engine::PlayOptions::HelpText(), stdout), 0;
    return engine::Play(options);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
