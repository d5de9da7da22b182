#pragma once
#include <functional>
#include <vector>

#include "engine/data/event.h"
#include "engine/ui/image.h"
#include "game/names.h"

namespace engine {
class ParticleSystem;
}

namespace Vantor {

// Pictures of coins or berries that fly evenly from the runner to a meter on the screen, and shrink to nothing. A field
// of that meter's class.
class FlyingPictures {
 public:
  static void Describe(TypeBuilder<FlyingPictures>& type);

  // `from` is a position in the world. `arrived` is called after the event.
  void Start(Vec3 from, int worth, std::function<void()> arrived = {});
  void ArriveAll();  // at once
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
    std::function<void()> Arrived = {};
  };
  Ref<Image> Template_;  // inactive object in the same template as the target
  Ref<SceneObject> Target_;
  float Duration_ = 0.4f;  // seconds

  std::vector<Flight> flights_;
  int inFlight_ = 0;
};

void PlayAnew(const std::vector<Ref<engine::ParticleSystem>>& effects);  // for each picture that has arrived

}  // namespace Vantor
