#include "engine/ui/body_view.h"

#include <gtest/gtest.h>

#include "engine/ui/canvas_group.h"
#include "screen.h"

namespace engine {
namespace {

TEST(BodyView, KeepsItsGiantsOutOfTheWorldWhileItsCanvasFadesIn) {
  TestScreen screen;
  SceneObject& page = screen.Box({1080, 1920}).Owner();
  page.Add<CanvasGroup>().SetAlpha(0);
  SceneObject& view = screen.Box({900, 900}, Anchors::Centre, &page).Owner();
  view.Add<BodyView>();
  const SceneObject& runner = screen.Create("Runner", &view);
  screen.Frames(1);
  EXPECT_EQ(runner.Layer(), Layer::Interface);
}

}  // namespace
}  // namespace engine
