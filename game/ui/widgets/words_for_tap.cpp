/*
 * Builds texts that name the key or touch for the device used last. WordsForTap checks for a
 * pointer first, then for a gamepad, and takes the keyboard's words for anything else.
 */
#include "game/ui/widgets/words_for_tap.h"

#include "engine/input/input.h"
#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "game/names.h"
#include "game/ui/widgets/localized_text_helper.h"

namespace Vantor::UI {

std::string WordsForTap() {
  const bool isGamepad = input->LastDevice() == InputDevice::Gamepad;
  return texts->Find(input->LastDeviceIsPointer() ? "Tutorial_Tap"
                     : isGamepad                  ? "Tutorial_PressX"
                                                  : "Tutorial_PressShift");
}

std::string DescriptionOfPower(std::string_view key) {
  return Format(LocalizedTextHelper::LocalizeDefault(key), WordsForTap());
}

std::string DescriptionOfCard(std::string_view key) {
  // The power's text is completed first and then inserted whole into the card's text.
  return Format(texts->Find("Runner_PerkCard"), DescriptionOfPower(key));
}

}  // namespace Vantor::UI
