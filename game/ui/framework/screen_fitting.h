#pragma once
#include "engine/objects/component.h"
#include "engine/rendering/camera.h"
#include "engine/ui/canvas.h"
#include "game/names.h"

namespace Vantor::UI {

// Keeps its rectangle within the part of the screen that no notch and no system bar covers.
class SafeAreaResizer final : public Component {
 public:
  static void Describe(TypeBuilder<SafeAreaResizer>& type);
  void OnCreate() override { SetupSafeArea(); }
  void SetupSafeArea();
  void SetCanvas(Ref<Canvas> canvas) { Canvas_ = canvas; }

 private:
  Ref<Canvas> Canvas_;  // the nearest above, unless another is set
};

// Keeps a column in the middle of wide screens.
class RectWidthLimiter final : public Component {
 public:
  static void Describe(TypeBuilder<RectWidthLimiter>& type);
  void OnCreate() override { UpdateAnchors(); }
  void OnUpdate() override;
  void UpdateAnchors();

 private:
  static constexpr float DefaultMaxRatio = 0.5625f;
  bool UseDefaultRatio_ = true;
  float CustomMaxRatio_ = 0.75f;  // instead: the widest it gets, as a share of the screen's height
  float lastScreenWidth_ = 0;
};

// Makes a picture just as large as the screen, or larger on one side.
class ScreenCover final : public Component {
 public:
  static void Describe(TypeBuilder<ScreenCover>&) {}
  void OnCreate() override { Cover(); }
  void OnUpdate() override { Cover(); }

 private:
  void Cover();
  Vec2 covered_{0};  // pixels
};

// Where a thing of the scene is seen, from the middle of the canvas. Without a camera, the main one looks.
Vec2 WorldToCanvas(const Canvas& canvas, Vec3 worldPosition, const Camera* camera = nullptr);

}  // namespace Vantor::UI
