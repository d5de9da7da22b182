#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::Expo {

// Marks a button for a new account. Nothing happens on a click.
class NewAccountButton final : public Component {
 public:
  void OnClick() {}
};

}  // namespace Vantor::Expo
