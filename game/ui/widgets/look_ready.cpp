#include "game/ui/widgets/look_ready.h"

#include <utility>

#include "engine/data/assets.h"
#include "engine/ui/image.h"
#include "framework/objects/part_of.h"

namespace Vantor::UI {

void LookReady(const Component& button, bool ready) {
  auto* kept = button.Owner().Find<ReadySlab>();
  if (ready == (!kept || !kept->Slab)) return;
  auto& face = PartOf<Image>(button.Owner());
  if (ready) return face.SetSprite(std::exchange(kept->Slab, nullptr));
  if (!kept) kept = &button.Owner().Add<ReadySlab>();
  kept->Slab = face.Sprite();
  face.SetSprite(assets->Find<Sprite>("ui/slabs/switched_off"));
}

}  // namespace Vantor::UI
