#pragma once
#include "engine/data/data_asset.h"
#include "engine/routines/task.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::FTUE {

// A film made of the game's own pictures.
class VideoClip final : public DataAsset {
 public:
  static void Describe(TypeBuilder<VideoClip>& type);

  Ref<SceneObject> Picture;  // a template that fills the screen and moves by itself, also in a pause
  float Duration = 0;  // seconds
};

// Shows one film, and closes with its end.
class FullscreenVideoView final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<FullscreenVideoView>& type);
  Task<> PlayVideo(Ref<VideoClip> clip);  // done at its end, or when the view goes before

  void OnUpdate() override;
  void OnDisable() override { ended_.Set(); }

 private:
  void OnBackPressed() override {}

  Ref<SceneObject> Screen_;  // carries the picture

  TaskSource<> ended_;
  float left_ = 0;  // seconds
};

}  // namespace Vantor::FTUE
