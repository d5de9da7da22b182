/*
 * Reduces the controls of a binding to one value. BoundControls takes the strongest of its
 * controls from Input and applies the dead zone; the composites look up their parts by name and
 * combine those values into an axis, a direction or a button with a modifier. InputAction compares
 * the magnitudes to choose a source, then reads the chosen one.
 */
#include "engine/input/composite.h"

#include <algorithm>
#include <cmath>

#include "engine/input/input.h"

namespace engine {

bool BoundControls::Has(Control control) const {
  return std::any_of(Controls.begin(), Controls.end(),
                     [&](const ControlPart& part) { return part.Control == control; });
}

float BoundControls::Value() const {
  float strongest = 0;
  for (const ControlPart& part : Controls) {
    const float value = part.From(input->ValueOf(part.Control));
    // The wrong half of an axis: for "leftStick/left" an axis at -0.8 becomes 0.8 and counts, one
    // at 0.8 becomes -0.8 and is skipped.
    if (part.Side != 0 && value < 0) continue;
    if (std::abs(value) > std::abs(strongest)) strongest = value;
  }
  // Stretches what lies between the limits to 0 to 1, without a jump at the edge. With 0.125 and
  // 0.925, a value of -0.525 gives 0.4 / 0.8 = 0.5, and the sign makes it -0.5.
  const float beyond = std::clamp((std::abs(strongest) - DeadBelow) / (FullAbove - DeadBelow), 0.f, 1.f);
  return std::copysign(beyond, strongest);
}

float InputComposite::ValueOf(Parts parts, std::string_view name) {
  for (const BoundControls& part : parts) {
    // The first part of that name counts. One that the mask or the devices left out reads as 0.
    if (part.Name == name) return part.Value();
  }
  return 0;
}

float AxisComposite::Magnitude(Parts parts) const {
  // Both directions held at once cancel out and count as at rest.
  return std::abs(ValueOf(parts, "positive") - ValueOf(parts, "negative"));
}
void AxisComposite::Read(Parts parts, const std::type_info& type, void* value) const {
  if (type == typeid(float)) *static_cast<float*>(value) = ValueOf(parts, "positive") - ValueOf(parts, "negative");
}

static Vec2 Direction(float up, float down, float left, float right) {
  const Vec2 direction{right - left, up - down};
  const float length = std::hypot(direction.x, direction.y);
  // Up and right together are (1, 1) with a length of 1.41, and become (0.71, 0.71). Shorter
  // directions keep their length, so a stick can still be pushed gently.
  return length > 1 ? direction / length : direction;  // two keys at once are no faster than a stick
}
float VectorComposite::Magnitude(Parts parts) const {
  Vec2 value{0};
  Read(parts, typeid(Vec2), &value);
  return std::hypot(value.x, value.y);
}
void VectorComposite::Read(Parts parts, const std::type_info& type, void* value) const {
  if (type != typeid(Vec2)) return;
  *static_cast<Vec2*>(value) =
      Direction(ValueOf(parts, "up"), ValueOf(parts, "down"), ValueOf(parts, "left"), ValueOf(parts, "right"));
}

float ModifierComposite::Magnitude(Parts parts) const {
  // The part beside the modifier may go by either name; the absent one reads as 0 and drops out of
  // the maximum.
  return ValueOf(parts, "modifier") < 0.5f ? 0 : std::max(ValueOf(parts, "button"), ValueOf(parts, "binding"));
}
void ModifierComposite::Read(Parts parts, const std::type_info& type, void* value) const {
  if (type == typeid(float)) *static_cast<float*>(value) = Magnitude(parts);
}

}  // namespace engine
