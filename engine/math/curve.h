#pragma once
#include <vector>

namespace engine {

class Copier;
class DataNode;
class DataWriter;
class Reader;

// Cubic Hermite interpolation between two values, t running from 0 to 1. The slopes are per unit of t.
template <class V>
constexpr V Hermite(V from, V slopeFrom, V to, V slopeTo, float t) {
  const float t2 = t * t, t3 = t2 * t;
  return (2 * t3 - 3 * t2 + 1) * from + (t3 - 2 * t2 + t) * slopeFrom + (3 * t2 - 2 * t3) * to + (t3 - t2) * slopeTo;
}
// The slope at the middle one of three points with which the curve does not overshoot any of them.
float SoftSlope(float t0, float v0, float t1, float v1, float t2, float v2);

// One point of a curve, and how steeply it arrives there and leaves, in value per unit of time.
struct CurveKey {
  float Time = 0, Value = 0, In = 0, Out = 0;
  friend bool operator==(const CurveKey&, const CurveKey&) = default;
};

// A smooth line through authored points. Before the first and after the last it keeps their values.
// In data: [[time, value, in, out], …]; a key of two numbers gets slopes that join its neighbours softly.
class Curve {
 public:
  Curve() = default;
  explicit Curve(std::vector<CurveKey> keys);  // the keys may be in any order
  static Curve Constant(float value) { return Curve({{0, value, 0, 0}}); }
  static Curve Line(float fromTime, float fromValue, float toTime, float toValue);
  static Curve EaseInOut(float fromTime, float fromValue, float toTime, float toValue);

  float At(float time) const;  // 0 without keys
  bool Empty() const { return keys_.empty(); }
  float Start() const { return keys_.empty() ? 0 : keys_.front().Time; }
  float End() const { return keys_.empty() ? 0 : keys_.back().Time; }
  const std::vector<CurveKey>& Keys() const { return keys_; }

  friend bool operator==(const Curve&, const Curve&) = default;

 private:
  std::vector<CurveKey> keys_;
};

template <class T>
struct Value;
template <>
struct Value<Curve> {
  static void Read(Curve& to, const DataNode& data, const Reader& reader);
  static void Copy(Curve& to, const Curve& from, const Copier&) { to = from; }
  static void Write(const Curve& from, DataWriter& data);
};

}  // namespace engine
