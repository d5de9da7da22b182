#pragma once
#include "engine/routines/task.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// Over the first steps of a run: something for a video. It asks for no answer, and leaves when its time is up.
class VideoOfferView : public UIView {
 public:
  static void Describe(TypeBuilder<VideoOfferView>& type);
  // How long that place offers its video now. 0: not at all, such as to new players, or while there is no video.
  static float SecondsOf(std::string_view placement);

  void OnUpdate() override;
  void Leave();

  Event<> PauseWanted;  // of the run below: by the back key, or so that the player finds back from a video

 protected:
  explicit VideoOfferView(std::string_view placement) : placement_(placement) {}
  void Begin(float seconds);  // of the game
  virtual void GiveReward() = 0;  // once the video was seen to its end

 private:
  void ShowAd() { Watch(); }
  Task<> Watch();
  void OnBackPressed() override { PauseWanted(); }

  std::string placement_;
  Ref<engine::CanvasGroup> Offer_;  // hidden while the game stands still, as for cards or the pause menu
  Ref<Image> TimerImage_;
  Ref<Button> ShowAdButton_;
  float duration_ = 0, timeRemaining_ = 0;
  bool isWatching_ = false;  // the time stands still meanwhile
};

}  // namespace Vantor::UI
