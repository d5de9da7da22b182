/*
 * Registers the blit renderer feature with the engine under its folder's specialization.
 */
#include "engine/data/register.h"
#include "framework/core/rendering/blit_renderer_feature.h"

template <>
void engine::RegisterFolder<"framework/core/rendering">() {
  Register<Ostrel::Nembra::GameCore::BlitRendererFeature>("BlitRendererFeature");
}
