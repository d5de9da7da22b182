#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/entry.h"
#include "engine/ui/label.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_view.h"
#include "game/ui/framework/ui_view.h"
#include "tools/console/game_on_hold.h"
#include "tools/pages/debug_page.h"

namespace Vantor::Tools {

// Shows everything that developers can see and change while the game runs. Game time stands still meanwhile. The search
// looks for rows and sections on the open page, or on all pages from the list of pages.
class DebugMenu final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<DebugMenu>& type);

  void GoToPage(const DebugPage* page);  // null: the list of all pages
  void GoToPage(std::string_view title);
  void ForceClose() { Close(); }
  void Say(const std::string& words, float seconds = 0);

  // Called by rows.
  void Touch(const std::function<void()>& set);  // changes a value, and refreshes all rows
  Task<> Press(std::function<Task<>()> press);  // runs a button's work, and builds the page anew

  void OnCreate() override;
  void OnDestroy() override;

 protected:
  void HandleShowStarted() override;

 private:
  void Build();
  void AddList(std::string_view wanted);  // titles of the pages that match
  void AddPage(const DebugPage& page, std::string_view wanted);
  void Add(const DebugRow& row);
  void AddWords();
  void Refresh();
  Routine FadeWords(float seconds);
  void OnBackPressed() override;

  Ref<Label> Title_, Words_;
  Ref<SceneObject> BackButton_, ResumeButton_;
  Ref<Entry> Search_;
  Ref<ScrollView> Window_;
  Ref<SceneObject> Patterns_;  // one child for each kind of row

  const DebugPage* currentPage_ = nullptr;
  std::string collected_;  // what a page that collects its words has said
  int messages_ = 0;  // how many were shown; a new one ends the fading of the last
  std::vector<std::function<void()>> refreshes_;  // updates the values of the rows shown
  std::optional<GameOnHold> onHold_;  // stops the game while the menu is open
};

}  // namespace Vantor::Tools
