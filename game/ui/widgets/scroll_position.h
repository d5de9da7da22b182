#pragma once
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_view.h"
#include "game/names.h"

namespace Vantor::UI {

// The vertical position at which the list shows this part of its content at the top, as far as it can scroll. `above`:
// canvas units that stay free above the part.
float PositionOf(const RectTransform& part, const ScrollView& list, float above = 0);

}  // namespace Vantor::UI
