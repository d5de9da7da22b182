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

// Something a finger can do.
struct IGesture {
  virtual ~IGesture() = default;
  virtual const std::string& Name() const = 0;
  virtual std::int32_t ID() const = 0;  // stored data names gestures by it

  // Asked after every sample, and every frame while the finger rests.
  virtual bool WasGestureMade(const TouchTimeline& timeline, IReadOnlyTouchWithGestures* activeTouch) = 0;
};

// A touch may be limited to one of these.
struct ISoloGesture : IGesture {};

// A gesture that other input than a finger can make while developing.
struct IEditorGesture {
  virtual ~IEditorGesture() = default;
  virtual bool WasEditorGestureMade() { return false; }
};

struct IGestureProvider {
  virtual ~IGestureProvider() = default;
  // In the order in which they were recognised; the same gesture may come several times. Consumed, they are gone.
  virtual std::vector<Ref<IGesture>> GetGestures(bool consume) = 0;
};

// A gesture whose limits are authored in a file.
template <class Interface>
class GestureAsset : public DataAsset, public Interface {
 public:
  const std::string& Name() const final { return DataAsset::Name(); }
  std::int32_t ID() const final { return TextHash(Name()); }
};

}  // namespace Ostrel::Nembra::GameCore
