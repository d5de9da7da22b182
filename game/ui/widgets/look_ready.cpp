/*
 * Swaps the slabs of buttons, with ReadySlab as the memory: a filled Slab means that the button is
 * dark now and holds what it will wear when ready again.
 */
#include "game/ui/widgets/look_ready.h"

#include <utility>

#include "engine/data/assets.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/image.h"
#include "framework/objects/part_of.h"
#include "game/ui/widgets/pressed_by_enter.h"

namespace Vantor::UI {

void LookReady(const Component& button, bool ready) {
  auto* kept = button.Owner().Find<ReadySlab>();
  // Darkening twice must stop here, or the dark slab would be kept as the usual one.
  if (ready == (!kept || !kept->Slab)) return;
  auto& face = PartOf<Image>(button.Owner());
  // Emptying Slab is what marks the button as ready; the component stays for the next time.
  if (ready) return face.SetSprite(std::exchange(kept->Slab, nullptr));
  if (!kept) kept = &button.Owner().Add<ReadySlab>();
  kept->Slab = face.Sprite();
  face.SetSprite(assets->Find<Sprite>("ui/slabs/switched_off"));
}

bool LooksReady(const SceneObject& button) {
  const auto* const kept = button.Find<ReadySlab>();
  return !kept || !kept->Slab;
}

void LookGolden(const Component& button, bool golden) {
  const Ref<Sprite> slab = assets->Find<Sprite>(golden ? "ui/slabs/gold" : "ui/slabs/teal");
  auto* const kept = button.Owner().Find<ReadySlab>();
  if (kept && kept->Slab) {
    // A dark button stays dark; the new colour shows once LookReady brings the kept slab back.
    kept->Slab = slab;
  } else {
    PartOf<Image>(button.Owner()).SetSprite(slab);
  }
  PartOf<PressedByEnter>(button.Owner()).SetEnabled(golden);
}

}  // namespace Vantor::UI
