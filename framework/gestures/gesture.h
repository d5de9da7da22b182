#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/text/text_hash.h"
#include "framework/gestures/touch_timeline.h"

namespace Ostrel::Nembra::GameCore {

class TouchWithGestures;
using IReadOnlyTouchWithGestures = const TouchWithGestures;

// A movement of a finger that is recognised, such as a tap.
struct IGesture {
  virtual ~IGesture() = default;
  virtual const std::string& Name() const = 0;
  virtual std::int32_t ID() const = 0;  // stored data refers to gestures by it

  // Called after each sample of the touch, and in each frame while the finger rests.
  virtual bool WasGestureMade(const TouchTimeline& timeline, IReadOnlyTouchWithGestures* activeTouch) = 0;
};

// A recogniser may allow only one of these in each touch.
struct ISoloGesture : IGesture {};

// During development, other input than a finger can make this gesture.
struct IEditorGesture {
  virtual ~IEditorGesture() = default;
  virtual bool WasEditorGestureMade() { return false; }
};

struct IGestureProvider {
  virtual ~IGestureProvider() = default;
  // In the order in which they were recognised, with repetitions. `consume` removes them from the waiting ones.
  virtual std::vector<Ref<IGesture>> GetGestures(bool consume) = 0;
};

// Base of gestures whose limits are set in a data file.
template <class Interface>
class GestureAsset : public DataAsset, public Interface {
 public:
  const std::string& Name() const final { return DataAsset::Name(); }
  std::int32_t ID() const final { return TextHash(Name()); }
};

}  // namespace Ostrel::Nembra::GameCore
