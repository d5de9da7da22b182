#pragma once
#include "framework/objects/singleton.h"
#include "game/names.h"

namespace Vantor::Characters {

// Two ways into the runners' pages: first that of the chosen runner, or first the one with all of them.
class CharacterSelectionFlow final : public Singleton<CharacterSelectionFlow> {
 public:
  void GoToMainView() const;

  bool UsingAlternativeFlow = true;  // the chosen runner's first
};

}  // namespace Vantor::Characters
