/*
 * Hands a list of placed meshes to the MergedParts beside it and completes the merging before
 * OnEnable returns.
 */
#include "samples/lands/laid_parts.h"

#include "engine/merging/merged_parts.h"
#include "engine/objects/scene_object.h"

namespace samples {

using namespace engine;

void LaidPart::Describe(TypeBuilder<LaidPart>& type) {
  type.Field("Mesh", &LaidPart::Mesh)
      .Field("At", &LaidPart::At)
      .Field("Mirrored", &LaidPart::Mirrored)
      .Field("Tint", &LaidPart::Tint);
}

void LaidParts::Describe(TypeBuilder<LaidParts>& type) { type.Field("Parts", &LaidParts::Parts_); }

void LaidParts::OnEnable() {
  auto& merged = *Owner().Find<MergedParts>();
  // A zone above is optional; without one the mesh is asked for with no theme.
  const auto* const zone = Owner().FindInParents<ThemeZone>();
  for (const LaidPart& part : Parts_) {
    // Mirroring is a scale of -1 along x.
    const Mat4 pose = Pose(part.At, NoRotation, {part.Mirrored ? -1 : 1, 1, 1});
    merged.AddPart(part.Mesh->In(zone ? zone->Theme.Get() : nullptr), pose, {part.Tint.R, part.Tint.G, part.Tint.B});
  }
  // Closed after the last part, and only then worked off in steps until Step reports the end.
  merged.Close();
  while (!merged.Step(1000)) {  // it is looked at from the first moment
  }
}

}  // namespace samples
