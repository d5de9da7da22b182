#pragma once
#include "game/characters/screens/character_slot_widget.h"
#include "game/ui/framework/ui_view.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::Characters {

// Lists all runners, the player's own first. A touch selects an owned runner or previews another one, and opens the
// runner's screen.
class UI_ViewCharacterSelection final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UI_ViewCharacterSelection>& type);

 private:
  void HandleShowStarted() override;
  void ShowRunners();
  CharacterSlotWidget& AddSlot(bool isOwn) const;
  void Announce(const CharacterPreviewData::CharacterPreview& preview);
  void Choose(const CharacterInstance& runner);

  Ref<SceneObject> CharactersContainer_;
  Ref<SceneObject> SlotTemplate_, LockedSlotTemplate_;
  Ref<UI::UI_Tooltip> Tooltip_;
  Ref<SceneObject> NavigationBar_;
  Ref<CharactersAssets> CharactersAssets_;
  Ref<CharacterPreviewData> CharacterPreviewData_;  // may be null: no runners are announced
};

}  // namespace Vantor::Characters
