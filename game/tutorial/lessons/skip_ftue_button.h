#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::FTUE {

// Takes a developer past all lessons, and out of the run in which he presses it. Nobody else sees it.
class SkipFTUEButton final : public Component {
 public:
  static void Describe(TypeBuilder<SkipFTUEButton>&) {}
  void OnStart() override;

 private:
  void Skip();
};

}  // namespace Vantor::FTUE
