#pragma once
#include "engine/data/data_asset.h"
#include "engine/objects/scene_object.h"
#include "game/guards/shells/turtle_shell_actor.h"

namespace Vantor::Pets {

// How a pet with shells helps: they circle its runner until they are thrown or take a hit.
class AdditionalTurtleSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<AdditionalTurtleSettings>& type);

  Ref<Enemies::TurtleShellActor> Shell;  // thrown; a template
  Ref<SceneObject> OrbitingShell;  // only looks like one; a template

  float MinSpawnInDistance = 10, MaxSpawnInDistance = 12;  // metres ahead, where a thrown one lands
  float SpawnInDuration = 0.75f;  // seconds until then: a smaller number answers sooner, and shows less

  float OrbitingShellsAppearDelay = 0.25f, OrbitingShellsSpreadDelay = 1.25f;  // seconds after the call
  float OrbitingShellsSpeed = 1;  // degrees a second; below 0 the other way round
  float OrbitingShellsOrbitOffsetDeg = 90, OrbitingShellsAxisOffsetDeg = 15;
  float OrbitingShellsAxialRotationMultiplier = 1;  // how fast each spins, against its way round the runner
};

}  // namespace Vantor::Pets
