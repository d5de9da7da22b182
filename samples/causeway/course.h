#pragma once
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/objects/scene_object.h"

namespace samples {

// Something that stands on the road.
struct Prop {
  static void Describe(engine::TypeBuilder<Prop>& type);
  engine::Ref<engine::SceneObject> What;  // a template
  int Lane = 0;  // -1 left, 0 middle, 1 right
  float At = 6;  // metres from the beginning of its tile
};

struct CoinRow {
  static void Describe(engine::TypeBuilder<CoinRow>& type);
  int Lane = 0;
  float From = 2, To = 10;  // metres from the beginning of the tile
  int Count = 5;
  float Jump = 0;  // metres that the middle of the row lies higher
};

struct Stretch {
  static void Describe(engine::TypeBuilder<Stretch>& type);
  engine::Ref<engine::SceneObject> Tile;  // a template with a RoadTile
  std::vector<Prop> Props;
  std::vector<CoinRow> Coins;
};

// The way of the road, stretch by stretch. After the last one it begins anew.
class Course final : public engine::DataAsset {
 public:
  static void Describe(engine::TypeBuilder<Course>& type);
  engine::Ref<engine::SceneObject> Coin;  // a template
  float LaneWidth = 3;  // metres
  std::vector<Stretch> Stretches;
  void CheckContent(const engine::Reader& reader) const;
};

}  // namespace samples
