#pragma once
#include "framework/objects/singleton.h"
#include "game/names.h"

namespace Vantor::Characters {

// Decides whether the runners' screens start with the list of all runners or with the current runner.
class CharacterSelectionFlow final : public Singleton<CharacterSelectionFlow> {
 public:
  void GoToMainView() const;

  bool UsingAlternativeFlow = false;  // true: start with the current runner
};

}  // namespace Vantor::Characters
