#pragma once
#include <vector>

#include "engine/physics/collider.h"
#include "framework/cinematics/cinematic.h"

namespace Ostrel::Nembra::GameCore {

// Plays a cinematic when a trigger tells it to.
class StartCinematicResponse final : public Component {
 public:
  static void Describe(TypeBuilder<StartCinematicResponse>& type);

  void Execute() { StartCinematic({}); }
  void ExecuteWith(Collider* triggered);  // who touched the trigger takes part, when he can
  void StartCinematic(const std::vector<ICinematicParticipant*>& participants) { Cinematic_->Play(participants); }

 private:
  Ref<Cinematic> Cinematic_;
};

}  // namespace Ostrel::Nembra::GameCore
