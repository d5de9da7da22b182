#pragma once
#include <memory>
#include <vector>

#include "engine/math/rect.h"
#include "engine/objects/component.h"

namespace engine {

class CanvasTree;
class RectTransform;

// A sheet over the screen. Everything below its object is drawn onto it, in the order of the tree: later siblings lie
// on top. Its world units are pixels, so the world position of a widget is its place on the screen. A canvas inside
// another one only gives its part an order of its own. A canvas in the world is a sheet there, as large as its own
// rectangle, and cannot be touched: words over a head.
class Canvas final : public Component {
 public:
  static void Describe(TypeBuilder<Canvas>& type);
  Canvas();
  ~Canvas() override;

  int Order() const { return order_; }  // canvases with a higher order lie on top
  void SetOrder(int order) { order_ = order; }
  int TargetDisplay() const { return targetDisplay_; }
  float ScaleFactor() const { return scaleFactor_; }  // pixels for each canvas unit
  void SetScaleFactor(float factor);  // below 0.01 it is 0.01
  float ReferencePixelsPerUnit() const { return referencePixelsPerUnit_; }
  void SetReferencePixelsPerUnit(float pixels) { referencePixelsPerUnit_ = pixels; }
  bool InWorld() const { return inWorld_; }
  void SetInWorld(bool on) { inWorld_ = on; }
  Rect PixelRect() const;  // from 0, 0 to the size of the screen
  RectTransform& Rectangle() const;
  Canvas* Root() const;  // the outermost canvas around this one; without any, this canvas

  void Refresh();  // lays the canvas out now, not only at the end of the frame
  void RequestLayout();  // call after a size has changed: the canvas is laid out at the end of the frame
  void Place();  // fits the canvas's rectangle to the whole screen

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  friend class Interface;
  int order_ = 0;  // between -50 and 1000
  int targetDisplay_ = 0;
  // Replaced by a scaler on the same object. In the world: pixels of each unit for drawing letters.
  float scaleFactor_ = 1;
  bool inWorld_ = false;
  float referencePixelsPerUnit_ = 100;
  std::unique_ptr<CanvasTree> tree_;  // null for a canvas inside another one
};

enum class ScreenMatch : std::uint8_t {
  MatchWidthOrHeight,  // the field MatchWidthOrHeight decides which side fits
  Expand,  // the canvas is never smaller than the reference size
  Shrink,  // the canvas is never larger than the reference size
};

// Sets its canvas's scale so that the reference size fits the screen.
class CanvasScaler : public Component {
 public:
  static void Describe(TypeBuilder<CanvasScaler>& type);

  Vec2 ReferenceResolution{1080, 1920};  // canvas units that a screen of the reference shape shows
  ScreenMatch Match = ScreenMatch::Expand;
  float MatchWidthOrHeight = 0;  // 0 fits the width, 1 the height, between them a blend
  float ScaleFactor() const { return scaleFactor_; }

  void OnEnable() override;

 protected:
  friend class CanvasTree;
  // Called when the canvas is refreshed on a screen of another size. An override ends with SetScaleFactor.
  virtual void HandleScaleWithScreenSize();
  void SetScaleFactor(float factor);  // below 0.01 it is 0.01; passes it to the canvas

 private:
  float scaleFactor_ = 1;
};

}  // namespace engine
