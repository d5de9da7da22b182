#pragma once
#include "engine/objects/component.h"
#include "engine/rendering/camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/edges.h"
#include "engine/ui/rect_transform.h"
#include "game/names.h"

namespace Vantor::UI {

// Keeps its rectangle within the safe area: the part of the screen without notches and system bars.
class SafeAreaResizer final : public Component {
 public:
  static void Describe(TypeBuilder<SafeAreaResizer>& type);
  void OnCreate() override { SetupSafeArea(); }
  void SetupSafeArea();
  void SetCanvas(Ref<Canvas> canvas) { Canvas_ = canvas; }

 private:
  Ref<Canvas> Canvas_;  // null: the nearest canvas above
};

// Limits the width of a column, which stays in the middle of wide screens.
class RectWidthLimiter final : public Component {
 public:
  static void Describe(TypeBuilder<RectWidthLimiter>& type);
  void OnCreate() override { UpdateAnchors(); }
  void OnUpdate() override;
  void UpdateAnchors();

 private:
  static constexpr float DefaultMaxRatio = 0.5625f;
  bool UseDefaultRatio_ = true;
  float CustomMaxRatio_ = 0.75f;  // used without UseDefaultRatio: the largest width as a share of the screen's height
  float lastScreenWidth_ = 0;
};

// Scales a picture up until it covers the screen, without changing its shape.
class ScreenCover final : public Component {
 public:
  static void Describe(TypeBuilder<ScreenCover>&) {}
  void OnCreate() override { Cover(); }
  void OnUpdate() override { Cover(); }

 private:
  void Cover();
  Vec2 covered_{0};  // screen size in pixels for which the picture was scaled
};

// Docks a page at the right edge of a window that is not higher than wide, and leaves the scene in sight beside it.
class BesideScene final : public Component {
 public:
  static void Describe(TypeBuilder<BesideScene>&) {}
  void OnEnable() override { Fit(); }
  void OnUpdate() override { Fit(); }
  static bool DocksIn(Vec2 window) { return window.x >= window.y; }
  float Width() const;  // canvas units; 0 when the page fills the window
  float Taken() const;  // the same as a share of the window's width

 private:
  void Fit();
};

// Lets a part of a docked page, such as the bar with the tabs, reach across the whole window.
class AcrossWindow final : public Component {
 public:
  static void Describe(TypeBuilder<AcrossWindow>&) {}
  void OnEnable() override { Reach(); }
  void OnUpdate() override { Reach(); }

 private:
  void Reach();
  float reaches_ = 0;  // canvas units beyond the page
};

// Shows an image only in a docked page: in other windows the scene is seen in its place. With a LayoutElement the part
// also takes no room in its layout while it is hidden.
class OnlyBesideScene final : public Component {
 public:
  static void Describe(TypeBuilder<OnlyBesideScene>& type);
  void OnEnable() override { Show(); }
  void OnUpdate() override { Show(); }

 private:
  void Show();
  bool Reversed_ = false;  // true: shown only while the page fills the window
};

// Gives a part another place in a docked page, such as where the figure of the scene is seen in other windows.
class PlaceBesideScene final : public Component {
 public:
  static void Describe(TypeBuilder<PlaceBesideScene>& type);
  void OnCreate() override;
  void OnEnable() override { Fit(); }
  void OnUpdate() override { Fit(); }
  void SetIsAlone(bool isAlone);  // beside the scene, a part that is alone in its row stands in the middle

 private:
  void Fit();
  Anchors Anchors_, usualAnchors_;
  Vec2 Position_{0}, usualPosition_{0};  // canvas units
  Vec2 Size_{0}, usualSize_{0};  // canvas units; 0: the part keeps its size
  float Scale_ = 1;
  bool isDocked_ = false, isAlone_ = false;
};

// Scales a part up where the window has room to spare, so that it can be read from a desk: one column then fills a
// docked page, and two fill a wide window.
class LargerOnWideScreens final : public Component {
 public:
  static void Describe(TypeBuilder<LargerOnWideScreens>& type);
  void OnCreate() override;
  void OnEnable() override;
  void OnUpdate() override;

 private:
  void Fit();
  void KeepPopupInWindow();
  float Largest_ = 1.4f;  // the largest scale
  // With two columns: -1 moves the part to the middle of the left one, 1 to the right one, more towards the edge.
  float Column_ = 0;
  bool Widens_ = false;  // true: in a docked page the part becomes as wide as the page's rows
  Anchors anchors_;  // as authored
  Edges margins_;
  Vec2 position_{0};  // canvas units
  Vec2 fitted_{0};  // widths of the window and of the docked page that the part was scaled for
  float room_ = 1;  // the scale for these widths
  float scale_ = 1;  // less than room_ for a popup that would be too high
  int framesToMeasure_ = 0;  // frames until the layout knows the height of a new popup
};

// Where a point of the world is seen: canvas units from the canvas's middle. Null stands for the main camera.
Vec2 WorldToCanvas(const Canvas& canvas, Vec3 worldPosition, const Camera* camera = nullptr);

}  // namespace Vantor::UI
