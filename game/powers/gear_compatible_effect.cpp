/*
 * Makes the gear level available to formulas as a keyword. The level is found in the power's
 * InstanceData by its type and wrapped in a resolver around the parameters of the activation.
 * TryDefineGearLevel uses the same resolver for an equation that already exists.
 */
#include "game/powers/gear_compatible_effect.h"

#include "engine/text/text.h"
#include "game/powers/power.h"

namespace Ostrel::Nembra::RunnerMode {

static const IGearCompatibleEffect::GearContext* GearOf(const Power& power) {
  const auto found = power.InstanceData.find(typeid(IGearCompatibleEffect::GearContext));
  return found == power.InstanceData.end() ? nullptr
                                           : std::any_cast<IGearCompatibleEffect::GearContext>(&found->second);
}

KeywordResolver IGearCompatibleEffect::WithGearLevel(const Power& power, KeywordResolver parameters) {
  const GearContext* const context = GearOf(power);
  if (!context) return parameters;
  // The level may change while the power is active. Formulas that outlive the power keep its last one.
  const FloatGetter level = [source = power.weak_from_this(), last = context->GearLevel]() mutable {
    // Holds the power weakly, so a formula stored by one of its effects does not keep it alive.
    const auto running = source.lock();
    if (const GearContext* const gear = running ? GearOf(*running) : nullptr) last = gear->GearLevel;
    return static_cast<float>(last);
  };
  return [parameters = std::move(parameters), level](std::string_view name) {
    const bool isLevel = EqualsIgnoringCase(name, "gearlevel") || EqualsIgnoringCase(name, "gear_level");
    const FloatGetter found = parameters ? parameters(name) : FloatGetter();
    // The parameters come first: one named "gearlevel" hides the level of the gear. Other names
    // that they do not know give an empty getter.
    return !found && isLevel ? level : found;
  };
}

bool IGearCompatibleEffect::TryDefineGearLevel(const Power& power, KeywordsEquation& formula) {
  KeywordResolver level = WithGearLevel(power, {});
  // The empty resolver passed in comes back empty when there is no GearContext.
  if (!level) return false;
  formula.AddAdditionalKeywords(std::move(level));
  return true;
}

}  // namespace Ostrel::Nembra::RunnerMode
