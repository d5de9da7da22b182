#pragma once
#include <string>

#include "engine/data/event.h"
#include "engine/ui/selectable.h"

namespace engine {

class Label;
class RectTransform;

enum class EntryContent : std::uint8_t { Any, Integer, Name };  // Name: letters, digits, blanks and hyphens

// A text field of one or several lines. Keys go to it while it is selected.
class Entry final : public Selectable, public IPointerClickHandler, public ISelectHandler {
 public:
  static void Describe(TypeBuilder<Entry>& type);

  const std::string& Text() const { return text_; }  // UTF-8
  void SetText(std::string text);  // calls Changed if the text is another one
  void SetWithoutEvent(std::string text);
  EntryContent Content() const { return content_; }
  void SetContent(EntryContent content) { content_ = content; }
  int CharacterLimit() const { return characterLimit_; }
  void SetCharacterLimit(int limit) { characterLimit_ = limit; }

  void SetLabel(Ref<Label> label) { shown_ = label; }

  bool Selected() const;
  void Select();  // takes the keyboard
  void Leave();
  void MoveCaretToEnd() { caret_ = text_.size(); }

  Event<std::string> Changed;  // raised with every change
  Event<std::string> Submitted;  // raised by the enter key, unless the field has several lines
  Event<std::string> Chosen;  // raised when the field takes the keyboard

  void OnPointerClick(const PointerEvent& event) override;
  void OnSelect(const PointerEvent&) override;
  void OnDeselect(const PointerEvent&) override;
  void OnEnable() override { Show(); }
  void OnDisable() override;
  void OnLateUpdate() override;

 private:
  void Type(std::string_view text);
  void Erase(std::size_t begin, std::size_t end);
  void ShowCaret();
  void Show();

  std::string text_;
  EntryContent content_ = EntryContent::Any;
  bool multiLine_ = false;
  int characterLimit_ = 0;  // 0: none
  Ref<Label> shown_;  // shows the text
  Ref<Label> hint_;  // shown while there is no text
  Ref<RectTransform> caretMark_;  // the caret, a child of the shown text's rectangle
  std::size_t caret_ = 0;  // bytes of text before the caret
};

}  // namespace engine
