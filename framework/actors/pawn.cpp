#include "framework/actors/pawn.h"

#include "engine/loop/time.h"

namespace Ostrel::Nembra::GameCore {

void Pawn::OnUpdate() {
  Think();
  Act(ConsolidateActions(actions_));
}

// When a controller finishes, the one below it thinks in the same frame. One that is pushed meanwhile begins in the
// next frame.
void Pawn::Think() {
  actions_.assign(1, &GetDefaultActions());
  finished_.clear();
  for (PawnController* thought = nullptr; !Paused() && Controller() && Controller() != thought;) {
    const std::shared_ptr<PawnController> top = controllerStack_.back();
    actions_.push_back(&top->Think(Time::Delta()));
    thought = Controller();
    if (!thought->Finished()) continue;
    finished_.push_back(std::move(controllerStack_.back()));
    controllerStack_.pop_back();
  }
}

}  // namespace Ostrel::Nembra::GameCore
