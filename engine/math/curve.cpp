/*
 * Evaluates curves made of keys and moves them to and from data. The keys are kept sorted by time,
 * which At needs for its binary search. Their slopes are per unit of time, so At scales them by
 * the stretch between two keys before Hermite takes them. Read works out missing slopes with
 * SoftSlope; Write puts out four numbers for each key, so worked-out slopes come back as given
 * ones.
 */
#include "engine/math/curve.h"

#include <algorithm>
#include <cmath>

#include "engine/data/describe.h"

namespace engine {

float SoftSlope(float t0, float v0, float t1, float v1, float t2, float v2) {
  const float before = t1 - t0, after = t2 - t1;
  // At a peak, a dip or beside a level stretch the slope is 0, so the curve turns at the key and
  // not beyond it.
  if (before <= 0 || after <= 0 || (v1 - v0) * (v2 - v1) <= 0) return 0;
  const float arriving = (v1 - v0) / before, leaving = (v2 - v1) / after;
  // Each slope is weighted by the other side's length, so the nearer neighbour counts more: 1 over
  // a length of 1 and 4 over a length of 3 give (1 * 3 + 4 * 1) / 4 = 1.75.
  const float between = (arriving * after + leaving * before) / (before + after);
  // A cubic keeps rising or falling as long as its end slopes are at most three times the slope of
  // the straight line between its ends.
  const float steepest = 3 * std::min(std::abs(arriving), std::abs(leaving));
  return std::clamp(between, -steepest, steepest);
}

Curve::Curve(std::vector<CurveKey> keys) : keys_(std::move(keys)) {
  std::stable_sort(keys_.begin(), keys_.end(), [](const CurveKey& a, const CurveKey& b) { return a.Time < b.Time; });
}

Curve Curve::Line(float fromTime, float fromValue, float toTime, float toValue) {
  if (fromTime == toTime) return Constant(toValue);
  const float slope = (toValue - fromValue) / (toTime - fromTime);
  return Curve({{fromTime, fromValue, slope, slope}, {toTime, toValue, slope, slope}});
}

Curve Curve::EaseInOut(float fromTime, float fromValue, float toTime, float toValue) {
  if (fromTime == toTime) return Constant(toValue);
  return Curve({{fromTime, fromValue, 0, 0}, {toTime, toValue, 0, 0}});
}

float Curve::At(float time) const {
  if (keys_.empty()) return 0;
  // Negated so that not-a-number ends here too: the search would return end() for it, which must
  // not be read.
  if (!(time > keys_.front().Time)) return keys_.front().Value;
  if (time >= keys_.back().Time) return keys_.back().Value;
  const auto after =
      std::upper_bound(keys_.begin(), keys_.end(), time, [](float t, const CurveKey& key) { return t < key.Time; });
  // The returns above leave a key on both sides, with a.Time <= time < b.Time, so length is above
  // 0.
  const CurveKey &a = after[-1], &b = *after;
  const float length = b.Time - a.Time, t = (time - a.Time) / length;
  return Hermite(a.Value, a.Out * length, b.Value, b.In * length, t);
}

// [[time, value], [time, value, in, out], …]
void Value<Curve>::Read(Curve& to, const DataNode& data, const Reader& reader) {
  std::vector<CurveKey> keys;
  std::vector<bool> soft;
  for (std::size_t i = 0; i < data.Size(); ++i) {
    const DataNode key = data.At(i);
    if (key.Size() != 2 && key.Size() != 4)
      return reader.Complain("a key has a time and a value, and may have two slopes");
    const auto number = [&](std::size_t at) { return static_cast<float>(key.At(at).Number()); };
    soft.push_back(key.Size() == 2);
    keys.push_back({number(0), number(1), soft.back() ? 0 : number(2), soft.back() ? 0 : number(3)});
    if (i > 0 && keys[i].Time <= keys[i - 1].Time) return reader.Complain("the keys' times must rise");
  }
  // The first and last keys lack a neighbour, so they keep the slope 0 when none was given.
  for (std::size_t i = 1; i + 1 < keys.size(); ++i) {
    if (!soft[i]) continue;
    const CurveKey &before = keys[i - 1], &after = keys[i + 1];
    keys[i].In = keys[i].Out =
        SoftSlope(before.Time, before.Value, keys[i].Time, keys[i].Value, after.Time, after.Value);
  }
  // Assigned only once all keys are read: a complaint about a key's form or time leaves the old
  // curve in place.
  to = Curve(std::move(keys));
}

void Value<Curve>::Write(const Curve& from, DataWriter& data) {
  data.SetList();
  for (const CurveKey& key : from.Keys()) {
    DataWriter entry = data.Append();
    entry.SetList();
    for (const float number : {key.Time, key.Value, key.In, key.Out}) entry.Append().SetNumber(number);
  }
}

}  // namespace engine
