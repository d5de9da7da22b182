/*
 * Mixes the colours of a body's active effects and writes them to its meshes. TransitionVFX finds
 * a transition by name and starts it on one property of an effect, its strength or its blinking.
 * OnUpdate advances both properties of each effect, blends the colours in list order and hands the
 * result to Show. The entries of states_ and AllFXList belong together by index.
 */
#include "game/runner/body/tints/character_material_fx_controller.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/loop/time.h"
#include "engine/routines/waiter.h"

namespace Vantor {

void CharacterMaterialFXController::Describe(TypeBuilder<CharacterMaterialFXController>& type) {
  type.Field("meshesRef", &CharacterMaterialFXController::meshesRef_)
      .Field("blinkingSpeed", &CharacterMaterialFXController::blinkingSpeed_)
      .Field("settings", &CharacterMaterialFXController::settings_);
}

// One state for each effect. The list must keep its size and order from here on, because OnUpdate
// uses the same index for both.
void CharacterMaterialFXController::OnCreate() { states_.resize(settings_->AllFXList.size()); }

CharacterMaterialFXController::Property* CharacterMaterialFXController::Find(const CharFXTransitions& transition) {
  const auto& effects = settings_->AllFXList;
  const auto found = std::ranges::find(effects, transition.fxName, &CharFXType::effectName);
  // Null for an unknown effect; callers then leave everything as it is.
  if (found == effects.end()) return nullptr;
  return &states_[static_cast<std::size_t>(found - effects.begin())][static_cast<std::size_t>(transition.propertyType)];
}

void CharacterMaterialFXController::TransitionVFX(std::string_view transitionName,
                                                  std::optional<float> durationOverride) {
  const auto& transitions = settings_->AllFXTransitionsList;
  const auto transition = std::ranges::find(transitions, transitionName, &CharFXTransitions::transitionName);
  if (transition == transitions.end()) return;
  Property* const property = Find(*transition);
  if (!property) return;

  // Holds let conditions overlap: after two starts, the first end only lowers the count from 2 to
  // 1, and the second one fades the effect out.
  if (transition->endValue == 1) ++property->Holders;
  if (transition->endValue == 0) {
    // An end may come without a start, as when EndInvincibility ends a blinking that never began.
    // The count must not fall below 0, or the next start would not count as a hold.
    property->Holders = std::max(property->Holders - 1, 0);
    if (property->Holders > 0) return;  // still held by another transition
    if (property->Value == 0) {  // not shown, or only just about to be
      property->Transition = nullptr;
      return;
    }
  }
  // Points into the collection's list, which must not be reallocated while the transition runs.
  property->Transition = &*transition;
  property->Elapsed = 0;
  property->Duration = durationOverride.value_or(transition->duration);
  // Takes the first step now, so a duration of 0 is over within this call.
  property->Advance(Time::Delta());
}

void CharacterMaterialFXController::Property::Advance(float deltaTime) {
  if (!Transition) return;
  const auto& [name, effect, type, start, end, duration, curve] = *Transition;
  if (Elapsed < Duration) {
    Elapsed += deltaTime;
    // Without keys, 0.1 of 0.5 seconds gives 0.2, a fifth of the way from start to end. The limit
    // catches a last frame that runs past the duration.
    const float time = std::min(Elapsed / Duration, 1.0f);
    Value = std::lerp(start, end, curve.Empty() ? time : std::clamp(curve.At(time), 0.0f, 1.0f));
    return;
  }
  Value = curve.Empty() ? end : curve.At(1);
  Transition = nullptr;
}

void CharacterMaterialFXController::TransitionVFXInstant(const CharFXTransitions& transitionData) {
  Property* const property = Find(transitionData);
  if (!property) return;
  // Stops a running transition, which would otherwise overwrite the value in the next frame.
  // Holders stay as they are.
  property->Transition = nullptr;
  property->Value = transitionData.endValue;
}

// Takes the names by value, because the second is needed after the wait, when the caller's strings
// may be gone.
Routine CharacterMaterialFXController::PlayFXForSeconds(std::string startFXTransitionName,
                                                        std::string stopFXTransitionName, float duration) {
  TransitionVFX(startFXTransitionName);
  co_await Seconds(duration);
  TransitionVFX(stopFXTransitionName);
}

void CharacterMaterialFXController::StopAll() {
  std::ranges::fill(states_, State());
  // Clears the meshes at once instead of in the next OnUpdate.
  Show({0, 0, 0, 0}, {0, 0, 0, 0});
}

void CharacterMaterialFXController::OnUpdate() {
  const double angle = 2 * std::numbers::pi * blinkingSpeed_ * Time::Now();
  // Brings the sine from -1..1 to 0..1. All effects share this phase and so blink in step.
  const float phase = static_cast<float>((std::sin(angle) + 1) / 2);
  Colour tint{0, 0, 0, 0}, fresnel{0, 0, 0, 0};
  for (std::size_t i = 0; i < states_.size(); ++i) {
    auto& [strength, blinking] = states_[i];
    strength.Advance(Time::Delta());
    blinking.Advance(Time::Delta());
    // Comes after both advances, so that blinking moves on even while the effect is hidden.
    if (strength.Value <= 0) continue;
    const CharFXType& effect = settings_->AllFXList[i];
    // With a strength of 1 and a blinking of 0.5, the share swings between 1 and 0.5.
    const float share = std::clamp(strength.Value * (1 - phase * blinking.Value), 0.0f, 1.0f);
    tint = Lerp(tint, effect.tintColor, share);
    fresnel = Lerp(fresnel, effect.fresnelColor, share);
  }
  Show(tint, fresnel);
}

void CharacterMaterialFXController::Show(Colour tint, Colour fresnel) {
  // Materials are touched only when a colour changes, so a mesh that gets a new material keeps
  // that one's colours until then.
  if (tint == tint_ && fresnel == fresnel_) return;
  tint_ = tint;
  fresnel_ = fresnel;
  for (const auto& mesh : meshesRef_) {
    mesh->OwnMaterial().Values.SetColour("_TintColor", tint);
    mesh->OwnMaterial().Values.SetColour("_FresnelColor", fresnel);
  }
}

}  // namespace Vantor
