#pragma once
#include <array>
#include <string>

#include "engine/ui/button.h"
#include "engine/ui/rect_transform.h"
#include "game/names.h"

namespace Vantor::FTUE {

// What a lesson can point at. Known by its id while it is enabled.
class FTUEBaseActionTarget : public Component {
 public:
  static void Describe(TypeBuilder<FTUEBaseActionTarget>& type) { type.Field("Id", &FTUEBaseActionTarget::Id_); }

  const std::string& Id() const { return Id_; }
  virtual bool CanRegister() const { return !Id_.empty(); }
  virtual void OnClick() {}  // the player has tapped where it lies
  virtual std::array<Vec3, 4> GetCanvasCoordinates() const { return {}; }  // as RectTransform::WorldCorners
  virtual float Rounding() const { return 28; }  // of its corners, canvas units; at most a circle

  void OnEnable() override { RegisterSelf(); }
  void OnDisable() override { DeregisterSelf(); }

 protected:
  void SetId(std::string id) { Id_ = std::move(id); }
  void RegisterSelf();
  void DeregisterSelf();

 private:
  std::string Id_;
};

// Something on a screen.
class FTUEImageActionTarget : public FTUEBaseActionTarget {
 public:
  static void Describe(TypeBuilder<FTUEImageActionTarget>& type);
  std::array<Vec3, 4> GetCanvasCoordinates() const override { return Lit().WorldCorners(); }
  float Rounding() const override;

 protected:
  virtual const RectTransform& Lit() const;
  Ref<RectTransform> DummyRectTransform_;  // what to light up; null: the object itself, or its button
};

// On a button, or on what holds one; of a list its first.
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
  bool OnlyFirst_ = false;  // of several with its id, such as in a list, the first is pointed at, not the last
};

// A button that is made at run time, and gets its id then.
class FTUEDynamicButtonActionTarget final : public FTUEButtonActionTarget {
 public:
  static void Describe(TypeBuilder<FTUEDynamicButtonActionTarget>& type) { type.Base<FTUEButtonActionTarget>(); }
  void Setup(std::string id, bool registers);  // else it registers when it is next enabled
  void Clear() { Setup({}, false); }
};

}  // namespace Vantor::FTUE
