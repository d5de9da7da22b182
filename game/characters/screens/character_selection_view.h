#pragma once
#include "game/characters/screens/character_slot_widget.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::Characters {

// All runners: the player's own first. A touch chooses one, or looks at one whom he does not have, and leads back to
// the runner's page.
class UI_ViewCharacterSelection final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UI_ViewCharacterSelection>& type);

 private:
  void HandleShowStarted() override;
  void ShowRunners();
  CharacterSlotWidget& AddSlot(bool isOwn) const;
  void Choose(const CharacterInstance& runner);

  Ref<SceneObject> CharactersContainer_;
  Ref<SceneObject> SlotTemplate_, LockedSlotTemplate_;
  Ref<CharactersAssets> CharactersAssets_;
  Ref<CharacterPreviewData> CharacterPreviewData_;  // may be null: nobody is announced
};

}  // namespace Vantor::Characters
