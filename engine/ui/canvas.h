#pragma once
#include <cstdint>

#include "engine/math/rect.h"
#include "engine/objects/component.h"

namespace engine {

class RectTransform;

// A sheet over the screen. Everything below its object is drawn onto it, in the order of the tree: later siblings lie on top.
// Its units are world units and pixels at once: the world position of a widget is its place on the screen.
class Canvas final : public Component {
 public:
  static void Describe(TypeBuilder<Canvas>& type);

  int Order() const { return order_; }  // canvases with a higher one lie on top
  void SetOrder(int order) { order_ = order; }
  int TargetDisplay() const { return targetDisplay_; }
  float ScaleFactor() const { return scaleFactor_; }  // pixels for each canvas unit
  void SetScaleFactor(float factor);                  // at least 0.01
  float ReferencePixelsPerUnit() const { return referencePixelsPerUnit_; }
  void SetReferencePixelsPerUnit(float pixels) { referencePixelsPerUnit_ = pixels; }
  Rect PixelRect() const;  // from 0, 0 to the size of the screen
  RectTransform& Rectangle() const;

  // Lays out now what would be laid out at the end of the frame.
  void Refresh();
  static void RefreshAll();
  static const std::vector<Canvas*>& All();  // the active ones, lowest first

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  int order_ = 0;
  int targetDisplay_ = 0;
  float scaleFactor_ = 1, referencePixelsPerUnit_ = 100;
};

// Gives its canvas the scale at which the reference size fits the screen.
class CanvasScaler : public Component {
 public:
  static void Describe(TypeBuilder<CanvasScaler>& type);

  Vec2 ReferenceResolution{1080, 1920};  // canvas units that a screen of the reference shape shows
  float MatchWidthOrHeight = 0;          // 0 fits the width, 1 the height, between them a blend
  float ScaleFactor() const { return scaleFactor_; }

  void OnEnable() override;

 protected:
  friend class Canvas;
  // Runs whenever the canvas is refreshed on another screen size. Ends with SetScaleFactor.
  virtual void HandleScaleWithScreenSize();
  void SetScaleFactor(float factor);  // at least 0.01; hands it to the canvas

 private:
  float scaleFactor_ = 1;
};

// The part of the screen that no notch and no system bar covers, in pixels, and what the scaler and widgets ask about it.
Vec2 ScreenSize();
Rect SafeArea();

}  // namespace engine
