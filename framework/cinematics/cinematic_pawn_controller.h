#pragma once
#include "framework/actors/pawn.h"
#include "framework/cinematics/cinematic.h"

namespace Ostrel::Nembra::GameCore {

// Keeps a pawn from acting until the cinematic is over.
class CinematicPawnController final : public IController<BasePawnActions> {
 public:
  explicit CinematicPawnController(Cinematic& controllingCinematic) : cinematic_(&controllingCinematic) {
    ended_ = controllingCinematic.CinematicEnd.Add([this](const CinematicContext&) { finished_ = true; });
  }
  ~CinematicPawnController() override {
    if (cinematic_) cinematic_->CinematicEnd.Remove(ended_);
  }
  CinematicPawnController(const CinematicPawnController&) = delete;

  // The pawn is also free once the cinematic is destroyed.
  bool Finished() const override { return finished_ || !cinematic_; }
  BasePawnActions& Think(float /*deltaTime*/) override { return defaultActions_; }

 private:
  Ref<Cinematic> cinematic_;
  ContextAction::Token ended_ = 0;
  BasePawnActions defaultActions_;  // empty
  bool finished_ = false;
};

}  // namespace Ostrel::Nembra::GameCore
