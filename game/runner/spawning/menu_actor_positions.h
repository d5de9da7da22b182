#pragma once
#include "engine/data/data_asset.h"
#include "engine/data/event.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::UI {

// Where runner and pet stand on the screens of the hub.
class MenuActorSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<MenuActorSettings>& type);
  Vec3 CharacterScreenRunnerPositionOffset{0};  // metres
  Vec3 CharacterScreenRunnerAnglesOffset{0};  // degrees
  // Metres from HubPetIdlePoint to the pet: to the runner's left, up, and behind him.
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

}  // namespace Vantor::UI
