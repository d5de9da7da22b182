/*
 * Shows a clip by placing its picture under the view's screen object and counting its duration
 * down, until End completes the task from PlayVideo and closes the view.
 */
#include "game/tutorial/lessons/fullscreen_video_view.h"

#include "engine/loop/time.h"

namespace Vantor::FTUE {

void VideoClip::Describe(TypeBuilder<VideoClip>& type) {
  type.Field("Picture", &VideoClip::Picture).Field("Duration", &VideoClip::Duration);
}

void FullscreenVideoView::Describe(TypeBuilder<FullscreenVideoView>& type) {
  type.Base<UIView>().Field("Screen", &FullscreenVideoView::Screen_);
}

Task<> FullscreenVideoView::PlayVideo(Ref<VideoClip> clip) {
  if (!clip) {
    End();
    return ended_.Get();
  }
  left_ = clip->Duration;
  if (clip->Picture) Instantiate(*clip->Picture, Screen_.Get());
  return ended_.Get();
}

void FullscreenVideoView::OnUpdate() {
  UIView::OnUpdate();
  // With left_ still 0 this ends at once, so PlayVideo must come before the first update.
  if (!ended_.Done() && (left_ -= Time::UnscaledDelta()) <= 0) End();
}

void FullscreenVideoView::End() {
  ended_.Set();
  Close();
}

}  // namespace Vantor::FTUE
