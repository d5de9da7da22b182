#pragma once
#include <deque>
#include <functional>
#include <vector>

#include "engine/routines/task.h"
#include "engine/ui/canvas.h"
#include "game/ui/framework/ui_view.h"
#include "game/ui/framework/ui_view_catalog.h"

namespace Vantor::UI {

// Shows all screens and popups of the game, by id. Screens and popups lie on one stack, the tutorial's views on
// another; the view on top has the focus. Views are loaded one after another, in the order of the requests, during a
// pause, too. A page hides the views below it; loading the screen below it again closes the page.
//   auto popup = co_await views.Load<SaveMePopup>(ViewId::SaveMePopup);
class UIManager final : public Component {
 public:
  using OnViewLoaded = std::function<void(UIView* view)>;

  static void Describe(TypeBuilder<UIManager>& type);

  // `onViewLoaded` gets the view before the player sees it, or null if the request was given up. The task ends when the
  // view has entered; it gives null if no view was shown. A view that is already on top is not made again.
  Task<Ref<UIView>> LoadView(ViewId id, OnViewLoaded onViewLoaded = {});
  template <class T>
  Task<Ref<T>> Load(ViewId id, std::function<void(T& view)> prepare = {});
  // For tabs: the new page replaces all open pages, so that the back key leads to the screen below them.
  Task<Ref<UIView>> SwitchToPage(ViewId id);
  // For golden buttons that lead on. GoHome closes all pages, GoOnBelow only this one. The frame of the keys then
  // begins anew, such as around "Run": only the back key gives it back to the button that has opened the page.
  void GoHome();
  void GoOnBelow(const UIView& page);

  // Makes the view now and keeps it, switched off, for its next load. Null when it has no template.
  UIView* PreloadView(ViewId id);
  // Only for views of the developer tools, which have no template in the game's catalogue.
  void SetTemplate(ViewId id, Ref<SceneObject> prefab) { ViewCatalog_->SetTemplate(id, prefab); }

  // Removes all views above that one, and with `includeInPop` that one, too. ViewId::None stands for all screens and
  // popups. If the view is still being loaded, its request is given up instead.
  void PopDownTo(ViewId id, bool includeInPop);
  void Close(const UIView& view);  // removes this view and everything on top of it
  void GiveUpPages();  // screens and pages that were asked for and are not shown yet do not come
  // Removes all views but the loading one and the tutorial's. The routine ends when they are gone.
  RoutineHandle RemoveAllLoadedViews();
  void UnstackOverlayViews();  // removes the popups on top of the screen

  UIView* GetView(ViewId id) const;  // the topmost view with this id; null if none is open
  template <class T>
  T* GetView() const;  // the topmost view of exactly this class, not of a derived one
  bool ViewHasFocus(ViewId id) const;
  bool ViewHasFocus(const UIView& view) const { return Top(view.Role()) == &view; }
  ViewId GetViewIdWithFocus() const;  // None if no screen or popup is open
  bool IsLoadingAnother(ViewId than) const;  // whether a view with another id is being loaded or waits for it
  auto WaitForViewLoad() const {  // co_await: until no view is being loaded or removed
    return Until([this] { return requests_.empty() && leaving_ == 0; });
  }

  const engine::Canvas& Canvas() const { return *GlobalUiCanvas_; }
  const engine::Canvas& FTUECanvas() const { return *FTUEUiCanvas_; }
  const UIViewCatalog& Catalog() const { return *ViewCatalog_; }

  Event<> OnOpenPopUp, OnClosePopUp, OnOpenMenu;

  void OnStart() override;
  void OnUpdate() override;

 private:
  using Stack = std::vector<Ref<UIView>>;  // the top is last
  struct Request {
    ViewId Id;
    OnViewLoaded Loaded;
    TaskSource<Ref<UIView>> Answer;
    bool ReplacesPages = false;
    bool Settled = false;  // the request's view is shown, or the request was given up
    void CallLoaded(UIView* view);
    void End(UIView* view);
  };

  Stack& StackOf(UIViewRole role) const;
  UIView* Top(UIViewRole role) const;
  UIView* FindView(const std::function<bool(const UIView&)>& isWanted) const;  // the topmost of them
  Stack::iterator FindPreloaded(ViewId id);
  UIView* Make(const UIViewEntry& entry);
  Task<Ref<UIView>> Load(Request request);
  void GoBackTo(ViewId screen);
  void HideBelow(UIView& page, bool replacesPages);
  void ShowTop();
  std::size_t BelowPopups(std::size_t place) const;  // where the popups directly below that place begin
  UIView* PageBelow(std::size_t place) const;  // the topmost page below that place; null if a screen lies between

  Routine LoadRequested();
  Routine Present();
  void GiveUp(const std::function<bool(const Request&)>& isUnwanted);
  void GiveUp(Request& request);
  std::size_t PlaceOf(const UIView& view) const;  // on its stack; beyond the top if it has left
  void Close(Stack& stack, std::size_t from);  // removes the views from that place up
  // Takes the views from that place up off the stack, the topmost first.
  static Stack TakeFrom(Stack& stack, std::size_t from);
  Routine Leave(Stack views, bool isSeen = true);  // unseen views are removed without a closing animation

  Ref<engine::Canvas> GlobalUiCanvas_;  // carries screens and popups
  Ref<engine::Canvas> FTUEUiCanvas_;  // carries the tutorial's views; lies above the other
  Ref<UIViewCatalog> ViewCatalog_;

  mutable Stack main_, special_;  // see StackOf
  Stack preloaded_;
  std::deque<Request> requests_;  // the first is being loaded
  Ref<UIView> arriving_;  // the view of the first request until it is on its stack
  RoutineHandle loading_;
  float taken_ = 0;  // share of the window's width that a docked page takes
  Vec2 window_{0};  // pixels, in the last frame
  int leaving_ = 0;  // how many calls of Leave are running
};

template <class T>
Task<Ref<T>> UIManager::Load(ViewId id, std::function<void(T& view)> prepare) {
  const Ref<UIView> view = co_await LoadView(id, [prepare = std::move(prepare)](UIView* loaded) {
    if (auto* asked = dynamic_cast<T*>(loaded); asked && prepare) prepare(*asked);
  });
  co_return Ref<T>(dynamic_cast<T*>(view.Get()));
}

template <class T>
T* UIManager::GetView() const {
  return static_cast<T*>(FindView([](const UIView& view) { return &view.Type() == &TypeOf<T>(); }));
}

// Registers the UIManager as a service and shows the first view.
class InitUIManager final : public Component {
 public:
  static void Describe(TypeBuilder<InitUIManager>& type);
  void OnStart() override;

 private:
  Routine ShowInitialView();

  Ref<UI::UIManager> UIManager_;
  bool shown_ = false;
};

}  // namespace Vantor::UI
