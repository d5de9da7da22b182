#pragma once
#include "engine/data/event.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::Hub {

// A thing in the hub that must not stand in the picture of the runner's own screen. Its file says what the events do,
// such as to scale it down.
class VorholdInteriorPedestalBehaviour final : public Component {
 public:
  static void Describe(TypeBuilder<VorholdInteriorPedestalBehaviour>& type) {
    type.Field("HideEvent", &VorholdInteriorPedestalBehaviour::HideEvent)
        .Field("ShowEvent", &VorholdInteriorPedestalBehaviour::ShowEvent);
  }
  Event<> HideEvent, ShowEvent;

  void Show() { ShowEvent(); }
  void Hide() { HideEvent(); }
  void OnStart() override;
};

}  // namespace Vantor::Hub
