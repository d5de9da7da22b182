/*
 * Takes a built segment apart, either step by step or at once. Looks and voxel pieces can go back
 * to their pools, and looks gathered under a LOD root move back to the segment before that root is
 * destroyed. CleanUpSegment drops whatever is still listed, so anything meant for the pools must
 * be returned before it runs.
 */
#include "game/track/blueprints/track_segment.h"

#include "framework/pools/game_object_pool_collection.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/building/track_voxel_blueprint.h"

namespace Ostrel::Nembra::RunnerMode {

static void ReturnTo(GameObjectPoolCollection& pools, const Ref<SceneObject>& look) {
  if (!look) return;
  look->SetParent(nullptr);
  pools.Release(*look);
}

// Needs at least one look, since back() on an empty list is undefined.
void TrackSegment::ReturnLastLook(GameObjectPoolCollection& pools) {
  const Ref<SceneObject> look = looks_.back();
  looks_.pop_back();
  ReturnTo(pools, look);
}

void TrackSegment::DestroyVoxelGrid(GameObjectPoolCollection* pools) {
  if (!VoxelGrid) return;
  for (const auto& [cell, voxel] : *VoxelGrid) {
    for (const Ref<SceneObject>& piece : voxel.SubvoxelGameObjects) {
      pools ? ReturnTo(*pools, piece) : DestroyGameObject(piece);
    }
  }
  VoxelGrid->Clear();
}

int TrackSegment::DestroyOneLODObject() {
  // The map must not be empty. The entry is removed even if its root is already gone, in which
  // case the result is 0.
  const Ref<SceneObject> root = PartInstanceToLODObject.extract(PartInstanceToLODObject.begin()).mapped();
  if (!root) return 0;
  root->SetActive(false);  // makes both levels visible again, as the next user of the looks expects
  const int looks = root->ChildCount();
  root->EachChild([this](SceneObject& look) { look.SetParent(&Owner()); });
  Destroy(root);
  return looks;
}

void TrackSegment::DestroyLookGameObjects(GameObjectPoolCollection* pools) {
  while (pools && !looks_.empty()) ReturnLastLook(*pools);
  looks_.clear();
}

void TrackSegment::CleanUpReferences() {
  // Only the neighbours' lists change; this segment keeps its own.
  for (const Ref<TrackSegment>& segment : previous_) {
    if (segment) std::erase(segment->next_, Ref<TrackSegment>(this));
  }
  for (const Ref<TrackSegment>& segment : next_) {
    if (segment) std::erase(segment->previous_, Ref<TrackSegment>(this));
  }
}

void TrackSegment::CleanUpSegment() {
  VoxelGrid = nullptr;
  PartInstanceToLODObject.clear();
  looks_.clear();
  // Blueprint is null before DeInitialize runs, so a repeated call does not deinitialize it twice.
  if (const auto blueprint = std::exchange(Blueprint, nullptr)) blueprint->DeInitialize();
  Destroy(&Owner());
}

}  // namespace Ostrel::Nembra::RunnerMode
