/*
 * Names the fields of a course and its parts for the type builder, and checks a course for what
 * Road takes for granted.
 */
#include "samples/causeway/course.h"

#include "samples/causeway/road_tile.h"

namespace samples {

void Prop::Describe(engine::TypeBuilder<Prop>& type) {
  type.Field("What", &Prop::What).Field("Lane", &Prop::Lane).Field("At", &Prop::At);
}
void CoinRow::Describe(engine::TypeBuilder<CoinRow>& type) {
  type.Field("Lane", &CoinRow::Lane)
      .Field("From", &CoinRow::From)
      .Field("To", &CoinRow::To)
      .Field("Count", &CoinRow::Count)
      .Field("Jump", &CoinRow::Jump);
}
void Stretch::Describe(engine::TypeBuilder<Stretch>& type) {
  type.Field("Tile", &Stretch::Tile).Field("Props", &Stretch::Props).Field("Coins", &Stretch::Coins);
}
void Course::Describe(engine::TypeBuilder<Course>& type) {
  type.Field("Coin", &Course::Coin).Field("LaneWidth", &Course::LaneWidth).Field("Stretches", &Course::Stretches);
}

// Road takes the index modulo the number of stretches and uses the RoadTile of each tile without a
// test, so neither may be missing.
void Course::CheckContent(const engine::Reader& reader) const {
  if (Stretches.empty()) reader.Complain("a course needs Stretches");
  for (const Stretch& stretch : Stretches) {
    if (!stretch.Tile || !stretch.Tile->Find<RoadTile>())
      reader.Complain("a stretch without a tile that is a RoadTile");
  }
}

}  // namespace samples
