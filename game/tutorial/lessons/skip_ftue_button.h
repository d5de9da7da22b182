#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::FTUE {

// Skips all lessons and ends the current run, if there is one. Visible to developers only.
class SkipFTUEButton final : public Component {
 public:
  static void Describe(TypeBuilder<SkipFTUEButton>&) {}
  void OnStart() override;

 private:
  void Skip();
};

}  // namespace Vantor::FTUE
