#include <gtest/gtest.h>
#include "engine/loop/test_game.h"
#include "engine/rendering/screen.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/picture.h"
#include "samples/causeway/causeway_run.h"
#include "track/player/road_player.h"
namespace Vantor {
TEST(Scratch, Pictures) {
  const double from = atof(getenv("FROM") ? getenv("FROM") : "0"), to = atof(getenv("TO") ? getenv("TO") : "60"), every = atof(getenv("EVERY") ? getenv("EVERY") : "2");
  const std::string out = getenv("OUT") ? getenv("OUT") : "/tmp/play8/minute";
  Screen screen("Test", 540, 960);
  TestGame game({.FirstScene = "samples/causeway"});
  renderer->SetSize(540, 960);
  input->SetScreen({540, 960}, 160);
  const CausewayRun& run = *scenes->FindAny<CausewayRun>();
  while (!run.IsRunning()) game.Frames(1);
  RoadPlayer player(*run.Runner(), atof(getenv("MISTAKES") ? getenv("MISTAKES") : "0"));
  double next = from; int n = 0;
  const double start = Time::Now();
  while (run.IsRunning() && Time::Now() - start < to) {
    player.Think(); game.Frames(1);
    if (Time::Now() - start >= next) { next += every; char name[200]; snprintf(name, 200, "%s_%04d.png", out.c_str(), n++); SavePng(name, renderer->TakePicture()); }
  }
  printf("ended after %.1f s, %d m, hearts %d\n", Time::Now() - start, run.GetCurrentRunMeters(), run.Runner()->Health().HitPointsRemaining());
}
}
