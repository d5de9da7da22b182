#pragma once
#include "engine/loop/play.h"

// Options of the developers' program and of the players' one.
inline engine::PlayOptions ReadOptions(int argc, char** argv) {
  engine::PlayOptions options;
  options.Title = "Vantor";
  options.Ground = engine::Colour::Hex(0x5E93ABFF);  // the sky of the first picture, between day and night
  options.FirstScene = "Application";
  options.Read({argv + 1, argv + argc});
  return options;
}
