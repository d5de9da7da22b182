#pragma once
#include <functional>
#include <string>

#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::UI {

// Calls `action` with an id when its button is clicked.
class InvisibleButtonScript final : public Component {
 public:
  static void Describe(TypeBuilder<InvisibleButtonScript>& type);
  std::string id;
  std::function<void(std::string)> action;
  void UI_ButtonAction() {
    if (action) action(id);
  }
};

}  // namespace Vantor::UI
