#pragma once
#include "engine/data/data_asset.h"
#include "engine/objects/scene_object.h"
#include "game/guards/shells/turtle_shell_actor.h"

namespace Vantor::Pets {

// Settings for pets with shells. The shells circle the runner until they are thrown or take a hit.
class AdditionalTurtleSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<AdditionalTurtleSettings>& type);

  Ref<Enemies::TurtleShellActor> Shell;  // prefab of a thrown shell
  Ref<SceneObject> OrbitingShell;  // prefab of a circling shell, without any function

  float MinSpawnInDistance = 10, MaxSpawnInDistance = 12;  // metres ahead of the runner where a thrown shell lands
  float SpawnInDuration = 0.75f;  // seconds until it lands; shorter feels more direct, longer is easier to see

  float OrbitingShellsAppearDelay = 0.25f, OrbitingShellsSpreadDelay = 1.25f;  // seconds after the activation
  float OrbitingShellsSpeed = 1;  // degrees per second; negative reverses the direction
  float OrbitingShellsOrbitOffsetDeg = 90, OrbitingShellsAxisOffsetDeg = 15;
  // Speed at which each shell spins, relative to its speed around the runner.
  float OrbitingShellsAxialRotationMultiplier = 1;
};

}  // namespace Vantor::Pets
