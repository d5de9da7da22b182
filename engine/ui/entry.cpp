/*
 * Keeps a UTF-8 text and a caret, counted in bytes, and edits both from typed text, key strokes
 * and touches. An edit builds a changed copy, sets the caret and hands the copy to SetText, which
 * stores it through SetWithoutEvent, refreshes the label and then raises Changed. The interface
 * holds the selection, and OnLateUpdate reads the keyboard only while this object is selected.
 * Caret steps go by whole letters, so that no edit splits one.
 */
#include "engine/ui/entry.h"

#include <SDL_keyboard.h>

#include <algorithm>
#include <cmath>

#include "engine/input/keyboard.h"
#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/text/unicode.h"
#include "engine/ui/interface.h"
#include "engine/ui/label.h"
#include "engine/ui/rect_transform.h"

namespace engine {

static constexpr std::pair<std::string_view, EntryContent> ContentNames[] = {
    {"Any", EntryContent::Any}, {"Integer", EntryContent::Integer}, {"Name", EntryContent::Name}};
static EnumNames<EntryContent> NamesOf(EntryContent) { return ContentNames; }

void Entry::Describe(TypeBuilder<Entry>& type) {
  type.Base<Selectable>()
      .Field("Text", &Entry::text_)
      .Field("Content", &Entry::content_)
      .Field("MultiLine", &Entry::multiLine_)
      .Field("CharacterLimit", &Entry::characterLimit_)
      .Field("Shown", &Entry::shown_)
      .Field("Hint", &Entry::hint_)
      .Field("Caret", &Entry::caretMark_)
      .Field("Changed", &Entry::Changed)
      .Field("Submitted", &Entry::Submitted);
}

// ---- letters ----

static bool IsPartOfLetter(char byte) { return (static_cast<unsigned char>(byte) & 0xC0) == 0x80; }

// Steps back over continuation bytes to the start of a letter. In "aé", which has three bytes, 3
// leads past byte 2 to 1. At 0 it stays, so Backspace there erases an empty range.
static std::size_t Before(const std::string& text, std::size_t at) {
  if (at == 0) return 0;
  while (--at > 0 && IsPartOfLetter(text[at])) {
  }
  return at;
}
static std::size_t After(const std::string& text, std::size_t at) {
  if (at >= text.size()) return text.size();
  while (++at < text.size() && IsPartOfLetter(text[at])) {
  }
  return at;
}

// `first` means that the letter would go to the very start, the one place where an Integer may
// take a minus.
static bool Allowed(EntryContent content, char32_t letter, bool first) {
  const bool digit = letter >= '0' && letter <= '9';
  switch (content) {
    case EntryContent::Any: return true;
    case EntryContent::Integer: return digit || (first && letter == '-');
    case EntryContent::Name:
      // The subtraction is unsigned, so one comparison checks both ends: 'A' | 32 is 'a' and gives
      // 0, '[' gives 26 and is refused, and characters below the letters wrap to huge numbers.
      return digit || letter >= 0xC0 || (letter | 32) - 'a' < 26u || letter == ' ' || letter == '-';
  }
  return false;
}

// ---- the text ----

void Entry::SetText(std::string text) {
  // An equal text ends here, so a listener of Changed that writes the same text back starts no
  // further round.
  if (text == text_) return;
  SetWithoutEvent(std::move(text));
  Changed(text_);
}

// The caret keeps its byte offset where the new text allows it; otherwise it moves back to the end
// or to the start of a letter. Caret 1 in the new text "é" becomes 0.
void Entry::SetWithoutEvent(std::string text) {
  text_ = std::move(text);
  caret_ = std::min(caret_, text_.size());
  while (caret_ > 0 && caret_ < text_.size() && IsPartOfLetter(text_[caret_])) --caret_;
  Show();
}

void Entry::Type(std::string_view typed) {
  std::string text = text_;
  auto length = std::count_if(text.begin(), text.end(), [](char c) { return !IsPartOfLetter(c); });
  std::size_t caret = caret_;
  while (!typed.empty()) {
    const char32_t letter = TakeCharacter(typed);
    // A refused character is skipped and the rest still goes in. The test uses the local caret, so
    // "-5" typed at the start of an Integer passes: the minus at 0, the digit at 1.
    if ((letter < ' ' && !(multiLine_ && letter == '\n')) || !Allowed(content_, letter, caret == 0)) continue;
    // Counts letters, not bytes. With a limit of 5 and 4 letters present, one more goes in and the
    // next ends the loop.
    if (characterLimit_ > 0 && length++ >= characterLimit_) break;
    std::string one;
    AppendUtf8(one, letter);
    text.insert(caret, one);
    caret += one.size();
  }
  if (text == text_) return;
  // Set before SetText, which draws the caret and calls listeners that may move it again.
  caret_ = caret;
  SetText(std::move(text));
}

// The caret ends at `begin`, which suits both Backspace and Delete. An empty range, as at either
// end of the text, raises no event.
void Entry::Erase(std::size_t begin, std::size_t end) {
  if (begin == end) return;
  std::string text = text_;
  text.erase(begin, end - begin);
  caret_ = begin;
  SetText(std::move(text));
}

// ---- the keyboard ----

bool Entry::Selected() const { return ui->Selection() == &Owner(); }
void Entry::Select() { ui->Select(&Owner()); }
void Entry::Leave() {
  // Another object's selection is left alone.
  if (Selected()) ui->Select(nullptr);
}

void Entry::OnPointerClick(const PointerEvent& event) {
  if (!IsInteractable()) return;
  if (!Selected()) {
    MoveCaretToEnd();
    return Select();
  }
  if (!shown_) return;  // from here on: a touch on the selected entry places the caret
  const float x = shown_->Rectangle().LocalPoint(event.Position).x - shown_->LineStart(0).x;
  // The end is the default, for a touch beyond the middle of the last glyph.
  caret_ = text_.size();
  for (const TextLayout::Glyph& glyph : shown_->Layout().Glyphs) {
    // The nearer side of a glyph wins: with its pen at 10 and an advance of 8, a touch at 13 puts
    // the caret before it, one at 15 goes on to the next glyph.
    if (glyph.Pen.x + glyph.Advance / 2 < x) continue;
    caret_ = glyph.Cluster;
    break;
  }
  ShowCaret();
}

void Entry::OnSelect(const PointerEvent&) {
  if (SDL_HasScreenKeyboardSupport()) SDL_StartTextInput();  // phones show their own keyboard
  Show();
  Chosen(text_);
}
void Entry::OnDeselect(const PointerEvent&) {
  if (SDL_HasScreenKeyboardSupport()) SDL_StopTextInput();
  Show();
}

void Entry::OnDisable() {
  Selectable::OnDisable();
  Leave();
}

void Entry::OnLateUpdate() {
  if (!Selected() || !keyboard) return;
  if (!keyboard->TypedText().empty()) Type(keyboard->TypedText());
  for (const KeyStroke& stroke : keyboard->Strokes()) {
    switch (stroke.Key) {
      case Key::Backspace: Erase(Before(text_, caret_), caret_); break;
      case Key::Delete: Erase(caret_, After(text_, caret_)); break;
      case Key::LeftArrow: caret_ = Before(text_, caret_); break;
      case Key::RightArrow: caret_ = After(text_, caret_); break;
      case Key::Home: caret_ = 0; break;
      case Key::End: caret_ = text_.size(); break;
      case Key::Enter:
      case Key::NumpadEnter:
        if (multiLine_) {
          Type("\n");
        } else {
          Leave();  // first: a listener of Submitted may select the entry again, for the next line
          Submitted(text_);
        }
        break;
      default: break;
    }
    // A stroke can end the selection, for example Enter; the remaining strokes are then no longer
    // meant for this entry.
    if (!Selected()) return;
  }
  ShowCaret();
}

void Entry::ShowCaret() {
  if (!caretMark_ || !shown_) return;
  // Blinks by real time: visible for the first 0.6 of each second.
  caretMark_->Owner().SetActive(Selected() && std::fmod(Time::Real(), 1.0) < 0.6);
  const TextLayout& layout = shown_->Layout();
  std::size_t line = 0;
  float x = 0;
  for (std::size_t i = 0; i < layout.Lines.size(); ++i) {
    // Ends with the last glyph that starts before the caret and takes its right edge.
    for (std::size_t g = layout.Lines[i].First; g < layout.Lines[i].End && layout.Glyphs[g].Cluster < caret_; ++g) {
      line = i;
      x = layout.Glyphs[g].Pen.x + layout.Glyphs[g].Advance;
    }
  }
  if (caret_ > 0 && text_[caret_ - 1] == '\n') {
    line =
        static_cast<std::size_t>(std::count(text_.begin(), text_.begin() + static_cast<std::ptrdiff_t>(caret_), '\n'));
    x = 0;
  }
  caretMark_->SetAnchors(Anchors::Centre);
  // The mark is anchored to the centre of the rectangle, so its position has to be relative to
  // that point.
  const Vec2 centre = shown_->Rectangle().Rect().Centre();
  caretMark_->SetAnchoredPosition(shown_->LineStart(line) + Vec2(x, caretMark_->Height() * 0.3f) - centre);
}

void Entry::Show() {
  if (shown_) {
    shown_->SetMarkup(false);
    shown_->SetText(text_);
  }
  if (hint_) hint_->Owner().SetActive(text_.empty());
  ShowCaret();
}

}  // namespace engine
