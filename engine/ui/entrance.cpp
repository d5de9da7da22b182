/*
 * Animates how an object appears and leaves, in one of three styles. Each start kills the sequence
 * in playing_ and begins a new one on unscaled time, so a single animation runs at once. Enter
 * sets the starting look at once and then adds the tweens towards the normal one; Leave fades the
 * group out and marks the object as left, which the next Enter needs to find the right size.
 */
#include "engine/ui/entrance.h"

#include <utility>

#include "engine/ui/canvas_group.h"
#include "engine/ui/rect_transform.h"

namespace engine {

static constexpr std::pair<std::string_view, EntranceStyle> StyleNames[] = {
    {"Popup", EntranceStyle::Popup}, {"Page", EntranceStyle::Page}, {"Toast", EntranceStyle::Toast}};
static EnumNames<EntranceStyle> NamesOf(EntranceStyle) { return StyleNames; }

static constexpr int MostFollowers = 16;  // further items are below the edge of the screen

void Entrance::Describe(TypeBuilder<Entrance>& type) {
  type.Field("Style", &Entrance::style_).Field("Crest", &Entrance::crest_).Field("List", &Entrance::list_);
}

CanvasGroup& Entrance::Group() const {
  auto* group = Owner().Find<CanvasGroup>();
  return group ? *group : Owner().Add<CanvasGroup>();
}

// Moves the object away, and animates it back to its place.
static Tween ComeFrom(SceneObject& object, Vec2 away, float seconds, Ease ease) {
  auto* found = object.Find<RectTransform>();
  RectTransform& rectangle = found ? *found : object.Add<RectTransform>();
  // The present position is taken as the goal, so it has to be read before the object is moved
  // away.
  const Vec2 place = rectangle.AnchoredPosition();
  rectangle.SetAnchoredPosition(place + away);
  return MoveTo(rectangle, place, seconds).SetEase(ease);
}

Tween Entrance::Enter() {
  playing_.Kill(true);
  playing_ = StartSequence(this);
  playing_.SetUnscaled();
  SceneObject& object = Owner();
  CanvasGroup& group = Group();
  // After Leave the scale may still be the shrunken one, so the size from before is kept. Reading
  // it again would make a popup smaller each time: 1, then 0.94, then 0.88.
  if (!std::exchange(hasLeft_, false)) size_ = object.LocalScale().x;
  group.SetAlpha(0);
  switch (style_) {
    case EntranceStyle::Popup:
      object.SetLocalScale(Vec3(0.85f * size_));
      playing_.Append(ScaleTo(object, 1.03f * size_, 0.18f).SetEase(Ease::OutQuad))
          .Join(FadeTo(group, 1, 0.12f))
          .Append(ScaleTo(object, size_, 0.1f).SetEase(Ease::InOutSine));
      if (crest_) {
        crest_->SetLocalScale(Vec3(0));
        // Ends at 0.28 seconds, together with the 0.18 and 0.1 of the popup itself.
        playing_.Insert(0.06f, ScaleTo(*crest_, 1, 0.22f).SetEase(Ease::OutBack));
      }
      break;
    case EntranceStyle::Page:
      playing_.Append(ComeFrom(object, {0, -160}, 0.25f, Ease::OutCubic)).Join(FadeTo(group, 1, 0.15f));
      LetListCome();
      break;
    case EntranceStyle::Toast:
      playing_.Append(ComeFrom(object, {0, 96}, 0.22f, Ease::OutBack)).Join(FadeTo(group, 1, 0.12f));
      break;
  }
  return playing_;
}

Tween Entrance::EnterAtScale(float scale) {
  playing_.Kill(true);
  Owner().SetLocalScale(Vec3(scale));
  return Enter();
}

Tween Entrance::EnterOnPage() {
  playing_.Kill(true);
  playing_ = StartSequence(this);
  playing_.SetUnscaled();
  // The page itself stands still and fully visible; only the items of its list come in.
  Group().SetAlpha(1);
  LetListCome();
  return playing_;
}

// Adds to the sequence in playing_, so the caller has to start that first.
void Entrance::LetListCome() {
  if (!list_) return;
  int place = 0;
  list_->EachChild([&](SceneObject& child) {
    if (place >= MostFollowers || !child.ActiveItself()) return;
    child.SetLocalScale(Vec3(0.9f));
    // Only active items count, so hidden ones leave no gap in time. The first starts at 0.08
    // seconds, the third at 0.14 and the sixteenth, the last, at 0.53.
    playing_.Insert(0.08f + 0.03f * static_cast<float>(place++), ScaleTo(child, 1, 0.2f).SetEase(Ease::OutBack));
  });
}

Tween Entrance::Leave() {
  playing_.Kill(true);
  playing_ = StartSequence(this);
  playing_.SetUnscaled();
  const float seconds = style_ == EntranceStyle::Page ? 0.15f : style_ == EntranceStyle::Popup ? 0.14f : 0.12f;
  playing_.Append(FadeTo(Group(), 0, seconds));
  if (style_ == EntranceStyle::Popup) playing_.Join(ScaleTo(Owner(), 0.94f * size_, seconds));
  hasLeft_ = true;
  return playing_;
}

void Entrance::OnDisable() { playing_.Kill(true); }

}  // namespace engine
