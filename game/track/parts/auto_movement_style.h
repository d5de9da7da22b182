#pragma once
#include "game/track/parts/auto_movement_action_traits.h"
#include "game/track/themes/style.h"

namespace Ostrel::Nembra::RunnerMode {

// The style of a surface that moves the runner. It can also show an object for the direction, such as an arrow.
class AutoMovementStyle final : public Style {
 public:
  using AutoMoveAction = AutoMovementActionTraits::AutoMoveAction;
  struct StyledAutoMovementElement {
    AutoMoveAction Action = AutoMoveAction::Kill;
    LookTemplate StyledObject;

    static void Describe(TypeBuilder<StyledAutoMovementElement>& type);
    friend bool operator==(const StyledAutoMovementElement&, const StyledAutoMovementElement&) = default;
  };

  static void Describe(TypeBuilder<AutoMovementStyle>& type);
  // Null if the style has no object for the action.
  Ref<SceneObject> GetAutoMoveStyleObjectFor(AutoMoveAction action) const;
  void AddStyleLooksAndDecoObjectsTo(LookTemplates& set) const override;

 private:
  std::vector<StyledAutoMovementElement> AutoMovementObjects_;
};

}  // namespace Ostrel::Nembra::RunnerMode
