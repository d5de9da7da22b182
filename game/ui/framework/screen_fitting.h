#pragma once
#include "engine/objects/component.h"
#include "engine/rendering/camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/edges.h"
#include "engine/ui/rect_transform.h"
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

// Docks a page at the right edge of a window that is not higher than wide: beside it one sees the scene.
class BesideScene final : public Component {
 public:
  static constexpr float Width = 1296;  // canvas units

  static void Describe(TypeBuilder<BesideScene>&) {}
  void OnCreate() override { Fit(); }
  void OnUpdate() override { Fit(); }
  float Taken() const { return taken_; }  // share of the window's width; 0 when it fills that

 private:
  void Fit();
  Ref<Canvas> canvas_;
  float taken_ = 0;
};

// Lets a bar of a docked page reach across the whole window: what is on it stays where it is on other screens.
class AcrossWindow final : public Component {
 public:
  static void Describe(TypeBuilder<AcrossWindow>&) {}
  void OnCreate() override { Reach(); }
  void OnUpdate() override { Reach(); }

 private:
  void Reach();
  Ref<BesideScene> page_;
  float reaches_ = 0;  // canvas units beyond the page
};

// Shows a part larger where the screen has room to spare, so that whoever sits at a desk can read it: one column then
// fills a docked page, and two fill the screen.
class LargerOnWideScreens final : public Component {
 public:
  static void Describe(TypeBuilder<LargerOnWideScreens>& type);
  void OnCreate() override;
  void OnUpdate() override { Fit(); }

 private:
  void Fit();
  Ref<Canvas> canvas_;
  Ref<BesideScene> page_;  // around it
  float Largest_ = 1.4f;  // times, however much room there is
  float Column_ = 0;  // where its middle goes when there are two: -1 left, 1 right, beyond them towards the edge
  Anchors anchors_;  // as authored
  Edges margins_;
  Vec2 position_{0};  // canvas units
  float fitted_ = 0;  // the canvas's width
  bool wasDocked_ = false;
};

// Where a thing of the scene is seen, from the middle of the canvas. Without a camera, the main one looks.
Vec2 WorldToCanvas(const Canvas& canvas, Vec3 worldPosition, const Camera* camera = nullptr);

}  // namespace Vantor::UI
