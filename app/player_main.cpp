#include <cstdio>
#include <exception>

#include "options.h"

// The players' program: without samples and without the developers' tools.
int main(int argc, char** argv) {
  try {
    return engine::Play(ReadOptions(argc, argv));
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
