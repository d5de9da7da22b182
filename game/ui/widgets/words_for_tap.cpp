#include "game/ui/widgets/words_for_tap.h"

#include "engine/input/input.h"
#include "engine/ui/text/texts.h"
#include "game/names.h"

namespace Vantor::UI {

std::string WordsForTap() {
  const bool isGamepad = input->LastDevice() == InputDevice::Gamepad;
  return texts->Find(input->LastDeviceIsPointer() ? "Tutorial_Tap"
                     : isGamepad                  ? "Tutorial_PressX"
                                                  : "Tutorial_PressShift");
}

}  // namespace Vantor::UI
