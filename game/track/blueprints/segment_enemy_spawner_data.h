#pragma once
#include "game/names.h"
#include "game/track/blueprints/position_list_extension.h"

namespace Vantor::Enemies {

// Where guards may stand on a stretch. What belongs to a place is an EnemyConfig, which this folder does not know: the
// guard that stands there in every run. If the link is empty, the run chooses one, or none.
class SegmentEnemySpawnerData final : public AbstractPositionListExtension {
 public:
  struct Place {  // one guard in the file of a drawn stretch
    static void Describe(TypeBuilder<Place>& type);
    Vec3 Position{0};  // metres, in the stretch
    AssetLink<DataAsset> Guard;
  };
  static void Describe(TypeBuilder<SegmentEnemySpawnerData>& type);
  void OnSegmentInstantiated(TrackBlueprintInstance& instance) override;

  AssetLink<DataAsset> GetSpawnerConfig(int index) const;  // empty beyond the list
  std::string_view GetPayloadType() const override { return "EnemyConfig"; }
  AssetLink<DataAsset> GetPayload(int index) const override { return GetSpawnerConfig(index); }
  void InsertPayload(int index, const AssetLink<DataAsset>& payload) override;
  void RemovePayloadAt(int index) override;
  void ClearPayloadList() override { Entries_.clear(); }

 private:
  std::vector<AssetLink<DataAsset>> Entries_;  // may be shorter than Points
};

}  // namespace Vantor::Enemies
