#pragma once
#include <functional>
#include <nlohmann/json_fwd.hpp>

#include "engine/input/input.h"
#include "engine/routines/task.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// Offers something for a video during the first steps of a run. The offer disappears by itself after some seconds; one
// without a timer stays until its button is pressed.
class VideoOfferView : public UIView {
 public:
  static void Describe(TypeBuilder<VideoOfferView>& type);
  // Seconds for which that place offers its video now. 0: no timer, as for new players or if no video is ready.
  static float SecondsOf(std::string_view placement);

  void OnUpdate() override;
  void Take();  // as a tap on the button, if the player sees it
  void Leave();

  Event<> PauseWanted;  // by the back key
  Event<> VideoClosed;  // watched or not

 protected:
  explicit VideoOfferView(std::string_view placement) : placement_(placement) {}
  void Begin(float seconds);  // `seconds` of game time; 0: without a timer
  // Makes the request that books the reward, for Ads::WatchVideo. Empty if the reward counts only in this run.
  virtual std::function<nlohmann::ordered_json()> RewardRequest() const { return {}; }
  virtual void GiveReward() = 0;  // called after the video was watched to the end

 private:
  void ShowAd() { Watch(); }
  void ShowKey();  // on the button, to those who play with keys or a gamepad
  Task<> Watch();
  void TakeReward();
  void OnBackPressed() override { PauseWanted(); }

  std::string placement_;
  Ref<engine::CanvasGroup> Offer_;  // hidden while the game is paused, as during perk choices and the pause menu
  Ref<Image> TimerImage_;
  Ref<Button> ShowAdButton_;
  InputDevice device_ = InputDevice::Touchscreen;  // the device whose key the button shows
  float duration_ = 0, timeRemaining_ = 0;
  bool isTimerRunning_ = false;
  bool isWatching_ = false;  // true while the video is running; the remaining time stays the same
  bool isEarned_ = false;
};

}  // namespace Vantor::UI
