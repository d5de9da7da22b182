/*
 * Finds the key for a name. Letters, digits and f1 to f9 are computed from the order of the enum,
 * and the other names are searched in a table. Case matters, and an unknown name gives an empty
 * result, which the caller has to check.
 */
#include "engine/input/keys.h"

namespace engine {
namespace {

struct NamedKey {
  std::string_view Name;
  engine::Key Key;
};

constexpr NamedKey Names[] = {
    {"enter", Key::Enter},
    {"escape", Key::Escape},
    {"backspace", Key::Backspace},
    {"tab", Key::Tab},
    {"space", Key::Space},
    {"minus", Key::Minus},
    {"equals", Key::Equals},
    {"leftBracket", Key::LeftBracket},
    {"rightBracket", Key::RightBracket},
    {"backslash", Key::Backslash},
    {"semicolon", Key::Semicolon},
    {"quote", Key::Quote},
    {"backquote", Key::Backquote},
    {"comma", Key::Comma},
    {"period", Key::Period},
    {"slash", Key::Slash},
    {"capsLock", Key::CapsLock},
    {"f10", Key::F10},
    {"f11", Key::F11},
    {"f12", Key::F12},
    {"insert", Key::Insert},
    {"home", Key::Home},
    {"pageUp", Key::PageUp},
    {"delete", Key::Delete},
    {"end", Key::End},
    {"pageDown", Key::PageDown},
    {"rightArrow", Key::RightArrow},
    {"leftArrow", Key::LeftArrow},
    {"downArrow", Key::DownArrow},
    {"upArrow", Key::UpArrow},
    {"numpadEnter", Key::NumpadEnter},
    {"leftCtrl", Key::LeftCtrl},
    {"leftShift", Key::LeftShift},
    {"leftAlt", Key::LeftAlt},
    {"leftMeta", Key::LeftMeta},
    {"rightCtrl", Key::RightCtrl},
    {"rightShift", Key::RightShift},
    {"rightAlt", Key::RightAlt},
    {"rightMeta", Key::RightMeta},
};

// Right only inside a run of consecutive values, since the enum has gaps: "d" is 3 after A, so 4 +
// 3 = 7.
Key After(Key first, int count) { return static_cast<Key>(static_cast<int>(first) + count); }

}  // namespace

std::optional<Key> KeyNamed(std::string_view name) {
  if (name.size() == 1 && name[0] >= 'a' && name[0] <= 'z') return After(Key::A, name[0] - 'a');
  // Zero stands apart because Digit0 comes after Digit9 in the enum, not before Digit1.
  if (name == "0") return Key::Digit0;
  if (name.size() == 1 && name[0] >= '1' && name[0] <= '9') return After(Key::Digit1, name[0] - '1');
  if (name.size() == 2 && name[0] == 'f' && name[1] >= '1' && name[1] <= '9') return After(Key::F1, name[1] - '1');
  for (const NamedKey& named : Names) {
    if (named.Name == name) return named.Key;
  }
  return {};
}

}  // namespace engine
