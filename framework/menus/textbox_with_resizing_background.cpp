/*
 * Changes a label's text and refreshes its canvas at once, so that the background's layout does
 * not wait for a later frame.
 */
#include "framework/menus/textbox_with_resizing_background.h"

#include "engine/ui/canvas.h"

namespace Ostrel::Nembra::GameCore {

void TextboxWithResizingBackground::Describe(TypeBuilder<TextboxWithResizingBackground>& type) {
  type.Field("Text", &TextboxWithResizingBackground::Text_)
      .Field("Background", &TextboxWithResizingBackground::Background_)
      .Operation("SetText", &TextboxWithResizingBackground::SetText);
}

void TextboxWithResizingBackground::SetText(std::string text) {
  Text_->SetText(std::move(text));
  // A label may be outside a canvas; then there is nothing to refresh.
  if (Canvas* canvas = Text_->Canvas()) canvas->Refresh();
}

}  // namespace Ostrel::Nembra::GameCore
