#pragma once
#include "engine/input/input.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "engine/rendering/renderer.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect_transform.h"

namespace engine {

// A game with one canvas at the reference resolution, and functions that touch it.
struct TestScreen : TestGame {
  explicit TestScreen(int width = 1080, int height = 1920) : Sheet(Create("Canvas")) {
    renderer->SetSize(width, height);
    input->SetScreen(Vec2(width, height), 160);
    Sheet.Add<Canvas>();
    Sheet.Add<CanvasScaler>();
  }

  // An object of this size, placed by its anchors.
  RectTransform& Box(Vec2 size, const Anchors& anchors = Anchors::Centre, SceneObject* parent = nullptr) {
    return Create("Box", parent ? parent : &Sheet).Add<RectTransform>([&](RectTransform& box) {
      box.SetAnchors(anchors);
      box.SetSizeDelta(size);
    });
  }

  void Finger(TouchPhase phase, Vec2 at) {
    input->SendFinger(1, phase, at, Time::Real());
    Frames(1);
  }
  void Tap(Vec2 at) {
    Finger(TouchPhase::Began, at);
    Finger(TouchPhase::Ended, at);
  }
  void Drag(Vec2 from, Vec2 to, int steps = 6) {  // ends with lifting the finger
    Finger(TouchPhase::Began, from);
    for (int i = 1; i <= steps; ++i) Finger(TouchPhase::Moved, from + (to - from) * (float(i) / float(steps)));
    Finger(TouchPhase::Ended, to);
  }

  SceneObject& Sheet;
};

}  // namespace engine
