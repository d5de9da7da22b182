#pragma once
#include "engine/data/data_asset.h"
#include "engine/routines/task.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::FTUE {

// An animated picture that is played like a video.
class VideoClip final : public DataAsset {
 public:
  static void Describe(TypeBuilder<VideoClip>& type);

  Ref<SceneObject> Picture;  // a template that fills the screen and animates itself, during a pause, too
  float Duration = 0;  // seconds
};

// Plays one clip and closes itself at the end.
class FullscreenVideoView final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<FullscreenVideoView>& type);
  // Done at the end of the clip, or when the view is closed before; without a clip at once.
  Task<> PlayVideo(Ref<VideoClip> clip);

  void OnUpdate() override;
  void OnDisable() override { ended_.Set(); }

 private:
  void OnBackPressed() override {}
  void End();

  Ref<SceneObject> Screen_;  // parent of the picture

  TaskSource<> ended_;
  float left_ = 0;  // seconds until the end
};

}  // namespace Vantor::FTUE
