/*
 * Gives far renderers replacement materials and hands the originals back when the camera comes
 * near. A delegate of the run's lifetime manager feeds created objects to RegisterRenderer, which
 * puts renderers with a listed material into waitingForSwap_. OnLateUpdate moves them to swapped_
 * once they are far enough, and drops them from there when they are near or hidden. After that a
 * renderer is left alone until it is registered again.
 */
#include "game/sky/multi_material_distance_manager.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "framework/pools/collection_pools.h"
#include "game/runner/camera/main_camera.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/track/building/track_object_lifetime_manager.h"

namespace Vantor::Sky {

void MultiMaterialDistanceManager::MaterialSwapEntry::Describe(TypeBuilder<MaterialSwapEntry>& type) {
  type.Field("targetMaterial", &MaterialSwapEntry::targetMaterial)
      .Field("replacementMaterial", &MaterialSwapEntry::replacementMaterial)
      .Field("switchDistance", &MaterialSwapEntry::switchDistance);
}
void MultiMaterialDistanceManager::Describe(TypeBuilder<MultiMaterialDistanceManager>& type) {
  type.Field("swapTable", &MultiMaterialDistanceManager::swapTable_);
}

static TrackObjectLifetimeManager* LooksOfTheRun() {
  auto* const run = IRunnerGameLifetime::ActiveInstance();
  return run ? run->ExposeLifetimeManager() : nullptr;
}

void MultiMaterialDistanceManager::OnStart() {
  // GetMatchingEntry dereferences both materials of an entry without a test, so incomplete entries
  // must go first. The check for an empty table must in turn come before the minimum, which needs
  // at least one entry.
  std::erase_if(swapTable_, [](const auto& entry) { return !entry.targetMaterial || !entry.replacementMaterial; });
  if (swapTable_.empty() || IRunnerGameLifetime::IsUsingTestScene()) return SetEnabled(false);
  minSwapDistance_ = std::ranges::min(swapTable_, {}, &MaterialSwapEntry::switchDistance).switchDistance;
  if (!MainCamera::InstanceExists()) LogError("Main Camera not found. Make sure it's tagged as 'MainCamera'.", this);
  TryInitialize();
}

bool MultiMaterialDistanceManager::TryInitialize() {
  if (initialized_) return true;
  auto* const looks = LooksOfTheRun();
  // Without a run there is nothing to attach to yet. OnLateUpdate calls this again each frame
  // until it succeeds.
  if (!looks) return false;
  // The delegate is kept by the run's manager, so it holds a Ref and tests it before it calls into
  // this component.
  looks->ObjectCreatedDelegateHack = [self = Ref(this)](SceneObject& created) {
    if (self) self->RegisterRenderer(created);
  };
  return initialized_ = true;
}

const MultiMaterialDistanceManager::MaterialSwapEntry* MultiMaterialDistanceManager::GetMatchingEntry(
    const Material& material) const {
  const auto is = [&](const Ref<Material>& listed) {
    return listed.Get() == &material || listed->Name() == material.Name();
  };
  // Replacements match too, so a renderer that already wears one is still recognised. If several
  // entries fit, the first in the table wins.
  const auto found = std::ranges::find_if(
      swapTable_, [&](const auto& entry) { return is(entry.targetMaterial) || is(entry.replacementMaterial); });
  return found == swapTable_.end() ? nullptr : &*found;
}

void MultiMaterialDistanceManager::RegisterRenderer(SceneObject& created) {
  const auto renderers = ListPool<MeshRenderer*>::Get();
  created.FindAllInChildren(*renderers, Which::All);
  for (MeshRenderer* const renderer : *renderers) {
    float distance = 0;
    for (const Ref<Material>& material : renderer->Materials()) {
      const MaterialSwapEntry* const entry = material ? GetMatchingEntry(*material) : nullptr;
      // All materials of a renderer are swapped together, at the largest distance among them: with
      // 40 and 70 it waits for 70. Without a listed material the distance stays 0 and the renderer
      // is skipped.
      if (entry) distance = std::max(distance, entry->switchDistance);
    }
    if (distance <= 0) continue;
    // Must come before the push. It removes older records of this renderer and puts its originals
    // back, so that Materials() below yields those and not the far ones.
    ForgetCopyOfPool(*renderer);
    waitingForSwap_.push_back({renderer, renderer->Materials(), distance});
  }
}

// A pool may hand out an object again that still wears its far materials.
void MultiMaterialDistanceManager::ForgetCopyOfPool(MeshRenderer& renderer) {
  std::erase_if(waitingForSwap_, [&](const SwapObject& object) { return object.Renderer == &renderer; });
  std::erase_if(swapped_, [&](SwapObject& object) {
    if (object.Renderer != &renderer) return false;
    // Only materials that this class has set are undone. If something else has changed them since,
    // they stay and just the record goes.
    if (renderer.Materials() == FarMaterials(object.OriginalMaterials))
      object.Renderer->SetMaterials(std::move(object.OriginalMaterials));
    return true;
  });
}

std::vector<Ref<Material>> MultiMaterialDistanceManager::FarMaterials(std::vector<Ref<Material>> materials) const {
  for (Ref<Material>& material : materials) {
    if (const auto* const entry = material ? GetMatchingEntry(*material) : nullptr)
      material = entry->replacementMaterial;
  }
  return materials;
}

static float SquaredDistance(const MeshRenderer& renderer, Vec3 eye) {
  const Vec3 way = renderer.Owner().Position() - eye;
  return Dot(way, way);
}

void MultiMaterialDistanceManager::OnLateUpdate() {
  if (!TryInitialize() || !MainCamera::InstanceExists()) return;
  const Vec3 eye = MainCamera::Instance()->Owner().Position();
  ApplyTransparentMaterials(eye);
  // Swapping is checked every frame, reverting only on every fifth.
  if (Time::Frame() % 5 == 0) RevertTransparentMaterials(eye);
}

void MultiMaterialDistanceManager::ApplyTransparentMaterials(Vec3 eye) {
  std::erase_if(waitingForSwap_, [&](SwapObject& object) {
    if (!object.Renderer) return true;
    // Compares squares to spare the root: a distance of 60 becomes 3600.
    if (SquaredDistance(*object.Renderer, eye) <= object.SwapDistance * object.SwapDistance) return false;
    object.Renderer->SetMaterials(FarMaterials(object.OriginalMaterials));
    swapped_.push_back(std::move(object));
    return true;
  });
}

void MultiMaterialDistanceManager::RevertTransparentMaterials(Vec3 eye) {
  std::erase_if(swapped_, [&](SwapObject& object) {
    if (!object.Renderer) return true;
    const bool isSeen = object.Renderer->Owner().ActiveInScene();
    // One limit serves all objects, the smallest in the table. With entries of 60 and 90, an
    // object swapped beyond 90 gets its originals back at 60. A hidden object gets them back at
    // any distance.
    if (isSeen && SquaredDistance(*object.Renderer, eye) > minSwapDistance_ * minSwapDistance_) return false;
    object.Renderer->SetMaterials(std::move(object.OriginalMaterials));
    return true;
  });
}

}  // namespace Vantor::Sky
