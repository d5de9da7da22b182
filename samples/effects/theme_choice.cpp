/*
 * Switches the renderer's theme together with the objects that belong to it. The first choice and
 * the digit keys both go through Choose, which takes an index into Themes_.
 */
#include "samples/effects/theme_choice.h"

#include "engine/errors/errors.h"
#include "engine/input/keyboard.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/renderer.h"

namespace samples {

void ThemeChoice::Entry::Describe(engine::TypeBuilder<Entry>& type) {
  type.Field("Theme", &Entry::Theme).Field("Only", &Entry::Only);
}
void ThemeChoice::Describe(engine::TypeBuilder<ThemeChoice>& type) {
  type.Field("Themes", &ThemeChoice::Themes_).Field("First", &ThemeChoice::First_);
}

void ThemeChoice::OnCreate() { Choose(First_); }

void ThemeChoice::OnUpdate() {
  for (int i = 0; i < static_cast<int>(Themes_.size()); ++i) {
    // Counts on from the key for 1, so the 3 key chooses index 2.
    const auto key = static_cast<engine::Key>(static_cast<int>(engine::Key::Digit1) + i);
    if (engine::keyboard->WasPressed(key)) Choose(i);
  }
}

void ThemeChoice::Choose(int index) {
  // Checked before anything changes; an empty list fails here as well, already in OnCreate.
  if (index < 0 || index >= static_cast<int>(Themes_.size())) {
    throw engine::NotFound(Owner().Origin() + ": ThemeChoice has no theme " + std::to_string(index));
  }
  engine::renderer->SetTheme(Themes_[index].Theme);
  for (int i = 0; i < static_cast<int>(Themes_.size()); ++i) {
    // Later entries have the last word on an object that is listed twice.
    for (const auto& object : Themes_[i].Only) object->SetActive(i == index);
  }
}

}  // namespace samples
