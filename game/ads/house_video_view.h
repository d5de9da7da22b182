#pragma once
#include "engine/routines/task.h"
#include "engine/ui/label.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::Ads {

// A video made of the game's three lands, shown one after another with their music while the camera slowly approaches.
class HouseVideoView final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<HouseVideoView>& type);
  Task<bool> Watched() const { return watched_.Get(); }  // whether the player watched the video to the end

  void OnUpdate() override;
  void OnDisable() override { watched_.Set(false); }  // has no effect if the video ended before

 private:
  void ShowLand(int index);
  void End(bool isSeen);
  void CloseEarly() { End(false); }
  void OnBackPressed() override { CloseEarly(); }

  float Duration_ = 6;  // seconds for all lands together
  Ref<SceneObject> Lands_;  // each child is a land with a CanvasGroup and the SoundSource of its music
  Ref<Label> SecondsLeft_;

  TaskSource<bool> watched_;
  float passed_ = 0;  // seconds
  int land_ = -1;  // index of the visible land
};

}  // namespace Vantor::Ads
