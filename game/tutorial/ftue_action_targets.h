#pragma once
#include <array>
#include <string>

#include "engine/data/event.h"
#include "engine/ui/button.h"
#include "engine/ui/rect_transform.h"
#include "game/names.h"

namespace Vantor::FTUE {

// An object that a lesson can point at. The FTUEManager knows it by its id while it is enabled.
class FTUEBaseActionTarget : public Component {
 public:
  static void Describe(TypeBuilder<FTUEBaseActionTarget>& type) { type.Field("Id", &FTUEBaseActionTarget::Id_); }

  const std::string& Id() const { return Id_; }
  virtual bool CanRegister() const { return !Id_.empty(); }
  virtual void OnClick() {}  // called when the player taps the target in a lesson
  virtual std::array<Vec3, 4> GetCanvasCoordinates() const { return {}; }  // as RectTransform::WorldCorners
  // Corner radius in canvas units; a larger one than half the target draws a circle.
  virtual float Rounding() const { return 28; }

  void OnEnable() override { RegisterSelf(); }
  void OnDisable() override { DeregisterSelf(); }

 protected:
  void SetId(std::string id) { Id_ = std::move(id); }
  void RegisterSelf();
  void DeregisterSelf();
  inline static Event<const FTUEBaseActionTarget&> Gone;  // raised by DeregisterSelf

 private:
  std::string Id_;
};

// A target on a screen.
class FTUEImageActionTarget : public FTUEBaseActionTarget {
 public:
  static void Describe(TypeBuilder<FTUEImageActionTarget>& type);
  std::array<Vec3, 4> GetCanvasCoordinates() const override { return Lit().WorldCorners(); }
  float Rounding() const override;

 protected:
  virtual const RectTransform& Lit() const;
  Ref<RectTransform> DummyRectTransform_;  // the rectangle to light up; null: that of this object or of its button
};

// For a button or an object that contains one. In a list that is filled later, the first button counts.
//   {"type": "FTUEButtonActionTarget", "Id": "Hub_Nest"}
class FTUEButtonActionTarget : public FTUEImageActionTarget {
 public:
  static void Describe(TypeBuilder<FTUEButtonActionTarget>& type);
  Button& LinkedButton() const;
  void OnClick() override { LinkedButton().Click(); }
  bool CanRegister() const override;
  void OnCreate() override;

 private:
  const RectTransform& Lit() const override;
  // If several enabled targets have this id, as in a list, lessons point at the first, not at the last.
  bool OnlyFirst_ = false;
};

// A button that is made at run time and gets its id by Setup.
class FTUEDynamicButtonActionTarget final : public FTUEButtonActionTarget {
 public:
  static void Describe(TypeBuilder<FTUEDynamicButtonActionTarget>& type) { type.Base<FTUEButtonActionTarget>(); }
  void Setup(std::string id, bool registers);  // without `registers`, the target is registered when it is next enabled
  void Clear() { Setup({}, false); }
};

}  // namespace Vantor::FTUE
