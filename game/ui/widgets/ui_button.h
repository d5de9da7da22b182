#pragma once
#include <string>

#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace Vantor::UI {

// A button with three looks and a tag for a price or a value.
class UI_Button final : public Component {
 public:
  static void Describe(TypeBuilder<UI_Button>& type);
  enum class State { Active, Inactive, Blocked };

  State CurrentState() const { return CurrentState_; }
  void SetCurrentState(State state);
  Button& ButtonComponent() const;
  bool UseValueTag() const { return UseValueTag_; }
  void SetUseValueTag(bool on) { UseValueTag_ = on; }
  void SetValueTag(const std::string& text);

 private:
  State CurrentState_ = State::Active;
  Ref<Button> ButtonComponent_;  // null: the button beside this component
  bool UseValueTag_ = false;
  Ref<SceneObject> ValueTag_;
  Ref<Label> TxtValueTag_;
  Ref<SceneObject> ActiveState_, InactiveState_, BlockedState_;
};

}  // namespace Vantor::UI
