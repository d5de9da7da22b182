#include <cstdio>
#include <exception>

#include "options.h"

// The game as players get it: without samples, and without the tools that make a developer of whoever asks.
int main(int argc, char** argv) {
  try {
    return engine::Play(ReadOptions(argc, argv));
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
