#pragma once
#include "game/level/account_level_views.h"
#include "game/perks/choice/perk_option_widget.h"
#include "game/ui/framework/view_id.h"
#include "run/flow/whole_run.h"
#include "track/player/road_player.h"

namespace Vantor {

// Plays whole runs: the road, perk choices, offers to get up, and the way to the next run.
class RunPlayer {
 public:
  enum Skill { Sleeps, Plays, IsCareful };
  static constexpr const char* Names[] = {"sleeps", "plays", "is careful"};

  RunPlayer(Skill skill, int seed)
      : skill_(skill), chance_(seed), road_(WholeRun::Runner(), skill == Plays ? 0.15f : 0, seed) {
    road_.LikesCoins = skill == IsCareful;
  }

  int LooksAwayAfter = 6000;  // metres; stops steering then, so that the run ends

  // To be called before each frame of a run.
  void Think() {
    const bool isRunning = Time::Scale() > 0 && WholeRun::Runner().TrackLaneFollower();
    if (isRunning && skill_ != Sleeps && IRunnerGameLifetime::CurrentRunMeters() < LooksAwayAfter) road_.Think();
    if (chance_.Unit() < 0.02) AnswerPopup();
  }

  // Closes the views that lie over the hub.
  static void LeaveForRun(WholeRun& game) {
    const auto views = [] { return &WholeRun::Service<UI::UIManager>(); };
    ASSERT_TRUE(game.Comes([&] {
      const UI::ViewId top = views()->GetViewIdWithFocus();
      if (top == UI::ViewId::MainHub) return WholeRun::View<Hub::MainHubUIView>()->Shown();
      if (top == UI::ViewId::LevelUp) game.Press(*views()->GetView(top), "ContinueButton");
      if (top == UI::ViewId::AccountLevel) game.Press(*views()->GetView(top), "Page/Back");
      if (top == UI::ViewId::RewardsPopup) game.Play("0 key escape");
      return false;
    })) << "the hub is under view "
        << static_cast<int>(views()->GetViewIdWithFocus());
  }

 private:
  void AnswerPopup() {
    using namespace UI;
    if (auto* const menu = WholeRun::View<PauseMenu>(); menu && menu->HasFocus()) {
      WholeRun::Click(*menu, "PausePanel/ResumeButton");
    }
    if (auto* const offer = WholeRun::View<SaveMePopup>(); offer && offer->HasFocus()) {
      const bool goesOn = skill_ != Sleeps && chance_.Unit() < 0.7;
      WholeRun::Click(*offer, goesOn ? "PopupRoot/ReviveButton" : "PopupRoot/Others/EndRunButton");
    }
    if (const auto* const card = scenes->FindAny<PerkChoice::PerkOptionWidget>()) {
      card->Owner().FindInChildren<Button>()->Click();
    }
  }

  Skill skill_;
  engine::Random chance_;
  RoadPlayer road_;
};

}  // namespace Vantor
