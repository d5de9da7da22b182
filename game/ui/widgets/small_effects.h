#pragma once
#include <vector>

#include "engine/math/curve.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/material.h"
#include "engine/tweens/tween.h"
#include "game/names.h"

namespace engine {
class Image;
class Label;
class ScrollView;
}  // namespace engine

namespace Vantor::UI {

// Fades its image in whenever that is switched on, also in a pause.
class FadeInOnEnable final : public Component {
 public:
  static void Describe(TypeBuilder<FadeInOnEnable>& type);
  void OnCreate() override;
  void OnEnable() override;

 private:
  Routine FadeIn(Ref<Image> image);

  float FadeInSeconds_ = 1;
  float OriginalOpacity_ = 1;  // that the image was made with
};

// A gleam that sweeps over a button again and again.
class SheenAnimation final : public Component {
 public:
  static void Describe(TypeBuilder<SheenAnimation>& type);
  void ShowAnimation();
  void StopAnimation();  // at the end of its pass

 private:
  std::int32_t EndValue_ = 1800;  // local x to which it moves
  float Duration_ = 2;  // seconds a pass
  bool stopping_ = false;
  Tween SheenEffect_;
};

enum class TweenAnimationType { Scale };

// Makes something throb.
class UI_PulseAnimation final : public Component {
 public:
  static void Describe(TypeBuilder<UI_PulseAnimation>& type);
  void Play();
  void Stop();
  void ScaleTween();
  void OnStart() override;

 private:
  Ref<SceneObject> ArtContentMainParent_;  // what throbs
  bool PlayOnStart_ = false;
  TweenAnimationType TweenAnimationType_ = TweenAnimationType::Scale;
  Curve AnimationCurve_;  // how each pass goes
  float AnimationDuration_ = 0.3f;  // seconds a pass
  std::int32_t Loops_ = -1;  // -1: without end
  Vec3 MaxScale_{1};  // at the end of a pass
  Tween scaleTween_;
};

// Takes the colours out of all that is below it, and gives them back.
class GrayscaleController final : public Component {
 public:
  static void Describe(TypeBuilder<GrayscaleController>& type);
  void Initialize();  // finds images and texts, once
  void SetGrayscaleEffect(bool active);

 private:
  Ref<Material> grayscaleMaterial_;  // of images
  Ref<Material> LockedFontMaterial_, RegularFontMaterial_;  // of texts; none of both: texts stay as they are
  std::vector<Ref<Image>> images_;
  std::vector<Ref<Material>> ownMaterials_;  // that the images wore
  std::vector<Ref<Label>> texts_;
};

// Keeps a list from being pulled too far beyond its ends.
class ScrollRect_RuberbandLimitation final : public Component {
 public:
  static void Describe(TypeBuilder<ScrollRect_RuberbandLimitation>& type);
  void OnStart() override;
  void OnLateUpdate() override;

 private:
  Ref<ScrollView> scrollRect_;  // none: the one beside this
  float ScrollLimit_ = 1.2f;  // 1.2: by a fifth of the way that it can scroll
};

}  // namespace Vantor::UI
