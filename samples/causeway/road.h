#pragma once
#include <deque>
#include <vector>

#include "framework/pools/object_pool_group.h"
#include "samples/causeway/course.h"
#include "samples/causeway/road_tile.h"

namespace samples {

// Lays the course under whoever runs on it: tiles, dangers and coins come out of pools ahead and go back behind.
class Road final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<Road>& type);

  // So many metres from the beginning of the course, and beside the middle (right is above 0).
  RoadPlace At(float metres, float aside = 0);
  float Start() const { return Start_; }
  float LaneWidth() const { return Course_->LaneWidth; }
  // The runner tells how far it is. The road is there from a little behind to where the fog hides it.
  void Reach(float metres);

  void OnCreate() override;
  void OnDestroy() override;

 private:
  using Object = engine::Ref<engine::SceneObject>;
  struct Laid {  // one stretch of the way, with what stands on it while it is near
    const Stretch* Plan;
    const RoadTile* Tile;  // of the template
    RoadPlace Start;
    float From;  // metres from the start of the course
    std::vector<Object> Objects;
  };
  void Plan();  // the next stretch
  void Lay(Laid& stretch);
  void TakeAway(Laid& stretch);
  void Put(Laid& stretch, const Object& what, const RoadPlace& onTile);

  engine::Ref<Course> Course_;
  float Ahead_ = 72, Behind_ = 12;  // metres from the runner
  float Start_ = 24;  // metres of the course that lie behind a runner at the start

  std::deque<Laid> way_;
  std::size_t next_ = 0;  // stretch of the course
  Ostrel::Nembra::GameCore::ObjectPoolGroup<int, Object> pools_;  // by the template's instance id
};

}  // namespace samples
