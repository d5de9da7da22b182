#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::UI {

// Lets a click on the button beside it do what the back key does on this screen.
class TapLeadsBack final : public Component {
 public:
  static void Describe(TypeBuilder<TapLeadsBack>&) {}
  void OnCreate() override;
};

}  // namespace Vantor::UI
