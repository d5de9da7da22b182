#pragma once
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/data/describe.h"
#include "engine/input/controls.h"

namespace engine {

// The controls of one binding, with their dead zone.
struct BoundControls {
  std::string Name;  // name of the composite's part that these controls stand for; else empty
  std::vector<ControlPart> Controls;
  float DeadBelow = 0, FullAbove = 1;  // values up to DeadBelow count as 0, from FullAbove on as 1

  bool Has(Control control) const;
  float Value() const;  // value of the control that is pressed furthest
};

// Reads several controls as one value. Registered under the name that bindings give as their path.
struct InputComposite : Part {
  using Parts = std::span<const BoundControls>;
  virtual float Magnitude(Parts parts) const = 0;  // 0: at rest
  // Writes the value if the composite has one of this type.
  virtual void Read(Parts parts, const std::type_info& type, void* value) const = 0;

 protected:
  static float ValueOf(Parts parts, std::string_view name);
};

struct AxisComposite : InputComposite {  // parts "negative" and "positive": a float
  float Magnitude(Parts parts) const override;
  void Read(Parts parts, const std::type_info& type, void* value) const override;
};
struct VectorComposite : InputComposite {  // parts "up", "down", "left", "right": a Vec2
  float Magnitude(Parts parts) const override;
  void Read(Parts parts, const std::type_info& type, void* value) const override;
};
struct ModifierComposite : InputComposite {  // the other part counts only while "modifier" is held
  float Magnitude(Parts parts) const override;
  void Read(Parts parts, const std::type_info& type, void* value) const override;
};

}  // namespace engine
