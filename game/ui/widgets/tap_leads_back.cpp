/*
 * Passes a button's click on to whatever menuFocus holds at that moment, as a back press.
 */
#include "game/ui/widgets/tap_leads_back.h"

#include "engine/ui/button.h"
#include "framework/menus/menu.h"
#include "framework/objects/part_of.h"

namespace Vantor::UI {

void TapLeadsBack::OnCreate() {
  PartOf<engine::Button>(Owner()).Clicked.Add(this, [] { menuFocus->RaiseBackPressed(); });
}

}  // namespace Vantor::UI
