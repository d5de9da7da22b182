#pragma once
#include "game/track/parts/auto_movement_action_traits.h"
#include "game/track/themes/style.h"

namespace Ostrel::Nembra::RunnerMode {

// The style of a surface that moves the runner by itself. It also shows where to: an arrow, a sign.
class AutoMovementStyle final : public Style {
 public:
  using AutoMoveAction = AutoMovementActionTraits::AutoMoveAction;
  struct StyledAutoMovementElement {
    AutoMoveAction Action = AutoMoveAction::Kill;
    LookTemplate StyledObject;

    static void Describe(TypeBuilder<StyledAutoMovementElement>& type);
  };

  static void Describe(TypeBuilder<AutoMovementStyle>& type);
  Ref<SceneObject> GetAutoMoveStyleObjectFor(AutoMoveAction action) const;  // null when it shows nothing for it
  void AddStyleLooksAndDecoObjectsTo(LookTemplates& set) const override;

 private:
  std::vector<StyledAutoMovementElement> AutoMovementObjects_;
};

}  // namespace Ostrel::Nembra::RunnerMode
