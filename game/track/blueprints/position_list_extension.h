#pragma once
#include <algorithm>
#include <string_view>
#include <vector>

#include "engine/data/asset_link.h"
#include "game/track/blueprints/track_blueprint_template.h"

namespace Ostrel::Nembra::RunnerMode {

// A list of places on a stretch, each with an asset that belongs to it. The derived class keeps these assets in a list
// of its own, which these functions hold in step.
class AbstractPositionListExtension : public IExtension {
 public:
  static void Describe(TypeBuilder<AbstractPositionListExtension>& type) {
    type.Field("Points", &AbstractPositionListExtension::Points);
  }
  const std::vector<Vec3>& GetPoints() const { return Points; }
  int GetPointCount() const { return static_cast<int>(Points.size()); }
  Vec3 GetPoint(int index) const { return Points.at(index); }
  AssetLink<DataAsset> GetPointData(int index) const { return GetPayload(index); }
  void AddPoint(Vec3 point, const AssetLink<DataAsset>& payload = {}) { InsertPoint(point, payload, GetPointCount()); }
  void InsertPoint(Vec3 point, const AssetLink<DataAsset>& payload, int index) {
    index = std::clamp(index, 0, GetPointCount());
    Points.insert(Points.begin() + index, point);
    InsertPayload(index, payload);
  }
  void RemovePoint(int index) {
    if (index < 0 || index >= GetPointCount()) return;
    Points.erase(Points.begin() + index);
    RemovePayloadAt(index);
  }
  void Clear() {
    ClearPayloadList();
    Points.clear();
  }
  void OnSegmentInstantiated(TrackBlueprintInstance&) override {}

  virtual std::string_view GetPayloadType() const = 0;  // name of the assets' class
  virtual AssetLink<DataAsset> GetPayload(int index) const = 0;
  virtual void InsertPayload(int index, const AssetLink<DataAsset>& payload) = 0;
  virtual void RemovePayloadAt(int index) = 0;
  virtual void ClearPayloadList() = 0;

  std::vector<Vec3> Points;  // metres, in the stretch
};

}  // namespace Ostrel::Nembra::RunnerMode
