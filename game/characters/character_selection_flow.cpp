/*
 * Opens the start page of the runners' screens; UsingAlternativeFlow is read on each call, so a
 * change of it takes effect the next time.
 */
#include "game/characters/character_selection_flow.h"

#include "framework/objects/service_locator.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor::Characters {

void CharacterSelectionFlow::GoToMainView() const {
  using UI::ViewId;
  Services().Resolve<UI::UIManager>().SwitchToPage(UsingAlternativeFlow ? ViewId::CharacterHub
                                                                        : ViewId::CharacterSelection);
}

}  // namespace Vantor::Characters
