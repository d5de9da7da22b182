#include "game/hub/hub_stage.h"

#include "engine/objects/scene_object.h"
#include "engine/rendering/renderer.h"

namespace Vantor::Hub {

void HubStage::Describe(TypeBuilder<HubStage>& type) {
  type.Field("Theme", &HubStage::Theme_).Field("Runner", &HubStage::Runner_).Field("Pause", &HubStage::Pause_);
}

void HubStage::OnCreate() { renderer->SetTheme(Theme_); }

Routine HubStage::PassTheTime() {
  static constexpr const char* moves[] = {"IdleA", "IdleB", "IdleD"};  // each goes back to standing by itself
  Runner_->Play("IdleBase");
  for (int i = 0;; ++i) {
    co_await Seconds(i == 0 ? 1 : Pause_);
    Runner_->Play(moves[i % std::size(moves)]);
  }
}

void HubStage::OnLateUpdate() { renderer->DrawBlob({.Ground = Runner_->Owner().Position()}); }

}  // namespace Vantor::Hub
