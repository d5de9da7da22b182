/*
 * Moves the owner's camera to where the wanted virtual camera is, with a blend after each change.
 * Place does the work: on a new camera it calls Switch, which puts the one before into former_
 * with its last state and its blend. former_ runs from the oldest to the newest, and Place mixes
 * along that row and ends at the live camera. A blend can therefore be interrupted by another
 * without a jump.
 */
#include "engine/cameras/camera_director.h"

#include <algorithm>

#include "engine/cameras/camera_rig.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/camera.h"
#include "engine/scenes/scenes.h"
#include "engine/tweens/ease.h"

namespace engine {

static constexpr std::pair<std::string_view, BlendStyle> StyleNames[] = {
    {"Cut", BlendStyle::Cut},         {"EaseInOut", BlendStyle::EaseInOut}, {"EaseIn", BlendStyle::EaseIn},
    {"EaseOut", BlendStyle::EaseOut}, {"HardIn", BlendStyle::HardIn},       {"HardOut", BlendStyle::HardOut},
    {"Linear", BlendStyle::Linear},   {"Custom", BlendStyle::Custom}};
EnumNames<BlendStyle> NamesOf(BlendStyle) { return StyleNames; }

void CameraBlend::Describe(TypeBuilder<CameraBlend>& type) {
  type.Field("Style", &CameraBlend::Style)
      .Field("Seconds", &CameraBlend::Seconds)
      .Field("Custom", &CameraBlend::Custom);
}
void CameraBlends::Line::Describe(TypeBuilder<Line>& type) {
  type.Field("From", &Line::From).Field("To", &Line::To).Field("Blend", &Line::Blend);
}
void CameraBlends::Describe(TypeBuilder<CameraBlends>& type) { type.Field("Lines", &CameraBlends::Lines); }
void CameraDirector::Describe(TypeBuilder<CameraDirector>& type) {
  type.Field("DefaultBlend", &CameraDirector::DefaultBlend)
      .Field("CustomBlends", &CameraDirector::CustomBlends)
      .Field("Unscaled", &CameraDirector::Unscaled);
}

float CameraBlend::At(float share) const {
  switch (Style) {
    case BlendStyle::Cut: return 1;
    case BlendStyle::EaseInOut: return Eased(Ease::InOutQuad, share);
    case BlendStyle::EaseIn: return Eased(Ease::InQuad, share);
    case BlendStyle::EaseOut: return Eased(Ease::OutQuad, share);
    case BlendStyle::HardIn: return Eased(Ease::InQuart, share);
    case BlendStyle::HardOut: return Eased(Ease::OutQuart, share);
    case BlendStyle::Linear: return std::clamp(share, 0.f, 1.f);
    // A custom curve need not end at 1; from the end of the blend on it counts as 1.
    case BlendStyle::Custom: return share < 1 ? Custom.At(share) : 1;
  }
  return 1;
}

// Shake is blended apart from the pose and added only at the end of Place, so aiming at a target
// in view works from the steady position.
static CameraState Mix(const CameraState& from, const CameraState& to, float share) {
  return {.Position = Lerp(from.Position, to.Position, share),
          .Rotation = Slerp(from.Rotation, to.Rotation, share),
          .FieldOfView = Lerp(from.FieldOfView, to.FieldOfView, share),
          .Shake = Lerp(from.Shake, to.Shake, share),
          .ShakeRotation = Lerp(from.ShakeRotation, to.ShakeRotation, share)};
}

// The turn between looking straight at the target and the given rotation; no turn at all if the
// target is dead centre. LookRotation times this gives the rotation back.
static Quat RotationAside(const SceneObject& target, Vec3 eye, Quat rotation) {
  return glm::inverse(LookRotation(target.Position() - eye)) * rotation;
}

void CameraDirector::OnEnable() { cameraRig->directors_.push_back(this); }
void CameraDirector::OnDisable() {
  std::erase(cameraRig->directors_, Ref<CameraDirector>(this));
  // With live_ empty, the next Place goes through Switch even for the same camera.
  live_ = nullptr;
  former_.clear();
}

// Cameras that are still blending out count as live too.
bool CameraDirector::IsLive(const VirtualCamera& camera) const {
  return live_.Get() == &camera || std::any_of(former_.begin(), former_.end(),
                                               [&](const Former& former) { return former.Camera.Get() == &camera; });
}
Camera* CameraDirector::OutputCamera() const { return Owner().Find<Camera>(); }

CameraBlend CameraDirector::BlendBetween(const VirtualCamera& from, const VirtualCamera& to) const {
  if (CustomBlends) {
    const auto fits = [](const std::string& name, const VirtualCamera& camera) {
      return name == "*" || name == camera.Name();
    };
    for (const CameraBlends::Line& line : CustomBlends->Lines) {
      // The first line that fits wins, so lines with names must stand before those with "*".
      if (fits(line.From, from) && fits(line.To, to)) return line.Blend;
    }
  }
  return DefaultBlend;
}

void CameraDirector::Switch(VirtualCamera& to) {
  // The former camera may be destroyed by now: its name no longer matters, but the blend starts from its last picture.
  // If its whole scene is gone, that picture shows another place, and there is no blend.
  VirtualCamera* from = live_.Get();
  const CameraBlend blend = from ? BlendBetween(*from, to) : DefaultBlend;
  // Has to come before live_ and former_ change, as IsLive reads both. A camera that is still
  // blending out keeps its state, so returning to it does not make it jump.
  if (!IsLive(to)) to.Reset();
  // showing_ is false until the first picture, so that one appears without a blend. The check of
  // Seconds also keeps Place from dividing by 0.
  if (!showing_ || !liveScene_ || blend.Style == BlendStyle::Cut || blend.Seconds <= 0) {
    former_.clear();
  } else {
    Former& left = former_.emplace_back(live_, liveState_, blend);
    left.InView = KeepsInView;
    // Measured from the pose now on screen, which may be in the middle of a blend, so the target
    // starts from where it is seen.
    if (KeepsInView) left.Aside = RotationAside(*KeepsInView, Owner().Position(), Owner().Rotation());
  }
  live_ = &to;
  liveScene_ = to.Owner().Scene();
  to.FindExtensions();
  // from is null if there was no camera before or it has been destroyed.
  for (CameraExtension* extension : to.extensions_) extension->OnTransitionFrom(from);
}

void CameraDirector::Place(VirtualCamera* wanted, float seconds) {
  if (!wanted) return;  // without an active camera the picture stays
  if (live_.Get() != wanted) Switch(*wanted);
  wanted->Compute(seconds);
  liveState_ = wanted->State();
  showing_ = true;

  CameraState shown;
  for (std::size_t i = 0; i < former_.size(); ++i) {
    Former& former = former_[i];
    // A former camera that is gone or switched off stays at its last state; the others keep moving
    // while they fade.
    if (former.Camera && former.Camera->ActiveAndEnabled()) {
      former.Camera->Compute(seconds);
      former.State = former.Camera->State();
    }
    former.Time += seconds;
  }
  // Searches from the newest back. If the second of three blends is over, it goes together with
  // the first, and the third remains. If none is over, base() is the beginning and nothing is
  // erased.
  const auto over =
      std::find_if(former_.rbegin(), former_.rend(), [](const Former& f) { return f.Time >= f.Blend.Seconds; });
  former_.erase(former_.begin(), over.base());  // pictures from before a finished blend are covered
  if (!former_.empty()) shown = former_.front().State;
  // With A and B in former_ and C live, A is mixed towards B by A's blend, and the result towards
  // C by B's.
  for (std::size_t i = 0; i < former_.size(); ++i) {
    const CameraState& next = i + 1 < former_.size() ? former_[i + 1].State : liveState_;
    const Former& left = former_[i];
    const float share = left.Blend.At(left.Time / left.Blend.Seconds);
    shown = Mix(shown, next, share);
    if (left.InView) {
      const Quat aside = Slerp(left.Aside, RotationAside(*left.InView, next.Position, next.Rotation), share);
      // Replaces the mixed rotation: it aims from the mixed position at the target and adds the
      // offset, which goes from the old one to that of the next camera. The target thus glides
      // across the picture instead of swinging out of it.
      shown.Rotation = LookRotation(left.InView->Position() - shown.Position) * aside;
    }
  }
  if (former_.empty()) shown = liveState_;

  // The shake's rotation is multiplied from the right, so it acts about the camera's own axes.
  Owner().SetPose(shown.Position + shown.Shake, shown.Rotation * shown.ShakeRotation);
  if (Camera* camera = OutputCamera()) camera->FieldOfView = shown.FieldOfView;
}

}  // namespace engine
