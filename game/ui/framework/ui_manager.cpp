#include "game/ui/framework/ui_manager.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/objects/take_out.h"
#include "engine/objects/world.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/renderer.h"
#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/interface.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/ui/framework/screen_fitting.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/widgets/choosing_frame.h"

namespace Vantor::UI {

void UIManager::Describe(TypeBuilder<UIManager>& type) {
  type.Field("GlobalUiCanvas", &UIManager::GlobalUiCanvas_)
      .Field("FTUEUiCanvas", &UIManager::FTUEUiCanvas_)
      .Field("ViewCatalog", &UIManager::ViewCatalog_)
      .Field("OnOpenPopUp", &UIManager::OnOpenPopUp)
      .Field("OnClosePopUp", &UIManager::OnClosePopUp)
      .Field("OnOpenMenu", &UIManager::OnOpenMenu);
}

void UIManager::OnStart() {
  if (!GlobalUiCanvas_)
    return LogError("Error: Global UI Canvas reference is NULL, UI subsystems will fail to run properly.");
  if (scenes->FindAll<UIManager>().size() > 1) {
    LogError(
        "There are more than one UIManager active instances. Please ensure there is always one and only one. "
        "(Highlander rules apply).");
  }
  // A view that a scene brought along lies on the stack, too, so that the next screen removes it.
  for (const engine::Canvas* canvas : scenes->FindAll<engine::Canvas>()) {
    auto* const view = canvas->Owner().Find<UIView>();
    if (!view) continue;
    LogWarning(Format(
        "Warning: Unincorporated Component {0} exists outside Global UI AS {1} canvas. Adding to stack to be removed "
        "once we get new components in.",
        view->Name(), canvas->Name()));
    view->manager_ = this;
    StackOf(view->Role()).push_back(view);
  }
}

// Views that a scene brought along vanish with it.
UIManager::Stack& UIManager::StackOf(UIViewRole role) const {
  Stack& stack = role == UIViewRole::Special ? special_ : main_;
  std::erase(stack, nullptr);
  return stack;
}

// An exception of one view or listener is logged and stops no other view.
template <class F>
static void Guarded(const Component& component, F call) {
  try {
    call();
  } catch (...) {
    LogException(std::current_exception(), component.Name(), &component);
  }
}

// ---- loading ----

Task<Ref<UIView>> UIManager::LoadView(ViewId id, OnViewLoaded onViewLoaded) {
  Log(Format("[UIManager] LoadView viewId={0} onViewLoaded {1} null", id, onViewLoaded ? "!=" : "=="));
  return Load({.Id = id, .Loaded = std::move(onViewLoaded)});
}

Task<Ref<UIView>> UIManager::SwitchToPage(ViewId id) { return Load({.Id = id, .ReplacesPages = true}); }

static void BeginAnew(UIView* view) {
  if (view) PartOf<ChoosingFrame>(view->Owner()).BeginAnew();
}

void UIManager::GoHome() { LoadView(ViewId::MainHub, BeginAnew); }

void UIManager::GoOnBelow(const UIView& page) {
  Close(page);
  BeginAnew(Top(page.Role()));
}

Task<Ref<UIView>> UIManager::Load(Request request) {
  const ViewId id = request.Id;
  const Task<Ref<UIView>> answer = request.Answer.Get();
  const UIViewEntry* entry = ViewCatalog_->Find(id);
  if (id == ViewId::None) {
    request.End(nullptr);
  } else if (!entry || !entry->Prefab) {
    LogError(Format("Error: UI View [{0}] was not located in UI View Catalog. Cannot load UI.", id));
    request.Answer.Set(nullptr);
  } else {
    requests_.push_back(std::move(request));
    if (!loading_.Running()) StartRoutine(loading_, LoadRequested());
  }
  return answer;
}

Routine UIManager::LoadRequested() {
  while (!requests_.empty()) {
    if (!requests_.front().Settled) co_await Present();
    requests_.pop_front();
  }
}

// The request may be given up during each co_await and in each callback of the view: `Settled` says so.
Routine UIManager::Present() {
  const UIViewEntry& entry = *ViewCatalog_->Find(requests_.front().Id);
  if (entry.ViewMode == UIViewRole::Primary) GoBackTo(entry.UIViewId);
  if (UIView* top = Top(entry.ViewMode); top && top->Id() == entry.UIViewId) {
    requests_.front().Settled = true;
    requests_.front().End(top);
    co_return;
  }

  if (const auto waiting = FindPreloaded(entry.UIViewId); waiting != preloaded_.end()) {
    arriving_ = *waiting;
    preloaded_.erase(waiting);
  } else {
    co_await EndOfFrame();
    if (requests_.front().Settled) co_return;
    arriving_ = Make(entry);
  }
  if (!arriving_) co_return GiveUp(requests_.front());
  arriving_->Owner().SetActive(true);  // the view may close itself
  if (requests_.front().Settled) co_return;
  if (entry.ViewMode == UIViewRole::Primary) {
    // The old screen fades out in front of the new one, which stays clear until the old one can hardly be seen: their
    // texts would mix. Only the loading view is opaque at once, and goes in front if it begins with a picture of the
    // old screen.
    constexpr double HardlySeen = 0.1;  // seconds
    const double since = Time::Real();
    const bool isLoading = entry.UIViewId == ViewId::Loading, looksAlike = isLoading && renderer->KeptFrame();
    const bool fadesIn = !isLoading && arriving_->StartsShown();
    looksAlike ? arriving_->Owner().MoveToLast() : arriving_->Owner().MoveToFirst();
    const RoutineHandle removal = StartRoutine(Leave(TakeFrom(main_, 0), !looksAlike));
    if (requests_.front().Settled) co_return;  // a view that leaves may close the arriving one
    if (fadesIn) {  // a popup that closed just before may still be leaving, too
      PartOf<CanvasGroup>(arriving_->Owner()).SetAlpha(0);
      co_await Until([this, since] { return leaving_ == 0 || Time::Real() >= since + HardlySeen; });
    } else {
      co_await removal;
    }
    if (requests_.front().Settled) co_return;
  } else {
    arriving_->Owner().MoveToLast();
  }

  const Ref<UIView> view = std::exchange(arriving_, nullptr);
  requests_.front().Settled = true;
  StackOf(entry.ViewMode).push_back(view);
  if (entry.ViewMode == UIViewRole::Page) HideBelow(*view, requests_.front().ReplacesPages);
  Guarded(*this, [&] { (entry.ViewMode == UIViewRole::Primary ? OnOpenMenu : OnOpenPopUp)(); });
  requests_.front().CallLoaded(view.Get());

  // A listener may have closed the view.
  if (view) Guarded(*view, [&] { view->Enter(); });
  for (float waited = 0; view && view->IsShowing() && waited <= 2 * view->ShowDuration();
       waited += Time::UnscaledDelta()) {
    co_await EndOfFrame();
  }
  requests_.front().End(view.Get());
}

void UIManager::Request::CallLoaded(UIView* view) {
  if (!Loaded) return;
  try {
    std::exchange(Loaded, nullptr)(view);
  } catch (const std::exception& error) {
    LogError(
        Format("Error: Non UI Manager code did not handle callback gracefully, UI View initialization compromised. "
               "Error stack follows...\n\n {0}",
               error.what()));
  }
}

void UIManager::Request::End(UIView* view) {
  CallLoaded(view);
  Answer.Set(view);
}

// The view's parent is inactive until the view knows its manager: OnCreate may already close the view.
UIView* UIManager::Make(const UIViewEntry& entry) {
  SceneObject& canvas = (entry.ViewMode == UIViewRole::Special ? FTUEUiCanvas_ : GlobalUiCanvas_)->Owner();
  SceneObject& asleep = world->Create("Asleep", &canvas);
  asleep.SetActive(false);
  SceneObject& object = Instantiate(*entry.Prefab, &asleep);
  object.SetActive(false);
  object.SetParent(&canvas, Keep::LocalPose);
  Destroy(&asleep);
  auto* view = object.Find<UIView>();
  if (!view) {
    LogError(Format("Error: The template of UI View [{0}] carries no view.", entry.UIViewId));
    Destroy(&object);
    return nullptr;
  }
  if (entry.ViewMode == UIViewRole::Page && !entry.FillsWindow) object.Add<BesideScene>();
  view->id_ = entry.UIViewId;
  view->role_ = entry.ViewMode;
  view->manager_ = this;
  return view;
}

UIManager::Stack::iterator UIManager::FindPreloaded(ViewId id) {
  return std::ranges::find(preloaded_, id, [](const Ref<UIView>& view) { return view->Id(); });
}

UIView* UIManager::PreloadView(ViewId id) {
  if (id == ViewId::None) return nullptr;
  if (const auto known = FindPreloaded(id); known != preloaded_.end()) return known->Get();
  const UIViewEntry* entry = ViewCatalog_->Find(id);
  if (!entry || !entry->Prefab) {
    LogError(Format("LoadView: Missing UI View with id {0}", id));
    return nullptr;
  }
  const Ref<UIView> view = Make(*entry);
  if (!view) return nullptr;
  preloaded_.push_back(view);
  view->Owner().SetActive(true);  // runs the view's OnCreate now
  if (view) view->Owner().SetActive(false);
  return view.Get();
}

// ---- pages ----

// A screen that is covered by pages is shown again, not made anew.
void UIManager::GoBackTo(ViewId screen) {
  const UIView* const view = GetView(screen);
  if (view && view->covered_) Close(main_, PlaceOf(*view) + 1);
}

// Pages opened from the map keep the map below them, although tabs replace all other pages.
void UIManager::HideBelow(UIView& page, bool replacesPages) {
  if (UIView* former = PageBelow(main_.size() - 1)) page.TakeSheetOf(*former);
  Stack gone = TakeOut(main_, [&](const Ref<UIView>& view) {
    return view->Role() == UIViewRole::Secondary || (replacesPages && view->Role() == UIViewRole::Page &&
                                                     view.Get() != &page && view->Id() != ViewId::ExplorationScoutMenu);
  });
  std::ranges::reverse(gone);
  StartRoutine(Leave(std::move(gone)));
  for (const Ref<UIView>& view : main_) {
    if (view.Get() != &page) Guarded(*view, [&] { view->Cover(); });
  }
}

std::size_t UIManager::BelowPopups(std::size_t place) const {
  while (place > 0 && main_[place - 1]->Role() == UIViewRole::Secondary) --place;
  return place;
}

UIView* UIManager::PageBelow(std::size_t place) const {
  place = BelowPopups(place);
  return place > 0 && main_[place - 1]->Role() == UIViewRole::Page ? main_[place - 1].Get() : nullptr;
}

// Shows the topmost page or screen again, with the popups on it. Views below stay hidden.
void UIManager::ShowTop() {
  for (std::size_t i = StackOf(UIViewRole::Page).size(); i-- > 0;) {
    const Ref<UIView> view = main_[i];
    if (view->covered_) Guarded(*view, [&] { view->Uncover(); });
    if (view->Role() != UIViewRole::Secondary) return;
  }
}

// While a page is docked, the camera's centre moves to the middle of the free part of the window: smoothly when a page
// opens or closes, at once when the window's size changes.
void UIManager::OnUpdate() {
  constexpr float Quick = 9;  // smoothing rate, per second
  const UIView* const page = PageBelow(StackOf(UIViewRole::Page).size());
  const auto* const beside = page ? page->Owner().Find<BesideScene>() : nullptr;
  const float wanted = beside ? beside->Taken() : 0;
  const Vec2 window = ui->ScreenSize();
  const bool isResized = std::exchange(window_, window) != window;
  taken_ = isResized || std::abs(wanted - taken_) < 0.001f
               ? wanted
               : Lerp(wanted, taken_, std::exp(-Quick * Time::UnscaledDelta()));
  if (Camera* const camera = Camera::Main()) camera->Middle.x = (1 - taken_) / 2;
}

// ---- removing ----

void UIManager::PopDownTo(ViewId id, bool includeInPop) {
  if (id == ViewId::None) return Close(StackOf(UIViewRole::Primary), 0);
  const UIView* const view = GetView(id);
  // A view of this id that is still loading is kept while another of the same id is shown: it may be the next message.
  const bool isComing = !requests_.empty() && requests_.front().Id == id && !requests_.front().Settled;
  if (!view || isComing) return GiveUp([id](const Request& request) { return request.Id == id; });
  Close(StackOf(view->Role()), PlaceOf(*view) + (includeInPop ? 0 : 1));
}

std::size_t UIManager::PlaceOf(const UIView& view) const {
  const Stack& stack = StackOf(view.Role());
  return std::ranges::find(stack, &view, &Ref<UIView>::Get) - stack.begin();
}

void UIManager::Close(const UIView& view) {
  if (arriving_.Get() == &view) return GiveUp(requests_.front());
  if (std::erase(preloaded_, Ref<UIView>(const_cast<UIView*>(&view))) > 0) return Destroy(&view.Owner());
  Close(StackOf(view.Role()), PlaceOf(view));
}

void UIManager::Close(Stack& stack, std::size_t from) {
  if (from == stack.size()) return;  // the view is already being removed
  UIView* const closed = PageBelow(StackOf(UIViewRole::Page).size());
  Stack views = TakeFrom(stack, from);
  UIView* const next = PageBelow(main_.size());
  if (closed && next && closed != next) next->TakeSheetOf(*closed);
  StartRoutine(Leave(std::move(views)));
  ShowTop();
  OnClosePopUp();
}

RoutineHandle UIManager::RemoveAllLoadedViews() {
  Stack views =
      TakeOut(StackOf(UIViewRole::Primary), [](const Ref<UIView>& view) { return view->Id() != ViewId::Loading; });
  std::ranges::reverse(views);
  return StartRoutine(Leave(std::move(views)));
}

void UIManager::UnstackOverlayViews() {
  Stack& stack = StackOf(UIViewRole::Secondary);
  StartRoutine(Leave(TakeFrom(stack, BelowPopups(stack.size()))));
}

void UIManager::GiveUpPages() {
  GiveUp([this](const Request& request) {
    const UIViewRole role = ViewCatalog_->Find(request.Id)->ViewMode;
    return role == UIViewRole::Primary || role == UIViewRole::Page;
  });
}

// Those who hear of it may ask for other views, which stay.
void UIManager::GiveUp(const std::function<bool(const Request&)>& isUnwanted) {
  for (std::size_t i = 0, asked = requests_.size(); i < asked; ++i) {
    if (!requests_[i].Settled && isUnwanted(requests_[i])) GiveUp(requests_[i]);
  }
}

void UIManager::GiveUp(Request& request) {
  request.Settled = true;
  if (&request == &requests_.front() && arriving_) Destroy(&std::exchange(arriving_, nullptr)->Owner());
  request.End(nullptr);
}

UIManager::Stack UIManager::TakeFrom(Stack& stack, std::size_t from) {
  Stack views(stack.rbegin(), stack.rend() - static_cast<std::ptrdiff_t>(from));
  stack.resize(from);
  return views;
}

Routine UIManager::Leave(Stack views, bool isSeen) {
  struct Counted {
    explicit Counted(int& count) : Count(count) { ++Count; }
    ~Counted() { --Count; }
    int& Count;
  } const counted(leaving_);

  float longest = 0;
  for (const Ref<UIView>& view : views) {
    if (!view || !view->Owner().ActiveInScene()) continue;
    longest = std::max(longest, view->HideDuration());
    Guarded(*view, [&] { view->Exit(); });
  }
  const auto isHiding = [](const Ref<UIView>& view) {
    return view && view->Owner().ActiveInScene() && view->IsHiding();
  };
  for (float waited = 0; isSeen && std::ranges::any_of(views, isHiding) && waited <= 2 * longest;
       waited += Time::UnscaledDelta()) {
    co_await EndOfFrame();
  }
  for (const Ref<UIView>& view : views) {
    if (view) Destroy(&view->Owner());
  }
}

// ---- finding ----

UIView* UIManager::Top(UIViewRole role) const {
  const Stack& stack = StackOf(role);
  return stack.empty() ? nullptr : stack.back().Get();
}

UIView* UIManager::FindView(const std::function<bool(const UIView&)>& isWanted) const {
  for (const UIViewRole role : {UIViewRole::Primary, UIViewRole::Special}) {
    for (const Ref<UIView>& view : StackOf(role) | std::views::reverse) {
      if (isWanted(*view)) return view.Get();
    }
  }
  return nullptr;
}

UIView* UIManager::GetView(ViewId id) const {
  return FindView([id](const UIView& view) { return view.Id() == id; });
}

bool UIManager::ViewHasFocus(ViewId id) const {
  const UIView* view = GetView(id);
  return view && ViewHasFocus(*view);
}

ViewId UIManager::GetViewIdWithFocus() const {
  const UIView* top = Top(UIViewRole::Primary);
  return top ? top->Id() : ViewId::None;
}

bool UIManager::IsLoadingAnother(ViewId than) const {
  return std::ranges::any_of(requests_, [than](const Request& one) { return one.Id != than && !one.Settled; });
}

// ---- the start ----

void InitUIManager::Describe(TypeBuilder<InitUIManager>& type) { type.Field("UIManager", &InitUIManager::UIManager_); }

void InitUIManager::OnStart() {
  Services().Register<UI::UIManager>(UIManager_.Get());
  StartRoutine(ShowInitialView());
}

Routine InitUIManager::ShowInitialView() {
  static constexpr double INITIALIZATION_TIMEOUT = 5;  // seconds of game time
  const double due = Time::Now() + INITIALIZATION_TIMEOUT;
  UIManager_->LoadView(UIManager_->Catalog().InitialViewId(), [this](UIView*) { shown_ = true; });
  co_await Until([this, due] { return shown_ || Time::Now() > due; });
  if (!shown_) LogError("Error: UI Manager failed to initialize in time.");
}

}  // namespace Vantor::UI
