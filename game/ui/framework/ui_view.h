#pragma once
#include "framework/menus/menu.h"
#include "game/ui/framework/ui_view_role.h"

namespace Vantor::UI {

class UIManager;
enum class ViewId : std::uint8_t;  // defined in view_id.h; declared here so that a new id does not recompile every view
struct UIViewEntry;

// A screen or popup that the UIManager shows and removes. It fades in and out; an Entrance on one of its objects plays,
// too. Its animations ignore pauses.
//   class SaveMePopup final : public UIView { … };   and a row in assets/ui/view_catalog.json
class UIView : public Menu {
 public:
  UIView();
  static void Describe(TypeBuilder<UIView>& type);

  ViewId Id() const { return id_; }  // id of the catalogue's row that the view was made from
  UIViewRole Role() const { return role_; }
  bool HasFocus() const;  // true on top of its stack; a view placed in a scene has the focus while it is shown
  double ViewShownAt() const { return viewShownAt_; }  // game time in seconds; 0 before the view is shown

  // Disables all buttons until EndWaiting was called as often; used by ViewWaits.
  void BeginWaiting(bool showsWheel = true);
  void EndWaiting();

  void OnCreate() override;  // overrides must call the base
  void OnUpdate() override;

 protected:
  UIManager& Manager() const { return *manager_; }
  void Close();  // closes this view and everything on top of it
  Tween PlayShowTween() override;
  Tween PlayHideTween() override;
  void HandleShowStarted() override { SetCanBePressed(); }
  void HandleShowCompleted() override { SetCanBePressed(); }
  void OnNoWayBack() override;
  // The tutorial lies above all other views: it hears keys before them or not at all.
  bool GetsKeysFirst() const override { return role_ == UIViewRole::Special; }

 private:
  friend class UIManager;
  void Enter();
  void Exit();
  void Cover();  // hides the view while a page lies above it
  void Uncover();
  void TakeSheetOf(UIView& former);
  void SetCanBePressed() const;
  void UpdateKeys();
  Routine ShowWheel();
  using Menu::SetHasFocus;

  ViewId id_{};  // None until the UIManager has made the view
  UIViewRole role_ = UIViewRole::Secondary;
  Ref<UIManager> manager_;
  double viewShownAt_ = 0;
  bool covered_ = false, leaves_ = false;
  bool sheetStays_ = false;  // skips the sheet's animation the next time the view is shown or hidden
  int waits_ = 0;
  RoutineHandle wheelComes_;
  Ref<SceneObject> wheel_;
};

}  // namespace Vantor::UI
