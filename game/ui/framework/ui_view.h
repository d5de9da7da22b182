#pragma once
#include "framework/menus/menu.h"
#include "game/ui/framework/ui_view_role.h"

namespace Vantor::UI {

class UIManager;
enum class ViewId : std::uint8_t;  // view_id.h lists them; a new one recompiles only what includes that
struct UIViewEntry;

// A screen or popup that the UIManager shows and removes. It fades; an Entrance below it plays as well. Time goes on
// for it while the game is paused.
//   class SaveMePopup final : public UIView { … };   and a row in assets/ui/view_catalog.json
class UIView : public Menu {
 public:
  UIView();
  static void Describe(TypeBuilder<UIView>& type);

  ViewId Id() const { return id_; }  // of the row that it was made for
  UIViewRole Role() const { return role_; }
  bool HasFocus() const;  // on top of its stack; one that stands in a scene itself: while it is shown
  double ViewShownAt() const { return viewShownAt_; }  // game time; 0 until then

  void BeginWaiting();  // nothing on it can be pressed until EndWaiting was called as often. See ViewWaits
  void EndWaiting();

  void OnCreate() override;  // overrides call the base
  void OnUpdate() override;

 protected:
  UIManager& Manager() const { return *manager_; }
  void Close();  // this view, and what lies on top of it
  Tween PlayShowTween() override;
  Tween PlayHideTween() override;
  bool HearsKeysFirst() const override { return role_ == UIViewRole::Special; }  // the tutorial lies on top

 private:
  friend class UIManager;
  void Enter();
  void Exit();
  void Cover();  // a page lies over it
  void Uncover();
  void TakeSheetOf(UIView& former);
  void SetCanBePressed() const;
  Routine ShowWheel();
  using Menu::SetHasFocus;

  ViewId id_{};  // None until it is made
  UIViewRole role_ = UIViewRole::Secondary;
  Ref<UIManager> manager_;
  double viewShownAt_ = 0;
  bool covered_ = false, leaves_ = false;
  bool sheetStays_ = false;  // the next time it is shown or hidden
  int waits_ = 0;
  RoutineHandle wheelComes_;
  Ref<SceneObject> wheel_;
};

}  // namespace Vantor::UI
