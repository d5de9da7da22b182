/*
 * Runs the debug menu: it lists the pages, fills the chosen one and searches them. GoToPage sets
 * the page and calls Build, which destroys the old rows and makes new ones, each a copy of a
 * pattern object. Rows that can change leave a function in refreshes_, and Refresh calls these.
 * Touch changes a value and only refreshes, while Press awaits a button's work and then builds the
 * page again. Messages go to a panel that can fade, or are gathered on pages that collect them.
 */
#include "tools/pages/debug_menu.h"

#include <SDL_clipboard.h>

#include <algorithm>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "framework/platform/runtime_build_version.h"
#include "framework/values/texts.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/track/planning/track_system.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/popups/try.h"
#include "services/backend/nakama_system.h"
#include "tools/pages/debug_pages.h"
#include "tools/pages/debug_state_applier.h"

namespace Vantor::Tools {

// Can be called without a menu: the words are then only logged.
void Say(const std::string& words, float seconds) {
  Log(words);
  auto* const views = ServiceLocator::Find<UI::UIManager>();
  if (DebugMenu* const menu = views ? views->GetView<DebugMenu>() : nullptr) menu->Say(words, seconds);
}

void DebugMenu::Describe(TypeBuilder<DebugMenu>& type) {
  type.Base<UIView>()
      .Field("Title", &DebugMenu::Title_)
      .Field("Words", &DebugMenu::Words_)
      .Field("BackButton", &DebugMenu::BackButton_)
      .Field("ResumeButton", &DebugMenu::ResumeButton_)
      .Field("Search", &DebugMenu::Search_)
      .Field("Window", &DebugMenu::Window_)
      .Field("Patterns", &DebugMenu::Patterns_);
}

void DebugMenu::OnCreate() {
  UIView::OnCreate();
  PartOf<Button>(*BackButton_).Clicked.Add(this, [this] { GoToPage(nullptr); });
  PartOf<Button>(*ResumeButton_).Clicked.Add(this, &DebugMenu::ForceClose);
  Search_->Chosen.Add(this, [this](const std::string&) { Search_->SetText({}); });  // a touch clears it
  Search_->Changed.Add(this, [this](const std::string&) { Build(); });
  GoToPage(nullptr);
}

void DebugMenu::HandleShowStarted() {
  UIView::HandleShowStarted();
  // Showing the menu again keeps the hold it has. OnDestroy releases it.
  if (!onHold_) onHold_.emplace();
}

void DebugMenu::OnDestroy() {
  onHold_.reset();
  DebugStateApplier::Apply();
  DebugStateApplier::Save();
  UIView::OnDestroy();
}

// ---- pages ----

void DebugMenu::OnBackPressed() { currentPage_ ? GoToPage(nullptr) : Close(); }

void DebugMenu::GoToPage(const DebugPage* page) {
  currentPage_ = page;
  collected_.clear();
  Title_->SetText(page ? page->Title : "Main Menu");
  BackButton_->SetActive(page != nullptr);
  // Clears the search without the event, which would call Build a second time.
  Search_->SetWithoutEvent({});
  Words_->Owner().Parent()->SetActive(false);
  Build();
  Owner().FindInParents<Canvas>()->Refresh();  // layout must be up to date before scrolling to the top
  Window_->SetVerticalPosition(1);
}

void DebugMenu::GoToPage(std::string_view title) {
  const auto page = std::ranges::find(DebugPages, title, &DebugPage::Title);
  // An unknown title leaves the present page open.
  if (page == DebugPages.end()) return Say("There is no page '" + std::string(title) + "'.");
  GoToPage(*page);
}

void DebugMenu::Build() {
  Window_->Content()->Owner().DestroyChildren();
  // These functions refer to the rows just destroyed, so they must go before anything calls
  // Refresh.
  refreshes_.clear();
  const std::string& wanted = Search_->Text();
  if (currentPage_) {
    AddPage(*currentPage_, wanted);
  } else {
    AddList(wanted);
    for (const DebugPage* page : DebugPages) {
      // A search from the main menu also looks through the rows of the pages, not just their
      // titles.
      if (!wanted.empty()) AddPage(*page, wanted);
    }
  }
  const bool isThere = !currentPage_ || currentPage_->IsThere();
  // Sections add no refresh function, so an empty list means that no row with content was made.
  if (refreshes_.empty())
    Add({"Section", isThere ? "No page, section or row has that name now" : "This page can't be used now", {}});
  // Must follow the check above, because this row adds a refresh function and would hide the
  // message.
  if (currentPage_ && currentPage_->CollectsWords) AddWords();
  Refresh();
}

// Version, seed and user, which a bug report should contain.
static void AddInfo(DebugRows& list) {
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  const TrackSystem* const road = run ? run->ExposeTrackSystem() : nullptr;
  // The seed reads -1 while there is no run or no track.
  list.Fact("v " + RuntimeBuildVersion::Get(),
            Format("Track Seed: {0}", road ? road->RandomNumberGenerator().Seed() : -1));
  if (!IsSignedIn()) return;
  const std::string id = Services().Resolve<NakamaSystem>().UserId();
  list.Button("User ID: " + id, [id] {
    SDL_SetClipboardText(id.c_str());
    Tools::Say("Copied");
  });
}

// Each heading is tied to the page it stands before, so it moves along if DebugPages is reordered.
static void AddTitle(DebugRows& list, const DebugPage* before) {
  if (before == &DebugPawnPage) list.Section("The run");
  if (before == &DebugHudPlayer) list.Section("The account");
  if (before == &DebugFrameRatePage) list.Section("The game");
}

void DebugMenu::AddList(std::string_view wanted) {
  DebugRows list;
  if (wanted.empty()) AddInfo(list);
  for (const DebugPage* page : DebugPages) {
    if (wanted.empty()) AddTitle(list, page);
    const bool isMeant = page->IsThere() && StringExtensions::ContainsCaseInsensitive(page->Title, wanted);
    // Without a search, pages that can't be used are listed too, and Build explains it once they
    // are opened. A search leaves them out.
    if (!wanted.empty() && !isMeant) continue;
    list.Button(page->Title, [this, page] { GoToPage(page); });
  }
  for (const DebugRow& row : list.All()) Add(row);
}

// Adds the rows of a page that match the search, under the page's title. A page that throws costs only its own rows.
void DebugMenu::AddPage(const DebugPage& page, std::string_view wanted) {
  if (!page.IsThere()) return;
  DebugRows rows;
  // Rows that were added before the exception are still shown below.
  try {
    page.Fill(rows);
  } catch (const std::exception& error) {
    const std::string problem = Format("Failed to initialize debug page '{0}': {1}'", page.Title, error.what());
    LogError(problem);
    Say(problem);
  }
  // isInSection: the section's title matches, so all its rows are shown.
  bool isNamed = currentPage_ != nullptr, isInSection = false;
  for (const DebugRow& row : rows.All()) {
    const bool isMeant = wanted.empty() || StringExtensions::ContainsCaseInsensitive(row.Text, wanted);
    // A search for "owned" matches the backpack's section "Owned: touch to take one", so all its
    // items are shown until the next section sets this to false.
    if (row.Pattern == "Section") isInSection = isMeant;
    if (!isMeant && (row.Pattern == "Section" || !isInSection)) continue;
    // Adds the page's title once, before its first match. On an open page it starts as true, since
    // the title is already at the top.
    if (!std::exchange(isNamed, true)) Add({"Section", page.Title, {}});
    Add(row);
  }
}

// Patterns_ must have a child with the name of the row's pattern, and that child one called
// "Text".
void DebugMenu::Add(const DebugRow& row) {
  SceneObject& copy = Instantiate(*Patterns_->Child(row.Pattern), &Window_->Content()->Owner());
  PartOf<Label>(*copy.Child("Text")).SetText(row.Text);
  if (row.Connect) refreshes_.push_back(row.Connect(copy, *this));
}

void DebugMenu::AddWords() {
  Add({"Fact", "", [this](SceneObject& copy, DebugMenu&) {
         return [this, &copy] {
           copy.SetActive(!collected_.empty());
           PartOf<Label>(*copy.Child("Text")).SetText(collected_);
         };
       }});
}

void DebugMenu::Refresh() {
  // None of these may call Build, which clears the list during this loop.
  for (const auto& refresh : refreshes_) refresh();
}

// ---- what rows do ----

void DebugMenu::Touch(const std::function<void()>& set) {
  // If `set` throws, nothing is applied, and the refresh below makes the rows show the values that
  // hold.
  try {
    set();
    DebugStateApplier::Apply();
  } catch (const std::exception& error) {
    Say(error.what());
  }
  Refresh();
}

// The button may close the menu, which can destroy it before `press` returns.
Task<> DebugMenu::Press(std::function<Task<>()> press) {
  const Ref<DebugMenu> self = this;
  Words_->Owner().Parent()->SetActive(false);
  const DebugPage* const page = currentPage_;
  try {
    const UI::ViewWaits waits(*this);
    // `press` is the coroutine's own copy, so what it captured lives on even if its button is
    // destroyed during the wait.
    co_await press();
  } catch (const Cancelled&) {
    // Must stand before the general handler. A cancelled press ends here, without a message or a
    // rebuild.
    throw;
  } catch (const std::exception& error) {
    // The free function looks the menu up again, since this one may be gone by now.
    Tools::Say(error.what());
  }
  DebugStateApplier::Apply();
  // If the press led to another page, GoToPage has already built that one.
  if (self && page == currentPage_) Build();
}

void DebugMenu::Say(const std::string& words, float seconds) {
  if (currentPage_ && currentPage_->CollectsWords) {
    collected_.append(collected_.empty() ? "" : "\n").append(words);
    Refresh();
    Owner().FindInParents<Canvas>()->Refresh();  // layout must be up to date before scrolling to the end
    return Window_->SetVerticalPosition(0);
  }
  SceneObject& panel = *Words_->Owner().Parent();
  // While the panel is visible new words go below the old ones; otherwise they replace them.
  Words_->SetText(panel.ActiveItself() ? Words_->Text() + "\n" + words : words);
  panel.SetActive(true);
  // Tells a running fade that it is outdated. With 0 seconds no new one starts, and the words stay
  // until a press or a change of page hides them.
  ++messages_;
  PartOf<CanvasGroup>(panel).SetAlpha(1);
  if (seconds > 0) StartRoutine(FadeWords(seconds));
}

Routine DebugMenu::FadeWords(float seconds) {
  const double begin = Time::Real();
  const int message = messages_;
  SceneObject& panel = *Words_->Owner().Parent();
  for (float share = 0; share < 1; share = static_cast<float>(Time::Real() - begin) / seconds) {
    // The cube keeps the text readable for long: halfway through the opacity is still 0.875, at
    // nine tenths about 0.27.
    PartOf<CanvasGroup>(panel).SetAlpha(1 - share * share * share);
    co_await NextFrame();
    // A newer message has set the opacity back to 1, so this fade must end without hiding the
    // panel.
    if (message != messages_) co_return;
  }
  panel.SetActive(false);
}

}  // namespace Vantor::Tools
