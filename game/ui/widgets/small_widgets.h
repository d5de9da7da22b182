#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/data/event.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/sprite.h"
#include "game/names.h"

namespace engine {
class Button;
class Image;
class Label;
class Line;
class RawImage;
class RectTransform;
}  // namespace engine

namespace Vantor::UI {

// A button with three looks, and a tag that tells a price or a value.
class UI_Button final : public Component {
 public:
  static void Describe(TypeBuilder<UI_Button>& type);
  enum class State { Active, Inactive, Blocked };

  State CurrentState() const { return CurrentState_; }
  void SetCurrentState(State state);
  Button* ButtonComponent() const;
  bool UseValueTag() const { return UseValueTag_; }
  void SetUseValueTag(bool on) { UseValueTag_ = on; }
  void SetValueTag(const std::string& text);

 private:
  State CurrentState_ = State::Active;
  Ref<Button> ButtonComponent_;  // none: the one beside this
  bool UseValueTag_ = false;
  Ref<SceneObject> ValueTag_;
  Ref<Label> TxtValueTag_;
  Ref<SceneObject> ActiveState_, InactiveState_, BlockedState_;
};

struct SpritesLoadingExtensions {
  // Hides the image until its sprite is there and fades it in. A later load for the same image wins.
  static void LoadAsSprite(const std::string& address, Image& targetImage,
                           std::function<void(Sprite*)> callback = nullptr);
};

// Lets a tiled picture drift.
class Scroller final : public Component {
 public:
  static void Describe(TypeBuilder<Scroller>& type);
  void OnCreate() override;
  void OnPhysicsStep() override;

 private:
  Ref<RawImage> Image_;
  float X_ = 0, Y_ = 0;  // pictures a second
  Vec2 Size_{1};  // how many tiles fill the rectangle
};

// Tells a button's click together with an id.
class InvisibleButtonScript final : public Component {
 public:
  static void Describe(TypeBuilder<InvisibleButtonScript>& type);
  std::string id;
  std::function<void(std::string)> action;
  void UI_ButtonAction() {
    if (action) action(id);
  }
};

// Where runner and pet stand on the screens of the hub.
class MenuActorSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<MenuActorSettings>& type);
  Vec3 CharacterScreenRunnerPositionOffset{0};  // metres
  Vec3 CharacterScreenRunnerAnglesOffset{0};  // degrees
  Vec3 FlyingPetHubOffset{0}, GroundPetHubOffset{0};
};
class MenuActorPositions final : public Component {
 public:
  static void Describe(TypeBuilder<MenuActorPositions>& type);

  Ref<MenuActorSettings> ActorSettings;
  Ref<SceneObject> HubStartingPoint, HubPetIdlePoint, HubVorholdDoorPoint, RunStartingPoint,
      CharacterScreenStandingPoint, CharacterScreenPetPoint;
  Event<> OnHubScreenEnterEvent, OnCharacterInfoScreenEnterEvent, OnPetScreenEnterEvent, OnPetScreenExitBeginEvent;

  void OnViewHubScreen() { OnHubScreenEnterEvent(); }
  void OnViewCharacterScreen() { OnCharacterInfoScreenEnterEvent(); }
  void OnViewPetScreen() { OnPetScreenEnterEvent(); }
  void OnBeginPetScreenHide() { OnPetScreenExitBeginEvent(); }
};

// How much of a line is drawn.
class UILineRendererController final : public Component {
 public:
  static void Describe(TypeBuilder<UILineRendererController>& type);
  void SetProgress01(float progress);
  void SetProgressPercent(float progress) { SetProgress01(progress / 100); }
  void OnEnable() override;

 private:
  Ref<Line> lineRenderer_;
};

// The settings of a smoothed line.
class UILineRendererSmoother final : public Component {
 public:
  static void Describe(TypeBuilder<UILineRendererSmoother>& type);
  Ref<engine::Line> Line;
  std::vector<Vec3> InitialState = {Zero};
  float SmoothingLength = 2;
  int SmoothingSections = 10;
  std::vector<Ref<RectTransform>> RectTransformPoints;
};

// The back key does what the back button does.
class UI_BottomBackBar final : public Component {
 public:
  static void Describe(TypeBuilder<UI_BottomBackBar>& type);
  void OnUpdate() override;

 private:
  Ref<Button> BackButton_;
};

class UI_Common_Keys_Widget final : public Component {
 public:
  static void Describe(TypeBuilder<UI_Common_Keys_Widget>& type);
  Ref<Image> KeyImage_;
  Ref<Label> KeyText_;
};

// For the last event of an animation.
class SelfDestructionHook final : public Component {
 public:
  static void Describe(TypeBuilder<SelfDestructionHook>& type) {
    type.Operation("DestroyThis", &SelfDestructionHook::DestroyThis);
  }
  void DestroyThis() { Destroy(&Owner()); }
};

}  // namespace Vantor::UI
