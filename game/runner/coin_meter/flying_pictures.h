#pragma once
#include <vector>

#include "engine/data/event.h"
#include "engine/ui/image.h"
#include "game/names.h"

namespace Vantor {

// Pictures of coins or berries that fly from the runner to a meter on the screen. A field of that meter's class.
class FlyingPictures {
 public:
  static void Describe(TypeBuilder<FlyingPictures>& type);

  void Start(Vec3 from, int worth);  // from: position in the world
  bool Any() const { return inFlight_ > 0; }
  SceneObject& Target() const { return *Target_; }

  Event<int> Arrived;  // passes the `worth` given to Start

 private:
  void Arrive(std::size_t index);
  std::size_t FindIdle();

  struct Flight {
    Ref<Image> Picture;
    int Worth = 0;
    bool IsOn = false;
  };
  Ref<Image> Template_;  // inactive object in the same template as the target
  Ref<SceneObject> Target_;
  float Duration_ = 0.4f;  // seconds

  std::vector<Flight> flights_;
  int inFlight_ = 0;
};

}  // namespace Vantor
