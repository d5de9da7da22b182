#pragma once
#include <memory>
#include <vector>

#include "engine/math/rect.h"
#include "engine/objects/component.h"

namespace engine {

class CanvasTree;
class RectTransform;

// A sheet over the screen. Everything below its object is drawn onto it, in the order of the tree: later siblings lie
// on top. Its world units are pixels: the world position of a widget is its place on the screen. A canvas inside
// another one only takes its part out of the order of the tree. One that stands in the world is a sheet there, as large
// as its own rectangle, and nobody touches it: words over a head.
class Canvas final : public Component {
 public:
  static void Describe(TypeBuilder<Canvas>& type);
  Canvas();
  ~Canvas() override;

  int Order() const { return order_; }  // canvases with a higher one lie on top
  void SetOrder(int order) { order_ = order; }
  int TargetDisplay() const { return targetDisplay_; }
  float ScaleFactor() const { return scaleFactor_; }  // pixels for each canvas unit
  void SetScaleFactor(float factor);  // at least 0.01
  float ReferencePixelsPerUnit() const { return referencePixelsPerUnit_; }
  void SetReferencePixelsPerUnit(float pixels) { referencePixelsPerUnit_ = pixels; }
  bool InWorld() const { return inWorld_; }
  void SetInWorld(bool on) { inWorld_ = on; }
  Rect PixelRect() const;  // from 0, 0 to the size of the screen
  RectTransform& Rectangle() const;
  Canvas* Root() const;  // the one that this one lies in, or itself

  void Refresh();  // lays out now what would be laid out at the end of the frame
  void MarkLayout();  // something in it has another size
  void Place();  // over the whole screen

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  friend class Interface;
  int order_ = 0;  // between -50 and 1000
  int targetDisplay_ = 0;
  float scaleFactor_ = 1;  // replaced by a scaler on the same object. In the world: how finely letters are drawn
  bool inWorld_ = false;
  float referencePixelsPerUnit_ = 100;
  std::unique_ptr<CanvasTree> tree_;  // of a root
};

enum class ScreenMatch : std::uint8_t {
  MatchWidthOrHeight,  // by the value below
  Expand,  // the canvas is never smaller than the reference size
  Shrink,  // and never larger
};

// Gives its canvas the scale at which the reference size fits the screen.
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
  virtual void
  HandleScaleWithScreenSize();  // when the canvas is refreshed on another screen size; ends with SetScaleFactor
  void SetScaleFactor(float factor);  // at least 0.01; hands it to the canvas

 private:
  float scaleFactor_ = 1;
};

}  // namespace engine
