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

// Shows developers everything that can be seen and changed while the game runs. The game stands still meanwhile. What
// is typed above looks for rows and sections: on a page among its own, on the list of pages among all there are.
class DebugMenu final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<DebugMenu>& type);

  void GoToPage(const DebugPage* page);  // null: the list of all
  void GoToPage(std::string_view title);
  void ForceClose() { Close(); }
  void Say(const std::string& words);

  // For rows.
  void Touch(const std::function<void()>& set);  // a value; all others are shown anew
  Task<> Press(std::function<Task<>()> press);  // a button; the page is built anew

  void OnCreate() override;
  void OnDestroy() override;

 protected:
  void HandleShowStarted() override;

 private:
  void Build();
  void AddList(std::string_view wanted);  // the pages themselves
  void AddPage(const DebugPage& page, std::string_view wanted);
  void Add(const DebugRow& row);
  void Refresh();
  void OnBackPressed() override;

  Ref<Label> Title_, Words_;
  Ref<SceneObject> BackButton_, ResumeButton_;
  Ref<Entry> Search_;
  Ref<ScrollView> Window_;
  Ref<SceneObject> Patterns_;  // one child for each kind of row

  const DebugPage* currentPage_ = nullptr;
  std::vector<std::function<void()>> refreshes_;  // of the rows that are there
  std::optional<GameOnHold> onHold_;  // from the moment it is shown
};

}  // namespace Vantor::Tools
