/*
 * Gathers static meshes and joins them into one mesh for each stretch of ground, spread over many
 * frames. AddPart fills parts_ until Close creates the Join routine. From then on Step, called by
 * OnUpdate or by a caller that waits, sets until_ and resumes the routine, which yields once
 * Time::Wall() reaches that moment. Each finished mesh goes to a renderer on a child object.
 */
#include "engine/merging/merged_parts.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_inverse.hpp>
#include <limits>
#include <utility>

#include "engine/errors/errors.h"
#include "engine/loop/time.h"
#include "engine/math/random.h"
#include "engine/merging/ground_chunk.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/world.h"

namespace engine {
namespace {

int ChunkOf(const PlacedPart& part) {  // a part begins at its pivot; the margin is for rounding errors
  // With z = 11.995 the sum is 12.005, so the part counts as chunk 1 and not 0. floor rather than
  // a plain cast keeps z = -5 in chunk -1; a cast would round it to 0.
  return static_cast<int>(std::floor((part.Pose[3].z + 0.01f) / GroundChunk::Length));
}

}  // namespace

void MergedParts::Describe(TypeBuilder<MergedParts>& type) {
  type.Field("ShadeBefore", &MergedParts::ShadeBefore)
      .Field("ShadeAfter", &MergedParts::ShadeAfter)
      .Field("Unevenness", &MergedParts::Unevenness_)
      .Field("Slice", &MergedParts::Slice_);
}

bool MergedParts::AddPart(MeshRenderer& part) {
  if (!part.CanBeMerged()) return false;
  const Mat4 pose = glm::affineInverse(Owner().ToWorld()) * part.Owner().ToWorld();
  AddPart(part.Mesh->In(part.EffectiveTheme()), pose, {part.Tint.R, part.Tint.G, part.Tint.B});
  part.HandOverDrawing();
  return true;
}

void MergedParts::AddPart(Mesh& mesh, const Mat4& pose, Vec3 tint) {
  if (closed_) throw InvalidOperation(Name() + ": a part was added after Close");
  // Seeded by the part's place, so that the same road always has the same stones.
  Random chance(static_cast<int>(std::lround(pose[3].x * 8) * 73856093 ^ std::lround(pose[3].z * 8) * 19349663));
  const auto around = [&](float most) { return most * (2 * static_cast<float>(chance.Unit()) - 1); };
  // At an Unevenness_ of 0.04 and a Unit() of 0.75, light becomes 1.02. The order of the two draws
  // matters: swapping them changes the tint of existing parts.
  const float light = 1 + around(Unevenness_), warmth = around(Unevenness_ * 0.4f);
  parts_.push_back({&mesh, pose, tint * Vec3(1 + warmth, 1, 1 - warmth) * light});
}

void MergedParts::Close() {
  closed_ = true;
  joining_.emplace(Join());
}

Routine MergedParts::Join() {
  // The loop below takes each chunk's parts with a single index, so they must lie in chunk order.
  std::stable_sort(parts_.begin(), parts_.end(),
                   [](const PlacedPart& a, const PlacedPart& b) { return ChunkOf(a) < ChunkOf(b); });
  const auto pause = [this] { return Time::Wall() >= until_; };
  const int last = parts_.empty() ? 0 : ChunkOf(parts_.back());
  std::size_t next = 0;
  // Without parts this starts at 1 with last at 0, so nothing is built. A chunk without parts
  // between two others still gets its turn, as it may receive shade.
  for (int index = parts_.empty() ? 1 : ChunkOf(parts_.front()), first = index; index <= last; ++index) {
    GroundChunk chunk(static_cast<float>(index) * GroundChunk::Length, index == first ? ShadeBefore : 0,
                      index == last ? ShadeAfter : 0);
    for (; next < parts_.size() && ChunkOf(parts_[next]) == index; ++next) {
      for (int level = 0; level < GroundChunk::Levels; ++level) {
        chunk.Add(parts_[next], level);
        if (pause()) co_await NextFrame();
      }
    }
    for (const PlacedPart& part : parts_) {  // parts of neighbouring chunks cast shade on this one, too
      if (!chunk.Shades(part)) continue;
      chunk.AddShade(part);
      if (pause()) co_await NextFrame();
    }
    for (int level = 0; level < GroundChunk::Levels; ++level) {
      chunk.AddPieces(level);
      if (pause()) co_await NextFrame();
    }
    Show(static_cast<std::size_t>(index - first), chunk.Finish());
    co_await NextFrame();
  }
  // Assigning a new vector gives the memory back, whereas clear() would keep the capacity.
  parts_ = std::vector<PlacedPart>();
}

void MergedParts::Show(std::size_t chunk, MeshGeometry geometry) {
  meshes_.push_back(MakeOwned<Mesh>(std::move(geometry)));
  meshes_.back()->KeepOnlyOnChip();
  if (chunk == chunks_.size()) chunks_.emplace_back(&world->Create("Chunk", &Owner()).Add<MeshRenderer>());
  chunks_[chunk]->Mesh = meshes_.back().get();
}

bool MergedParts::Step(double milliseconds) {
  until_ = Time::Wall() + milliseconds / 1000;
  // The test comes last, so even 0 milliseconds advance the routine once. Resetting joining_ at
  // its end is what makes Done() true.
  do {
    if (joining_ && !joining_->Step()) joining_.reset();
  } while (joining_ && Time::Wall() < until_);
  return Done();
}

void MergedParts::OnUpdate() {
  // Only one MergedParts works in each frame: when several stretches come at once, their slices would add up.
  if (!joining_ || std::exchange(lastFrame_, Time::Frame()) == Time::Frame()) return;
  // A script must meet the same frames on a slow machine.
  Step(Time::IsStepped() ? std::numeric_limits<double>::infinity() : Slice_);
}

void MergedParts::Release() {
  // The routine goes first because it works on parts_. chunks_ stays, so that Show can fill the
  // same renderers again.
  joining_.reset();
  closed_ = false;
  parts_ = std::vector<PlacedPart>();
  meshes_.clear();
}

}  // namespace engine
