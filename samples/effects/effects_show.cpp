/*
 * Runs two kinds of effects side by side. Crystals and glass are computed anew from the clock in
 * each frame and keep no state, while a routine begun in OnStart repeats a hit without end, with
 * burst, flash and darkened picture.
 */
#include "samples/effects/effects_show.h"

#include <cmath>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/routines/waiter.h"
#include "framework/objects/part_of.h"

namespace samples {

using namespace engine;

void EffectsShow::Describe(TypeBuilder<EffectsShow>& type) {
  type.Field("Crystals", &EffectsShow::Crystals_)
      .Field("Glass", &EffectsShow::Glass_)
      .Field("Figure", &EffectsShow::Figure_)
      .Field("Outline", &EffectsShow::Outline_)
      .Field("Bursts", &EffectsShow::Bursts_)
      .Field("Picture", &EffectsShow::Picture_)
      .Field("SecondsBetweenHits", &EffectsShow::SecondsBetweenHits_);
}

void EffectsShow::OnStart() { StartRoutine(HitAgainAndAgain()); }

void EffectsShow::OnUpdate() {
  ColourCrystals();
  FadeGlass();
}

void EffectsShow::ColourCrystals() {
  int i = 0;
  Crystals_->EachChild([&](SceneObject& crystal) {
    // Each child is 0.7 radians ahead of the one before, so the wave travels through the row.
    const float wave = static_cast<float>(Time::Now()) * 1.5f + static_cast<float>(i++) * 0.7f;
    // Shifts of about a third of a circle let red, green and blue peak in turn, each between 0.2
    // and 1.
    const auto part = [&](float shift) { return 0.6f + 0.4f * std::sin(wave + shift); };
    Ostrel::Nembra::Utilities::PartOf<MeshRenderer>(crystal).Tint = {part(0), part(2.1f), part(4.2f), 1};
    crystal.SetLocalScale({1, 1 + 0.35f * std::sin(wave), 1});
  });
}

void EffectsShow::FadeGlass() { Glass_->Tint.A = 0.5f + 0.4f * std::sin(static_cast<float>(Time::Now()) * 2); }

Routine EffectsShow::HitAgainAndAgain() {
  constexpr float Flash = 0.5f;  // seconds
  for (std::size_t hit = 0;; ++hit) {
    // The flash is part of the interval: 2 s of waiting and 0.5 s of flash make 2.5 s.
    co_await Seconds(SecondsBetweenHits_ - Flash);
    // The remainder goes round the list, which needs at least one burst.
    Bursts_[hit % Bursts_.size()]->Play();
    Figure_->SetMaterials({nullptr, Outline_});
    for (float left = Flash; left > 0; left -= Time::Delta()) {
      const float strength = left / Flash;
      Figure_->OwnMaterial().Values.SetColour("_TintColor", {1, 0.25f, 0.15f, strength});
      Figure_->OwnMaterial().Values.SetColour("_FresnelColor", {1, 0.9f, 0.6f, strength});
      Picture_->Vignette->Intensity = strength * 0.8f;
      co_await NextFrame();
    }
    // The loop's last strength is still above 0, so the rest is cleared here.
    Picture_->Vignette->Intensity = 0;
    Figure_->SetMaterials({});
  }
}

}  // namespace samples
