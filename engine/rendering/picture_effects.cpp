/*
 * Lays vignette, grain and colour mix over the world with a single full-screen pass. OnLateUpdate
 * writes all values anew in each call, so changed fields need no notice, and it creates or drops
 * the pass as effects gain or lose their strength.
 */
#include "engine/rendering/picture_effects.h"

#include "engine/rendering/renderer.h"

namespace engine {

void Vignette::Describe(TypeBuilder<Vignette>& type) {
  type.Field("Intensity", &Vignette::Intensity).Field("Colour", &Vignette::Colour);
}
void FilmGrain::Describe(TypeBuilder<FilmGrain>& type) { type.Field("Intensity", &FilmGrain::Intensity); }
void ColourMix::Describe(TypeBuilder<ColourMix>& type) {
  type.Field("Red", &ColourMix::Red).Field("Green", &ColourMix::Green).Field("Blue", &ColourMix::Blue);
}
void PictureEffects::Describe(TypeBuilder<PictureEffects>& type) {
  type.Field("Vignette", &PictureEffects::Vignette)
      .Field("Grain", &PictureEffects::Grain)
      .Field("Mix", &PictureEffects::Mix);
}

void PictureEffects::OnDisable() {
  // The renderer must let go of the pass before it is released.
  if (pass_) renderer->RemovePass(pass_.get());
  pass_ = nullptr;
}

void PictureEffects::OnLateUpdate() {
  const float vignette = Vignette ? glm::clamp(Vignette->Intensity, 0.f, 1.f) : 0;
  const float grain = Grain ? glm::clamp(Grain->Intensity, 0.f, 1.f) : 0;
  // May come here frame after frame, as OnDisable accepts a missing pass. A Mix counts even with
  // its default values.
  if (vignette <= 0 && grain <= 0 && !Mix) return OnDisable();
  if (!pass_) {
    pass_ = MakeOwned<Material>(Shader::Grade, Blend::Solid);
    renderer->AddPass(pass_.get());
  }
  const ColourMix mix = Mix.value_or(ColourMix());
  pass_->Values.SetVector("_Red", mix.Red);
  pass_->Values.SetVector("_Green", mix.Green);
  pass_->Values.SetVector("_Blue", mix.Blue);
  const Colour edge = Vignette ? Vignette->Colour : Colour{0, 0, 0, 1};
  pass_->Values.SetVector("_Vignette", {edge.R, edge.G, edge.B, vignette});
  pass_->Values.SetFloat("_Grain", grain * 0.032f);
}

}  // namespace engine
