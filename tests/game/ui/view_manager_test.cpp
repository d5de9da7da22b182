/*
 * Drives the manager of views through loading, covering, closing and the back key, and with it the
 * popups for messages. The fixture Views makes a catalogue and a manager from text, so a test can
 * bring its own rows with Use. A request goes through LoadView, whose task ends while frames run;
 * then the test looks at focus, at what Shown counts and at Ref handles, which turn false once a
 * view is destroyed. Primary views replace what was open, Page views hide the screen below,
 * Secondary views stack on top, and Special views stay apart from these.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/data/assets.h"
#include "engine/input/input.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "engine/scenes/scenes.h"
#include "framework/objects/service_locator.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/ui_view_opener.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/framework/views_by_label.h"
#include "game/ui/popups/confirmations.h"
#include "game/ui/popups/placeholder_popup.h"
#include "game/ui/popups/try.h"
#include "said.h"
#include "services/backend/backend_error.h"

using namespace Vantor::UI;
using engine::Ref;

namespace {

// Closes on the back key like an ordinary view, but counts the presses so that a test can tell who
// heard them.
struct PlainView final : UIView {
  int Backs = 0;
  void OnBackPressed() override {
    ++Backs;
    Close();
  }
};

// Fails in the way that its id names.
struct UnrulyView final : UIView {
  void HandleShowStarted() override { Err(ViewId::Options); }
  void HandleHideStarted() override { Err(ViewId::TalentPopup); }
  void OnBackPressed() override {
    Err(ViewId::DailyQuests);
    UIView::OnBackPressed();
  }
  // Does not throw: the view closes itself while it is being switched on, and its load is then
  // expected to give null.
  void OnEnable() override {
    if (Id() == ViewId::SaveMePopup) Close();
  }
  // One class serves several rows of the catalogue; the id of the view picks the step that throws.
  void Err(ViewId when) const {
    if (Id() == when) throw engine::InvalidOperation("unruly");
  }
};

// A manager with two screens, two popups and the game's message popup.
class Views : public testing::Test {
 protected:
  Views() {
    engine::Register<PlainView>("TestPlainView");
    engine::Register<UnrulyView>("TestUnrulyView");
    engine::assets->AddText("plain", R"({"type": "Template", "root": {"components": [{"type": "TestPlainView"}]}})");
    Vantor::ServiceLocator::Initialize();
    // MAP_UI_VIEW has no Prefab here, which the test of refused views relies on.
    Use("usual", R"(
        {"UIViewId": "MAIN_HUB_UI_VIEW", "ViewMode": "Primary", "Prefab": "plain"},
        {"UIViewId": "SHOP_POPUP_UI_VIEW", "ViewMode": "Primary", "Prefab": "plain"},
        {"UIViewId": "CHARACTER_HUB_UI_VIEW", "ViewMode": "Page", "Prefab": "plain"},
        {"UIViewId": "GEAR_MENU_UI_VIEW", "ViewMode": "Page", "Prefab": "plain"},
        {"UIViewId": "EXPLORATION_SCOUT_MENU_UI_VIEW", "ViewMode": "Page", "Prefab": "plain"},
        {"UIViewId": "OPTIONS_UI_VIEW", "ViewMode": "Secondary", "Prefab": "plain"},
        {"UIViewId": "TALENT_POPUP_UI_VIEW", "ViewMode": "Secondary", "Prefab": "plain"},
        {"UIViewId": "FTUE_HIGHLIGHT_OVERLAY", "ViewMode": "Special", "Prefab": "plain"},
        {"UIViewId": "PLACEHOLDER_UI_VIEW", "ViewMode": "Secondary", "Prefab": "ui/views/message"},
        {"UIViewId": "UI_GENERIC_FTUE", "ViewMode": "Secondary", "Prefab": "ui/views/tutorial_message"},
        {"UIViewId": "CONFIRMATION_POPUP_UI_VIEW", "ViewMode": "Secondary", "Prefab": "ui/views/confirmation"},
        {"UIViewId": "MAP_UI_VIEW", "ViewMode": "Primary"})");
  }

  // Makes a new manager with these rows in its catalogue.
  void Use(const std::string& name, const std::string& rows) {
    engine::assets->AddText(name + " catalogue", R"({"type": "UIViewCatalog", "Views": [)" + rows + "]}");
    engine::assets->AddText(name, R"({"type": "Template", "root": {
        "components": [{"type": "UIManager", "GlobalUiCanvas": "#Global", "FTUEUiCanvas": "#Tutorial", "ViewCatalog": ")" +
                                      name + R"( catalogue"}],
        "children": [{"name": "Global", "components": [{"type": "Canvas"}]}, {"name": "Tutorial", "components": [{"type": "Canvas"}]}]}})");
    // The old manager goes at once, before the new one is made, so the two never exist side by
    // side; on the first call there is none.
    if (views) engine::DestroyNow(&views->Owner());
    views = engine::Instantiate(*engine::assets->Find<engine::SceneObject>(name)).Find<UIManager>();
    // Registered anew each time, since the locator would otherwise still hold the destroyed
    // manager.
    Vantor::Services().Register<UIManager>(views);
  }

  // Gives the view a second to come in and the replaced one to go. The result is null when the
  // view could not be made or closed itself.
  UIView* Load(ViewId id) {
    const auto task = views->LoadView(id);
    game.Run(1);
    EXPECT_TRUE(task.Done());
    return task.Result().Get();
  }
  void PressKey(engine::Key key) {
    game.Run(1);
    for (const bool down : {true, false}) {
      engine::input->SendKey(key, down, engine::Time::Real());
      game.Frames(2);
    }
    game.Run(1);
  }
  // Special views do not count, since they lie on another canvas.
  int Shown() const { return views->Canvas().Owner().ChildCount(); }

  engine::TestGame game;
  UIManager* views = nullptr;
};

TEST_F(Views, ScreensReplaceEverythingAndPopupsStack) {
  Ref<UIView> hub = Load(ViewId::MainHub), options = Load(ViewId::Options);
  Load(ViewId::FtueHighlightOverlay);
  EXPECT_TRUE(options->HasFocus());
  EXPECT_FALSE(hub->HasFocus());
  EXPECT_EQ(Load(ViewId::Options), options.Get());

  UIView* shop = Load(ViewId::ShopPopup);
  EXPECT_FALSE(hub);
  EXPECT_FALSE(options);
  EXPECT_EQ(Shown(), 1);
  EXPECT_EQ(views->GetViewIdWithFocus(), ViewId::ShopPopup);
  EXPECT_TRUE(shop->HasFocus());
  // The Primary view swept away the hub and the popup, but not the tutorial overlay.
  EXPECT_TRUE(views->ViewHasFocus(ViewId::FtueHighlightOverlay));
}

TEST_F(Views, AppearSoftlyAndScreensOnlyOnceTheOldOneHasLeft) {
  Load(ViewId::MainHub);
  Load(ViewId::TalentPopup);
  for (const ViewId id : {ViewId::Options, ViewId::ShopPopup}) {
    views->PopDownTo(ViewId::TalentPopup, true);  // it may still leave while the next view comes
    views->LoadView(id);
    float covers = 0, largestStep = 0;
    for (int frame = 0; frame < 60; ++frame) {
      game.Frames(1);
      float now = 0, others = 0;
      // Adds up the alpha of the view that comes and, apart from it, of all the others still in
      // the scene.
      for (const UIView* view : engine::scenes->FindAll<UIView>())
        (view->Id() == id ? now : others) += view->Owner().Find<engine::CanvasGroup>()->Alpha();
      largestStep = std::max(largestStep, now - covers);
      covers = now;
      // Checked for the Primary view alone: in each frame either it or the old ones must be nearly
      // gone, while popups may cross-fade.
      if (id == ViewId::ShopPopup) EXPECT_LT(std::min(now, others), 0.2f) << frame;
    }
    EXPECT_EQ(covers, 1);
    EXPECT_LT(largestStep, 0.3f);
  }
}

TEST_F(Views, PagesHideTheViewBelowAndLeadBackToIt) {
  const Ref<UIView> hub = Load(ViewId::MainHub), popup = Load(ViewId::Options);
  const Ref<UIView> runner = Load(ViewId::CharacterHub), gear = Load(ViewId::GearMenu);
  const double shownFirst = hub->ViewShownAt();
  // A page destroys the popup below it but only switches off the screen and the other page, since
  // the player returns to these.
  EXPECT_FALSE(popup);
  EXPECT_FALSE(hub->Owner().ActiveItself());
  EXPECT_FALSE(runner->Owner().ActiveItself());

  // The true closes the named view too; false would stop above it.
  views->PopDownTo(ViewId::GearMenu, true);
  game.Run(1);
  EXPECT_TRUE(runner->Owner().ActiveItself() && runner->HasFocus());
  EXPECT_FALSE(hub->Owner().ActiveItself());

  // Takes the place of the page in front, so runner is destroyed, while the hub below is kept for
  // the way back.
  const auto switched = views->SwitchToPage(ViewId::GearMenu);  // as the tab bar does
  game.Run(1);
  EXPECT_TRUE(switched.Done());
  EXPECT_FALSE(runner);
  EXPECT_EQ(Load(ViewId::MainHub), hub.Get()) << "it is led back to, not made again";
  EXPECT_TRUE(hub->Owner().ActiveItself() && hub->HasFocus());
  EXPECT_TRUE(hub->Owner().Find<engine::CanvasGroup>()->Interactable());
  EXPECT_GT(hub->ViewShownAt(), shownFirst);
  EXPECT_EQ(Shown(), 1);
}

TEST_F(Views, ThatAreSwitchedOffStaySoAfterAPageInFrontOfThem) {
  const Ref<UIView> hub = Load(ViewId::MainHub);
  hub->Owner().SetActive(false);
  Load(ViewId::GearMenu);
  views->PopDownTo(ViewId::GearMenu, true);
  game.Run(1);
  // It was switched off by the test, not by the page, so the page's leaving must not switch it on.
  EXPECT_FALSE(hub->Owner().ActiveItself());
}

TEST_F(Views, BetweenTwoPagesNothingFlashesUpBehindThem) {
  engine::assets->AddText("sheet", R"({"type": "Template", "root": {"components": [{"type": "TestPlainView"}],
      "children": [{"name": "Sheet", "components": [{"type": "Entrance", "Style": "Page"}]}]}})");
  Use("sheets", R"({"UIViewId": "GEAR_MENU_UI_VIEW", "ViewMode": "Page", "Prefab": "sheet"},
      {"UIViewId": "TALENT_TREE_UI_VIEW", "ViewMode": "Page", "Prefab": "sheet"})");
  const auto least = [&] {  // lowest alpha of the covering page within half a second
    float covers = 1;
    for (int i = 0; i < 30; ++i) {
      game.Run(1.0 / 60);
      float best = 0;
      for (const UIView* view : engine::scenes->FindAll<UIView>()) {
        // The groups lie inside one another, so their alphas multiply: 0.9 and 0.5 would show as
        // 0.45. The best page counts, since one opaque page is enough to cover what is behind.
        best = std::max(best, view->Owner().Find<engine::CanvasGroup>()->Alpha() *
                                  view->Owner().Child("Sheet")->Find<engine::CanvasGroup>()->Alpha());
      }
      covers = std::min(covers, best);
    }
    return covers;
  };
  Load(ViewId::GearMenu);
  // Not awaited, so that least runs the frames of the change itself and sees each of them.
  views->LoadView(ViewId::TalentTree);
  EXPECT_EQ(least(), 1);
  views->PopDownTo(ViewId::TalentTree, true);
  EXPECT_EQ(least(), 1);
  views->SwitchToPage(ViewId::TalentTree);
  EXPECT_EQ(least(), 1);
}

TEST_F(Views, BackFromATabLeadsToTheMapThatItWasOpenedFrom) {
  Load(ViewId::MainHub);
  const Ref<UIView> map = Load(ViewId::ExplorationScoutMenu);
  Load(ViewId::GearMenu);
  // The switch replaces GearMenu and keeps the map under it, so closing CharacterHub leads to the
  // map and not to the hub.
  views->SwitchToPage(ViewId::CharacterHub);
  game.Run(1);
  views->PopDownTo(ViewId::CharacterHub, true);
  game.Run(1);
  EXPECT_TRUE(map && map->HasFocus());
}

TEST_F(Views, WhileAButtonWaitsNothingElseIsPressedAndAFailureIsTold) {
  UIView* const hub = Load(ViewId::MainHub);
  auto& button = game.Create("Button", &hub->Owner()).Add<engine::Button>();
  const auto log = LogWatch::Start();
  for (const bool works : {true, false}) {
    const engine::TaskSource<int> answer;
    const auto tried = Try(button, answer.Get());
    game.Run(1);
    EXPECT_FALSE(button.IsInteractable());
    works ? answer.Set(5) : answer.Fail(std::make_exception_ptr(services::Unreachable("away")));
    game.Run(1);
    EXPECT_TRUE(button.IsInteractable());
    EXPECT_EQ(tried.Result(), works ? std::optional(5) : std::nullopt);
    EXPECT_EQ(views->GetView<PlaceholderPopup>() != nullptr, !works);
  }
  // The failing round logs one line and the working one none.
  EXPECT_EQ(log->Lines.size(), 1u);
  engine::SetLogHandler(nullptr);
}

TEST_F(Views, AnAnswerThatBuildsTheButtonAnewIsHeardAllTheSame) {
  auto& button = game.Create("Button", &Load(ViewId::MainHub)->Owner()).Add<engine::Button>();
  const engine::TaskSource<int> answer;
  const auto tried = Try(button, answer.Get());
  // The button is destroyed while Try still waits, so Try must not count on it when the answer
  // arrives.
  engine::Destroy(&button.Owner());
  game.Run(0.1);
  answer.Set(5);
  game.Run(0.1);
  EXPECT_EQ(tried.Result(), std::optional(5));
}

TEST_F(Views, AskedForAtOnceComeOneAfterTheOther) {
  std::vector<ViewId> order;
  const auto note = [&](UIView* view) { order.push_back(view->Id()); };
  views->LoadView(ViewId::Options, note);
  views->LoadView(ViewId::TalentPopup, note);
  views->LoadView(ViewId::TalentPopup, note);
  views->LoadView(ViewId::Options, note);
  game.Run(3);
  EXPECT_EQ(order, (std::vector{ViewId::Options, ViewId::TalentPopup, ViewId::TalentPopup, ViewId::Options}));
  // Four requests give three views: the second TalentPopup finds the first in front and shares it,
  // while Options is covered by then and comes a second time.
  EXPECT_EQ(Shown(), 3);
  EXPECT_TRUE(views->WaitForViewLoad().Done());
}

TEST_F(Views, CloseDownToTheOneNamed) {
  Load(ViewId::MainHub);
  Load(ViewId::Options);
  Ref<UIView> talents = Load(ViewId::TalentPopup);
  views->PopDownTo(ViewId::ShopPopup, true);  // this view is not open
  game.Run(1);
  EXPECT_EQ(Shown(), 3);
  // Focus passes to Options at once, although the closed popup needs some more frames to fade.
  views->PopDownTo(ViewId::Options, false);
  EXPECT_TRUE(views->ViewHasFocus(ViewId::Options));
  EXPECT_TRUE(talents) << "it should still be seen fading";
  game.Run(1);
  EXPECT_FALSE(talents);
  views->PopDownTo(ViewId::None, true);
  game.Run(1);
  EXPECT_EQ(Shown(), 0);
}

TEST_F(Views, GivenUpWhileTheyLoadLeaveNothingBehind) {
  Ref<UIView> hub = Load(ViewId::MainHub);
  bool told = false;
  // Starts as false and turns true if the callback is called with null, so a missing call is
  // noticed as well.
  const auto task = views->LoadView(ViewId::ShopPopup, [&](UIView* view) { told = view == nullptr; });
  game.Frames(3);  // the hub fades out meanwhile
  views->PopDownTo(ViewId::ShopPopup, true);
  EXPECT_TRUE(told);
  game.Run(1);
  EXPECT_EQ(task.Result(), nullptr);
  EXPECT_FALSE(hub);
  // The hub had already made way when the load was given up, so nothing is left on the canvas.
  EXPECT_EQ(Shown(), 0);
  EXPECT_NE(Load(ViewId::MainHub), nullptr);
}

TEST_F(Views, CanBeClosedByTheCallbackOfASecondLoad) {
  Load(ViewId::MainHub);
  Load(ViewId::Options);
  // Options is open already, so the callback closes the very view that this load hands over; the
  // manager must still serve the next request.
  views->LoadView(ViewId::Options, [&](UIView*) { views->PopDownTo(ViewId::Options, true); });
  game.Run(1);
  EXPECT_EQ(Shown(), 1);
  EXPECT_NE(Load(ViewId::TalentPopup), nullptr);
}

TEST_F(Views, AskedForTwiceAreGivenUpTogether) {
  const auto first = views->LoadView(ViewId::Options), second = views->LoadView(ViewId::Options);
  views->PopDownTo(ViewId::Options, true);
  game.Run(1);
  EXPECT_EQ(Shown(), 0);
  EXPECT_EQ(second.Result(), nullptr);
}

TEST_F(Views, PreparedAheadAreShownWithoutBeingMadeAgain) {
  UIView* prepared = views->PreloadView(ViewId::Options);
  // Made but switched off; both a second preload and the later load must find this same object.
  EXPECT_FALSE(prepared->Owner().ActiveInScene());
  EXPECT_EQ(views->PreloadView(ViewId::Options), prepared);
  EXPECT_EQ(Load(ViewId::Options), prepared);
  EXPECT_TRUE(views->WaitForViewLoad().Done());
}

TEST_F(Views, HearTheBackKeyOneAtATimeAlsoInAPause) {
  auto* hub = dynamic_cast<PlainView*>(Load(ViewId::MainHub));
  Load(ViewId::Options);
  // Stops game time, so whatever still moves here must run on real time.
  engine::Time::SetScale(0);
  views->LoadView(ViewId::TalentPopup);
  engine::input->SendKey(engine::Key::Escape, true, engine::Time::Real());
  // The key stays down for ten frames while TalentPopup comes in. It may close Options, which was
  // in front when it went down, but neither the newcomer nor the hub.
  game.Frames(10);
  engine::input->SendKey(engine::Key::Escape, false, engine::Time::Real());
  game.Run(1);
  EXPECT_EQ(hub->Backs, 0);
  EXPECT_EQ(views->GetView(ViewId::Options), nullptr);
  EXPECT_TRUE(views->ViewHasFocus(ViewId::TalentPopup));
}

TEST_F(Views, TheTutorialsHearTheBackKeyBeforeTheOthers) {
  auto* options = dynamic_cast<PlainView*>(Load(ViewId::Options));
  // Opened before TalentPopup and yet first to hear the key, because of its Special mode; the one
  // press goes no further.
  auto* highlight = dynamic_cast<PlainView*>(Load(ViewId::FtueHighlightOverlay));
  Load(ViewId::TalentPopup);
  engine::input->SendKey(engine::Key::Escape, true, engine::Time::Real());
  game.Frames(1);
  EXPECT_EQ(highlight->Backs, 1);
  EXPECT_TRUE(views->ViewHasFocus(ViewId::TalentPopup));
  EXPECT_EQ(options->Backs, 0);
}

TEST_F(Views, HearTheBackKeyFromTheirFirstFrameOn) {
  // The base class itself, with no back handling added, serves as an overlay that lets the key
  // pass on to Options.
  engine::Register<UIView>("TestSilentView");
  engine::assets->AddText("silent", R"({"type": "Template", "root": {"components": [{"type": "TestSilentView"}]}})");
  Use("silent below", R"(
      {"UIViewId": "FTUE_HIGHLIGHT_OVERLAY", "ViewMode": "Special", "Prefab": "silent"},
      {"UIViewId": "OPTIONS_UI_VIEW", "ViewMode": "Secondary", "Prefab": "plain"})");
  Load(ViewId::FtueHighlightOverlay);
  Ref<UIView> options;
  views->LoadView(ViewId::Options, [&](UIView* view) { options = view; });
  while (!options) game.Frames(1);
  // Sent as soon as the callback has handed over the view, without waiting for it to fade in.
  engine::input->SendKey(engine::Key::Escape, true, engine::Time::Real());
  game.Frames(1);
  EXPECT_EQ(dynamic_cast<PlainView&>(*options).Backs, 1);
}

TEST_F(Views, ThatFailOrCloseThemselvesHoldUpNobody) {
  const auto log = LogWatch::Start();
  engine::assets->AddText("unruly", R"({"type": "Template", "root": {"components": [{"type": "TestUnrulyView"}]}})");
  // No type of this name is registered, so the view cannot be made and the load gives null.
  engine::assets->AddText("typo", R"({"type": "Template", "root": {"components": [{"type": "TestPlainViev"}]}})");
  Use("hard", R"(
      {"UIViewId": "OPTIONS_UI_VIEW", "ViewMode": "Secondary", "Prefab": "unruly"},
      {"UIViewId": "TALENT_POPUP_UI_VIEW", "ViewMode": "Secondary", "Prefab": "unruly"},
      {"UIViewId": "SAVEME_POPUP_UI_VIEW", "ViewMode": "Secondary", "Prefab": "unruly"},
      {"UIViewId": "MAP_UI_VIEW", "ViewMode": "Secondary", "Prefab": "typo"},
      {"UIViewId": "MAIN_HUB_UI_VIEW", "ViewMode": "Primary", "Prefab": "plain"})");
  EXPECT_EQ(Load(ViewId::Map), nullptr);
  EXPECT_EQ(Load(ViewId::SaveMePopup), nullptr);
  EXPECT_EQ(views->PreloadView(ViewId::SaveMePopup), nullptr);
  EXPECT_NE(Load(ViewId::Options), nullptr);
  EXPECT_NE(Load(ViewId::TalentPopup), nullptr);
  EXPECT_NE(Load(ViewId::MainHub), nullptr);
  EXPECT_EQ(Shown(), 1) << "an old view still lies in front";
  // One line from Options as it is shown and one from TalentPopup as it is hidden.
  EXPECT_EQ(std::ranges::count_if(log->Lines, [](const auto& line) { return line.ends_with("unruly"); }), 2);
  engine::SetLogHandler(nullptr);
}

TEST_F(Views, TheLoadingScreenStaysWhileTheOthersAreSweptAway) {
  Use("loading", R"(
      {"UIViewId": "LOADING_UI_VIEW", "ViewMode": "Primary", "Prefab": "plain"},
      {"UIViewId": "OPTIONS_UI_VIEW", "ViewMode": "Secondary", "Prefab": "plain"})");
  Load(ViewId::Loading);
  Load(ViewId::Options);
  views->RemoveAllLoadedViews();
  game.Run(1);
  EXPECT_EQ(views->GetViewIdWithFocus(), ViewId::Loading);
  // The sweep spares the loading screen; it goes when it is named.
  views->PopDownTo(ViewId::Loading, true);
  game.Run(1);
  EXPECT_EQ(Shown(), 0);
}

TEST_F(Views, OpenedWithoutTheManagerCloseThemselvesToo) {
  auto& opener = game.Add<Vantor::MenuOpener>("Opener");
  Vantor::Services().Register<Vantor::IMenuOpener>(&opener);
  const auto* message = engine::assets->Find<engine::SceneObject>("ui/views/message")->Find<PlaceholderPopup>();
  const Ref<Vantor::Menu> popup = &opener.OpenMenu(*message);
  // The opener made this popup, not the manager, so no PopDownTo is there to take it down;
  // ClosePopup has to be enough.
  const auto answer = dynamic_cast<PlaceholderPopup&>(*popup).ShowMessage({.Text = "Delete it?", .Ok = "Yes"});
  game.Run(0.5);
  dynamic_cast<PlaceholderPopup&>(*popup).ClosePopup(true);
  game.Run(1);
  EXPECT_TRUE(answer.Result());
  EXPECT_FALSE(popup);
}

TEST_F(Views, WithoutATemplateAreRefusedByName) {
  testing::internal::CaptureStderr();
  // Map has a row without a Prefab, Login has no row; both end in null and a line that names the
  // view.
  EXPECT_EQ(Load(ViewId::Map), nullptr);
  EXPECT_EQ(Load(ViewId::Login), nullptr);
  const std::string log = testing::internal::GetCapturedStderr();
  EXPECT_NE(log.find("MAP_UI_VIEW"), std::string::npos);
  EXPECT_NE(log.find("[LOGIN_VIEW] was not located"), std::string::npos);
}

TEST_F(Views, MessagesWaitForTheirTurnAndAreAnsweredOnce) {
  const auto first = ShowMessage({.Text = "Delete it?", .Ok = "Yes", .Cancel = "No"});
  const auto second = ShowMessage({.Text = "Really?", .Ok = "Yes"});
  game.Run(1);
  auto* popup = views->GetView<PlaceholderPopup>();
  ASSERT_NE(popup, nullptr);
  popup->ClosePopup(true);
  game.Frames(3);
  EXPECT_TRUE(first.Result());
  EXPECT_FALSE(second.Done());
  // The same popup now shows the second message, so this is its answer: no. The tap that follows
  // comes too late to change it.
  popup->ClosePopup(false);
  popup->ClosePopup(true);  // a second tap while the popup fades out
  game.Run(1);
  EXPECT_FALSE(second.Result());
  EXPECT_EQ(Shown(), 0);
}

TEST_F(Views, ANoticeHoldsUpNoQuestionAndIsTakenDownAlone) {
  const engine::TaskSource<bool> notice;
  ShowMessage({.Text = "One moment", .ShowsSpinner = true}, notice);
  game.Run(1);
  const auto question = ShowMessage({.Text = "Delete it?", .Ok = "Yes", .Cancel = "No"});
  game.Frames(5);
  // Setting the notice's source takes the notice down from outside; the question must remain open
  // and unanswered.
  notice.Set(false);
  game.Run(1);
  ASSERT_FALSE(question.Done());
  views->GetView<PlaceholderPopup>()->ClosePopup(true);
  game.Run(1);
  EXPECT_TRUE(question.Result());
  EXPECT_EQ(Shown(), 0);
}

TEST_F(Views, AMessageAnsweredWhileItComesInMakesRoomForTheNext) {
  const auto first = ShowMessage({.Text = "Delete it?", .Ok = "Yes"});
  const auto second = ShowMessage({.Text = "Really?", .Ok = "Yes"});
  game.Frames(5);
  // After five frames the first message is still coming in. This answer belongs to it alone, and
  // the second needs one of its own.
  views->GetView<PlaceholderPopup>()->ClosePopup(true);
  game.Run(1);
  EXPECT_TRUE(first.Result());
  ASSERT_FALSE(second.Done()) << "nobody has seen it yet";
  views->GetView<PlaceholderPopup>()->ClosePopup(true);
  game.Run(1);
  EXPECT_TRUE(second.Result());
  EXPECT_EQ(Shown(), 0);
}

TEST_F(Views, TheBackKeyLeadsHomeFromAPageWhoseFileIsDamaged) {
  engine::assets->AddText("bare", R"({"type": "Template", "root": {"components": [{"type": "TestUnrulyView"}]}})");
  engine::assets->AddText("idle", R"({"type": "Template", "root": {"components": [{"type": "TestUnrulyView"}],
      "children": [{"extends": "ui/kit/page", "name": "Page"}]}})");
  Use("damaged", R"(
      {"UIViewId": "MAIN_HUB_UI_VIEW", "ViewMode": "Primary", "Prefab": "plain"},
      {"UIViewId": "GEAR_MENU_UI_VIEW", "ViewMode": "Page", "Prefab": "bare"},
      {"UIViewId": "CHARACTER_HUB_UI_VIEW", "ViewMode": "Page", "Prefab": "idle"},
      {"UIViewId": "DAILY_QUESTS_UI_VIEW", "ViewMode": "Page", "Prefab": "bare"})");
  const UIView* const hub = Load(ViewId::MainHub);
  // GearMenu has no page frame at all, CharacterHub has one whose button is tied to nothing, and
  // DailyQuests throws in OnBackPressed before it reaches the base class. The key has to lead home
  // in each case.
  for (const auto& [page, damage] : {std::pair(ViewId::GearMenu, "it has no back button"),
                                     std::pair(ViewId::CharacterHub, "its back button does nothing"),
                                     std::pair(ViewId::DailyQuests, "the key fails")}) {
    Load(page);
    EXPECT_FALSE(hub->HasFocus());
    PressKey(engine::Key::Escape);
    EXPECT_TRUE(hub->HasFocus()) << damage;
  }
}

TEST_F(Views, TheBackKeyAnswersAMessageWithNoWhereThePlayerMaySayNo) {
  const auto notice = ShowMessage({.Text = "Coming soon", .Ok = "All right", .TapToClose = true});
  game.Run(0.5);
  PressKey(engine::Key::Escape);
  EXPECT_TRUE(notice.Done());
  const auto hint = ShowMessage({.Text = "Not enough yet", .TapToClose = true});
  game.Run(0.5);
  PressKey(engine::Key::Enter);
  EXPECT_TRUE(hint.Done()) << "Enter does the same where there is no button";
  // An Ok button without TapToClose means that no is not on offer, so Escape leaves the message
  // open.
  const auto demand = ShowMessage({.Text = "Update the game", .Ok = "Update"});
  PressKey(engine::Key::Escape);
  EXPECT_FALSE(demand.Done());
}

TEST_F(Views, AMessageThatIsSweptAwayMeansNo) {
  const auto answer = ShowMessage({.Text = "Delete it?", .Ok = "Yes"});
  game.Run(1);
  views->RemoveAllLoadedViews();
  game.Run(1);
  // Whoever waits for the answer gets false instead of waiting for ever.
  EXPECT_FALSE(answer.Result());
}

// The path must lead from the view to an object that has a Button.
void Press(const UIView& view, std::string_view path) { view.Owner().Child(path)->Find<engine::Button>()->Click(); }

TEST_F(Views, TutorialMessagesCannotBeTappedAwayAtOnce) {
  Load(ViewId::MainHub);
  UIView* popup = Load(ViewId::GenericFtue);
  // The popup was asked for about a second ago, and the tap is ignored; after three seconds more
  // the same tap closes it.
  Press(*popup, "Outside");
  game.Run(1);
  EXPECT_EQ(Shown(), 2);
  game.Run(2);
  Press(*popup, "Outside");
  game.Run(1);
  EXPECT_EQ(Shown(), 1);
}

TEST_F(Views, AQuestionIsAnsweredOnceThoughTwoButtonsArePressed) {
  auto* popup = dynamic_cast<ConfirmationMessagePopup*>(Load(ViewId::ConfirmationPopup));
  std::vector<bool> answers;
  popup->ResponseProvided.Add([&](bool yes) { answers.push_back(yes); });
  Press(*popup, "Popup/Buttons/Yes");
  // No frame runs between the two clicks, so the popup itself must drop the second.
  Press(*popup, "Popup/Buttons/No");
  EXPECT_EQ(answers, std::vector{true});
}

TEST_F(Views, AreAlsoFoundByTheirLabel) {
  engine::assets->AddText("stall", R"({"type": "Template", "labels": ["fair"], "root": {"name": "Stall"}})");
  engine::assets->AddText("fair", R"({"type": "Template", "root": {"components": [
      {"type": "UIViewController", "AssetReferenceLabel": ["fair"]},
      {"type": "LoadViewWithLabel", "AssetLabelReference": "fair"}]}})");
  const engine::SceneObject& fair = engine::Instantiate(*engine::assets->Find<engine::SceneObject>("fair"));
  game.Run(0.1);
  fair.Find<LoadViewWithLabel>()->LoadView();
  game.Run(0.1);
  EXPECT_TRUE(engine::scenes->FindByName("Stall(Clone)"));
  // The controller takes down what LoadViewWithLabel was asked to bring in; both name the same
  // label.
  fair.Find<UIViewController>()->UnloadUIView();
  game.Run(0.1);
  EXPECT_FALSE(engine::scenes->FindByName("Stall(Clone)"));
}

TEST_F(Views, OpenAndCloseByButtonsWithoutCode) {
  engine::assets->AddText("opener", R"({"type": "Template", "root": {"components": [
      {"type": "UIViewOpener", "OpenableUIViewId": "OPTIONS_UI_VIEW"}]}})");
  auto& opener = *engine::Instantiate(*engine::assets->Find<engine::SceneObject>("opener")).Find<UIViewOpener>();
  opener.ShowUIView();
  game.Run(1);
  EXPECT_TRUE(views->ViewHasFocus(ViewId::Options));
  Load(ViewId::TalentPopup);
  // Like PopDownTo: false closes what lies above Options, true closes Options as well.
  opener.HideUI(false);
  game.Run(1);
  EXPECT_TRUE(views->ViewHasFocus(ViewId::Options));
  opener.HideUI(true);
  game.Run(1);
  EXPECT_EQ(Shown(), 0);
}

// This program, like the players' one, has neither the classes of the tools nor those of the samples.
TEST(ViewCatalog, NamesNoScreenThatOnlyDevelopersHave) {
  const engine::TestGame game;
  const auto log = LogWatch::Start();
  // Finding the catalogue is not enough; the log must stay empty too, since a complaint about its
  // contents would appear there.
  EXPECT_NE(engine::assets->Find<UIViewCatalog>("ui/view_catalog"), nullptr);
  engine::SetLogHandler(nullptr);
  EXPECT_EQ(log->Lines, std::vector<std::string>());
}

}  // namespace
