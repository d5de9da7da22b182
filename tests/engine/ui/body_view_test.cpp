/*
 * Runs a view that shows scene objects inside the interface for single frames, then looks at the
 * layer of its objects and at the area of its camera.
 */
#include "engine/ui/body_view.h"

#include <gtest/gtest.h>

#include "engine/rendering/camera.h"
#include "engine/rendering/screen.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/clip_area.h"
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

TEST(BodyView, EndsAtTheEdgeOfTheListAroundIt) {
  const Screen window("Test", 1080, 1920);
  TestScreen screen;
  SceneObject& list = screen.Box({1080, 960}, Anchors::Bottom).Owner();
  list.Add<ClipArea>();
  RectTransform& view = screen.Box({400, 400}, Anchors::Centre, &list);
  // The centre of the view now lies on the upper edge of the list, at 960 of 1920, so the camera
  // may draw only up to 0.5. At 700 its lower edge is at 980, wholly outside, and the camera goes
  // off.
  view.SetAnchoredPosition({0, 480});
  view.Owner().Add<BodyView>();
  screen.Frames(1);
  const Camera& camera = *view.Owner().FindInChildren<Camera>(Which::All);
  EXPECT_TRUE(camera.Enabled());
  EXPECT_EQ(camera.AreaMax.y, 0.5f);
  view.SetAnchoredPosition({0, 700});
  screen.Frames(1);
  EXPECT_FALSE(camera.Enabled());
}

}  // namespace
}  // namespace engine
