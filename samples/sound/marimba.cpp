/*
 * Builds a playable row of bars from written notes and sounds them from a single clip. OnStart
 * turns the notes into frequencies and lays out a bar for each; both lists share one index. A
 * touch or drag is mapped to such an index, and Strike then sets pitch and pan, plays the clip and
 * makes the bar bounce.
 */
#include "samples/sound/marimba.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/notes.h"
#include "engine/log/log.h"
#include "engine/objects/scene_object.h"
#include "engine/tweens/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"

namespace samples {

using namespace engine;

void Marimba::Describe(TypeBuilder<Marimba>& type) {
  type.Field("Notes", &Marimba::notes_).Field("Bar", &Marimba::bar_).Field("Source", &Marimba::source_);
}

void Marimba::OnStart() {
  for (const WrittenNote& note : ReadNotes(notes_).Notes) frequencies_.push_back(note.Frequency);
  const auto count = static_cast<float>(frequencies_.size());
  if (!bar_ || !bar_->Find<RectTransform>()) return LogError(Name() + " has no bar that can lie on a canvas", this);
  for (float i = 0; i < count; ++i) {
    SceneObject& bar = Instantiate(*bar_, &Owner());
    auto& rectangle = *bar.Find<RectTransform>();
    const float high = 1 - 0.45f * i / count;  // shorter bars sound higher
    // Anchors are fractions of the parent, so the bars fill its width at any size. Of 8 bars, the
    // last spans 7/8 to 1 across and is about 0.61 high, centred on the middle.
    rectangle.SetAnchorMin({i / count, 0.5f - high / 2});
    rectangle.SetAnchorMax({(i + 1) / count, 0.5f + high / 2});
    bars_.push_back(&bar);
  }
}

int Marimba::BarAt(Vec2 point) const {
  const auto& rectangle = *Owner().Find<RectTransform>();
  const float across = (rectangle.LocalPoint(point).x - rectangle.Rect().Min.x) / rectangle.Width();
  const int count = std::max(static_cast<int>(bars_.size()), 1);
  // With 8 bars, 0.6 of the way across gives 4.8, hence bar 4. The clamp brings points beyond the
  // edges to the end bars: exactly 1 gives 8, hence 7.
  return std::clamp(static_cast<int>(across * static_cast<float>(count)), 0, count - 1);
}

void Marimba::OnPointerDown(const PointerEvent& event) { Strike(BarAt(event.Position)); }

void Marimba::OnDrag(const PointerEvent& event) {
  // Strikes on entering another bar, so a finger moving within one bar does not repeat its note.
  if (BarAt(event.Position) != struck_) Strike(BarAt(event.Position));
}

void Marimba::Strike(int bar) {
  struck_ = bar;
  const auto index = static_cast<std::size_t>(bar);
  // The ratio to the clip's own C4, 261.6256 Hz: an A4 of 440 Hz plays at about 1.68 times the
  // speed.
  source_->Pitch = frequencies_[index] / 261.6256f;
  // Lower bars sound from the left. With 8 bars the pan goes from -0.7 for the first to 0.525 for
  // the last.
  source_->Pan = 1.4f * (static_cast<float>(bar) / static_cast<float>(bars_.size()) - 0.5f);
  source_->PlayOneShot(source_->Clip);
  PunchScale(*bars_[index], {0.12f, -0.08f, 0}, 0.25f, 4);
}

}  // namespace samples
