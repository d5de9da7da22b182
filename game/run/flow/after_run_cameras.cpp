#include "game/run/flow/after_run_cameras.h"

#include "engine/animation/animator.h"
#include "engine/physics/queries.h"
#include "game/guards/chaser/chaser_catch.h"
#include "game/guards/chaser/chaser_gameplay_manager.h"
#include "game/guards/enemy_body.h"
#include "game/guards/enemy_brain.h"
#include "game/guards/enemy_director.h"
#include "game/guards/shots/enemy_projectile.h"
#include "game/layer_masks.h"
#include "game/perks/on_the_road/perk_randomizer.h"
#include "game/pets/active_pet_system.h"
#include "game/pets/pet_controller.h"
#include "game/run/flow/place_for_result.h"
#include "game/runner/camera/main_camera.h"
#include "game/runner/revive/clear_ground.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/obstacles/jump_pad.h"
#include "game/track/obstacles/obstacle.h"
#include "game/track/parts/auto_movement_action_handler.h"

namespace Vantor {

void AfterRunCameras::Describe(TypeBuilder<AfterRunCameras>& type) {
  type.Field("ResultCamera", &AfterRunCameras::ResultCamera_).Field("CarriedCamera", &AfterRunCameras::CarriedCamera_);
}

template <class T>
static void RemoveThat(const Collider& belongsTo) {
  if (T* const part = belongsTo.Owner().FindInParents<T>()) part->Owner().SetActive(false);
}

static constexpr float Around = 5;  // metres; reaches as far as the outer lanes

static void HideCoinsAndGifts(Vec3 from, Vec3 to) {
  ColliderRef found[64];
  for (const ColliderRef& gift : OverlapCapsule(from, to, Around, found, LayerMasks::Pickups)) {
    gift->Owner().SetActive(false);
    RemoveThat<PerkChoice::PerkPositionRandomizer>(*gift);  // a choice of three drums, as wide as the road
  }
}

// Hides what stands between the camera and the runner, or so near to the camera that it would look larger than he.
static void HideObstructions(Vec3 from, Vec3 to) {
  HideCoinsAndGifts(from, to);
  ColliderRef found[64];
  for (const ColliderRef& collider : OverlapCapsule(from, to, Around, found, LayerMasks::Obstacles)) {
    RemoveThat<Obstacle>(*collider);
    RemoveThat<AutoMovementActionHandler>(*collider);  // the wall of a fork
    RemoveThat<Enemies::EnemyBody>(*collider);
    RemoveThat<Enemies::EnemyProjectile>(*collider);
  }
  for (const ColliderRef& collider : OverlapCapsule(from, to, Around, found, LayerMasks::Ground)) {
    if (auto* const pad = collider->Owner().Find<JumpPad>()) pad->Owner().SetActive(false);
  }
}

// Hides the next obstacles and coins on the road, which the picture shows right behind the runner.
static void HideBackdrop(Vec3 runner, Vec3 ahead) {
  constexpr float Far = 40;  // metres
  HideCoinsAndGifts(runner, runner + ahead * Far);
  ColliderRef found[64];
  for (const ColliderRef& collider :
       OverlapCapsule(runner, runner + ahead * Far, Around, found, LayerMasks::Obstacles)) {
    RemoveThat<Obstacle>(*collider);
  }
}

// The game is paused, so guards in a jump would hang in the air.
static void ClearSky() {
  const auto* const guards = Enemies::EnemyDirector::Current();
  if (!guards) return;
  for (const Ref<Enemies::EnemyBody>& guard : guards->ListAllEnemies()) {
    if (guard && guard->Brain().MoveMode() != Enemies::EnemyBrain::MovementMode::Threatening) {
      guard->Owner().SetActive(false);
    }
  }
}

static void TurnRound(SceneObject& object, Vec3 centre) {
  const Quat halfATurn = AngleAxis(180, Up);
  object.SetPose(centre + halfATurn * (object.Position() - centre), halfATurn * object.Rotation());
}

// The game is paused, so the pet would neither turn nor fly to its place.
static void PlacePet(Pets::PetController& pet, const SceneObject& runner) {
  constexpr Vec3 FarAway{0, -10000, 0};  // a pet that is far from its runner takes its place beside him at once
  pet.Owner().SetPose(FarAway, runner.Rotation());
  if (pet.StandsOnRoad()) pet.Owner().SetActive(false);  // the result would cover all but its ears
}

// Turns the runner instead of the camera, because the scenery beside the road has no faces that are seen from ahead.
void AfterRunCameras::Show(RunnerPawnExtension& runner) {
  constexpr int Above = 20;  // above the priority of all other cameras
  const Enemies::ChaserGameplayManager* const chase = Enemies::ChaserGameplayManager::ActiveInstance();
  Enemies::ChaserCatch* const caught = Enemies::ChaserCatch::OfFallenRunner();
  VirtualCamera& view = caught ? *CarriedCamera_ : *ResultCamera_;
  runner.TeleportToPosition(FindClearGround(runner));
  // Beside an outer lane the beast would stand in the scenery.
  const Vec3 aside = caught ? runner.Motor().GetOffsetToMiddleOfRoad() : Zero;
  const Vec3 way = runner.TrackLaneFollower()->Tangent();  // the runner may have run round a bend since
  const Vec3 ahead = Normalized(Vec3(way.x, 0, way.z));
  const Vec3 camera = view.Owner().Position() - Owner().Position();
  const Vec3 place =
      PlaceForResult(runner.GetCurrentTrackSegment().Get(), runner.Position() + Vec3(aside.x, 0, aside.z), ahead,
                     glm::length(Vec2(camera.x, camera.z)), camera.y);
  runner.Owner().SetPose(place, LookRotation(ahead));
  TurnRound(runner.Owner(), runner.Position());
  Owner().SetPose(runner.Position(), runner.Owner().Rotation());
  if (caught) {
    caught->CarryHome(runner);
  } else if (chase && chase->Chaser()) {
    chase->Chaser()->HideInstant();  // it may stand right where the camera stands
  }
  if (const Pets::ActivePetSystem* const pets = IRunnerGameLifetime::ActiveInstance()->ActivePet()) {
    PlacePet(*pets->ActivePet(), runner.Owner());
  }
  Animator& animator = *runner.Owner().FindInChildren<Animator>();
  animator.Unscaled = true;
  // Without a blend: the picture would begin with the runner still on the ground.
  animator.CrossFade(Animator::StringToHash(caught ? "UI_Carried" : "UI_Celebration"), 0);
  auto& eye = MainCamera::Instance()->Director();
  eye.Unscaled = true;
  eye.CutNext();  // during a blend the result would cover the runner
  HideObstructions(runner.Center(), view.Owner().Position());
  HideBackdrop(runner.Center(), ahead);
  ClearSky();
  view.Priority = Above;
}

void AfterRunCameras::OnDestroy() {
  if (auto* const camera = MainCamera::Instance()) camera->Director().Unscaled = false;
}

}  // namespace Vantor
