/*
 * Turns a course into objects on a road that moves along with the runner. Plan chains stretches
 * end to end in way_, At finds a place on them and plans further when needed, and Reach drops what
 * lies behind and lays what comes near. Dropped stretches are not planned again, so a distance
 * before the first kept one is worked out from that one's tile.
 */
#include "samples/causeway/road.h"

#include "engine/objects/world.h"

namespace samples {

using engine::SceneObject;

void Road::Describe(engine::TypeBuilder<Road>& type) {
  type.Field("Course", &Road::Course_)
      .Field("Ahead", &Road::Ahead_)
      .Field("Behind", &Road::Behind_)
      .Field("Start", &Road::Start_);
}

void Road::OnCreate() { Reach(Start_); }
void Road::OnDestroy() { pools_.Dispose(); }

void Road::Plan() {
  const Stretch& plan = Course_->Stretches[next_++ % Course_->Stretches.size()];
  RoadPlace start{Owner().Position(), Owner().Rotation()};
  float from = 0;
  if (!way_.empty()) {
    const Laid& last = way_.back();
    const RoadPlace end = last.Tile->At(last.Tile->Length());
    start = {last.Start.Position + last.Start.Rotation * end.Position, last.Start.Rotation * end.Rotation};
    from = last.From + last.Tile->Length();
  }
  way_.push_back({&plan, plan.Tile->Find<RoadTile>(), start, from, {}});
}

RoadPlace Road::At(float metres, float aside) {
  while (way_.empty() || way_.back().From + way_.back().Tile->Length() <= metres) Plan();
  std::size_t i = way_.size() - 1;
  while (i > 0 && way_[i].From > metres) --i;
  const Laid& stretch = way_[i];
  const RoadPlace place = stretch.Tile->At(metres - stretch.From, aside);
  return {stretch.Start.Position + stretch.Start.Rotation * place.Position, stretch.Start.Rotation * place.Rotation};
}

void Road::Reach(float metres) {
  // Called for its planning alone: it fills way_ past the reach ahead, so front() below has
  // something to look at.
  At(metres + Ahead_);
  while (way_.front().From + way_.front().Tile->Length() < metres - Behind_) {
    TakeAway(way_.front());
    way_.pop_front();
  }
  for (Laid& stretch : way_) {
    // With 12 m tiles, metres 24 and Ahead_ 72, tiles beginning at 0 to 84 are laid; the one at 96
    // is planned but waits. No objects means not laid yet, since Lay puts the tile first.
    if (stretch.Objects.empty() && stretch.From < metres + Ahead_) Lay(stretch);
  }
}

void Road::Lay(Laid& stretch) {
  const Stretch& plan = *stretch.Plan;
  Put(stretch, plan.Tile, {});
  for (const Prop& prop : plan.Props)
    Put(stretch, prop.What, stretch.Tile->At(prop.At, static_cast<float>(prop.Lane) * LaneWidth()));
  for (const CoinRow& row : plan.Coins) {
    for (int i = 0; i < row.Count; ++i) {
      const float along = row.Count > 1 ? static_cast<float>(i) / static_cast<float>(row.Count - 1) : 0.5f;
      RoadPlace place = stretch.Tile->At(glm::mix(row.From, row.To, along), static_cast<float>(row.Lane) * LaneWidth());
      // A parabola: five coins rise by 0, 0.75, 1, 0.75 and 0 times Jump. A single coin has along
      // 0.5 and sits at the top.
      place.Position.y += row.Jump * 4 * along * (1 - along);
      Put(stretch, Course_->Coin, place);
    }
  }
}

void Road::Put(Laid& stretch, const Object& what, const RoadPlace& onTile) {
  if (!pools_.HasPoolFor(what.InstanceId())) {
    using Pool = Ostrel::Nembra::GameCore::ObjectPool<Object>;
    pools_.Add(what.InstanceId(), std::make_unique<Pool>(Pool::Actions{
                                      .Create = [this, what] { return Object(&engine::Instantiate(*what, &Owner())); },
                                      .OnRelease = [](Object& object) { object->SetActive(false); }}));
  }
  Object object = pools_.Get(what.InstanceId());
  // Placed before it is switched on, so that it does not show up where it was last used. Switching
  // on also brings back a taken coin's body, through Coin::OnEnable.
  object->SetPose(stretch.Start.Position + stretch.Start.Rotation * onTile.Position,
                  stretch.Start.Rotation * onTile.Rotation);
  object->SetActive(true);
  stretch.Objects.push_back(object);
}

void Road::TakeAway(Laid& stretch) {
  for (const Object& object : stretch.Objects) {
    if (object) pools_.Release(object);
  }
}

}  // namespace samples
