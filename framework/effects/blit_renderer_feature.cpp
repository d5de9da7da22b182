/*
 * Puts the picture through a material once more by adding a render pass when the component is
 * enabled and removing it when it is disabled.
 */
#include "framework/effects/blit_renderer_feature.h"

#include "engine/rendering/renderer.h"

namespace Ostrel::Nembra::GameCore {

EnumNames<BlitRendererFeature::FilterMode> NamesOf(BlitRendererFeature::FilterMode) {
  using enum BlitRendererFeature::FilterMode;
  static constexpr std::pair<std::string_view, BlitRendererFeature::FilterMode> Modes[] = {
      {"Point", Point}, {"Bilinear", Bilinear}, {"Trilinear", Trilinear}};
  return Modes;
}

void BlitRendererFeature::Describe(TypeBuilder<BlitRendererFeature>& type) {
  type.Field("BlitMaterial", &BlitRendererFeature::BlitMaterial_)
      .Field("TempTextureFiltering", &BlitRendererFeature::TempTextureFiltering_);
}

void BlitRendererFeature::OnEnable() {
  if (!BlitMaterial_) return;
  // The filter choice reaches the shader as a keyword, and only here, so a change made while
  // enabled shows at the next OnEnable.
  BlitMaterial_->Values.SetKeyword("_PointFilter", TempTextureFiltering_ == FilterMode::Point);
  renderer->AddPass(BlitMaterial_, PassMoment::AfterSolid);
}
void BlitRendererFeature::OnDisable() { renderer->RemovePass(BlitMaterial_); }

}  // namespace Ostrel::Nembra::GameCore
