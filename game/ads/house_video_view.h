#pragma once
#include "engine/routines/task.h"
#include "engine/ui/label.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::Ads {

// The three lands, one after the other, each slowly coming nearer with its music.
class HouseVideoView final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<HouseVideoView>& type);
  Task<bool> Watched() const { return watched_.Get(); }  // true: to its end

  void OnUpdate() override;
  void OnDisable() override { watched_.Set(false); }  // unless it has ended

 private:
  void ShowLand(int index);
  void End(bool isSeen);
  void CloseEarly() { End(false); }
  void OnBackPressed() override { CloseEarly(); }

  float Duration_ = 6;  // seconds, of all lands
  Ref<SceneObject> Lands_;  // its children: each with a CanvasGroup and the SoundSource of its music
  Ref<Label> SecondsLeft_;

  TaskSource<bool> watched_;
  float passed_ = 0;  // seconds
  int land_ = -1;  // that is shown
};

}  // namespace Vantor::Ads
