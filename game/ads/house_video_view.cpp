/*
 * Plays a slideshow of the children of Lands_ in unscaled time, so it goes on while the game's
 * time stands still. OnUpdate derives the land to show from the time passed, and ShowLand is
 * called only when that index changes. The first result given to watched_ decides whether the
 * video counts as seen.
 */
#include "game/ads/house_video_view.h"

#include "engine/audio/sound_source.h"
#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "framework/objects/part_of.h"

namespace Vantor::Ads {

void HouseVideoView::Describe(TypeBuilder<HouseVideoView>& type) {
  type.Base<UIView>()
      .Field("Duration", &HouseVideoView::Duration_)
      .Field("Lands", &HouseVideoView::Lands_)
      .Field("SecondsLeft", &HouseVideoView::SecondsLeft_)
      .Operation("CloseEarly", &HouseVideoView::CloseEarly);
}

void HouseVideoView::OnUpdate() {
  UIView::OnUpdate();
  if (watched_.Done()) return;
  passed_ += Time::UnscaledDelta();
  if (passed_ >= Duration_) return End(true);
  SecondsLeft_->SetText(Format("{0}", CeilToInt(Duration_ - passed_)));
  // With the default 6 seconds and three lands, 4.5 seconds passed give 4.5 / 6 * 3 = 2.25, so
  // land 2.
  const int land = FloorToInt(passed_ / Duration_ * static_cast<float>(Lands_->ChildCount()));
  if (land != land_) ShowLand(land);
}

void HouseVideoView::ShowLand(int index) {
  constexpr float Blends = 0.6f, Nearer = 1.12f;  // seconds; final scale of the picture
  // On the first call land_ is still -1 and no music has to stop. A former land stays active while
  // the next one fades in.
  if (const SceneObject* const former = Lands_->Child(land_)) PartOf<SoundSource>(*former).Stop();
  land_ = index;
  SceneObject& land = *Lands_->Child(index);
  land.SetActive(true);
  PartOf<SoundSource>(land).Play();
  FadeTo(PartOf<CanvasGroup>(land), 1, index == 0 ? 0 : Blends).SetUnscaled();
  ScaleTo(land, Nearer, Duration_).SetEase(Ease::Linear).SetUnscaled();
}

void HouseVideoView::End(bool isSeen) {
  if (watched_.Done()) return;
  // Set before Close, because OnDisable would otherwise be first and report false for a video seen
  // to its end.
  watched_.Set(isSeen);
  Close();
}

}  // namespace Vantor::Ads
