#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::UI {

// A star for each danger level, in a row that closes up around its middle.
class DangerLevelHUD final : public Component {
 public:
  static void Describe(TypeBuilder<DangerLevelHUD>& type);
  void SetStars(int count);

  void OnUpdate() override;

 private:
  static constexpr int QuietMetres = 50;  // at the start of a run, whatever the danger is

  Ref<SceneObject> StarIconsGroupParent_;
  Ref<SceneObject> StarTemplate_;
  float SpacePerLayoutChild_ = 56;  // canvas units from star to star
  float SpeedToArrive_ = 10;  // how fast they move together

  std::vector<Ref<SceneObject>> stars_;  // the latter ones may rest unseen
  int shown_ = 0;
};

}  // namespace Vantor::UI
