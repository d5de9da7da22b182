#pragma once
#include <vector>

#include "engine/physics/collider.h"
#include "framework/cinematics/cinematic.h"

namespace Ostrel::Nembra::GameCore {

// Starts a cinematic when a wired event calls it, such as a trigger's.
class StartCinematicResponse final : public Component {
 public:
  static void Describe(TypeBuilder<StartCinematicResponse>& type);

  void Execute() { StartCinematic({}); }
  void ExecuteWith(Collider* triggered);  // the object that touched the trigger takes part if it can
  void StartCinematic(const std::vector<ICinematicParticipant*>& participants) { Cinematic_->Play(participants); }

 private:
  Ref<Cinematic> Cinematic_;
};

}  // namespace Ostrel::Nembra::GameCore
