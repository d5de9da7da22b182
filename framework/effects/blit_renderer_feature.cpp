#include "framework/effects/blit_renderer_feature.h"

#include "engine/rendering/renderer.h"

namespace Ostrel::Nembra::GameCore {

void BlitRendererFeature::Describe(TypeBuilder<BlitRendererFeature>& type) {
  type.Field("BlitMaterial", &BlitRendererFeature::BlitMaterial_);
}

void BlitRendererFeature::OnEnable() {
  if (BlitMaterial_) renderer->AddPass(BlitMaterial_);
}
void BlitRendererFeature::OnDisable() { renderer->RemovePass(BlitMaterial_); }

}  // namespace Ostrel::Nembra::GameCore
