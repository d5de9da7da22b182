/*
 * Turns the lines of a power's row into effects. Folders first fill one shared registry with
 * makers for keywords and with parsers; CreateEffectsFromSource then offers each line to the
 * caller's parsers, the keywords and the registered parsers, and takes the first effect. Register
 * before rows are read, because a line that nobody knows is dropped.
 */
#include "game/powers/rows/power_effect_parsing.h"

#include <unordered_map>

#include "engine/log/log.h"
#include "engine/text/format.h"

namespace Vantor::Powers {
namespace {

struct Registry {
  std::unordered_map<std::string, PowerEffectParsing::Maker, HashIgnoringCase, SameIgnoringCase> Keywords;
  std::vector<PowerEffectParsing::Parser> Parsers;
};
// Built at the first call, so registration doesn't depend on the order in which globals are
// initialised.
Registry& All() {
  static Registry registry;
  return registry;
}

using Parsers = std::vector<PowerEffectParsing::Parser>;

PowerEffectParsing::Effect MakeBy(const Parsers& parsers, const StatConfig& line) {
  for (const auto& parser : parsers) {
    if (auto effect = parser(line.effect, line.formula)) return effect;
  }
  return nullptr;
}

PowerEffectParsing::Effect Make(const StatConfig& line, const Parsers& customParsers) {
  if (auto effect = MakeBy(customParsers, line)) return effect;
  if (const auto known = All().Keywords.find(line.effect); known != All().Keywords.end()) {
    // A mapped keyword is final: if its maker returns null, the registered parsers are not asked.
    return known->second(line.formula);
  }
  return MakeBy(All().Parsers, line);
}

}  // namespace

void StatConfig::Describe(TypeBuilder<StatConfig>& type) {
  type.Field("formula", &StatConfig::formula).Field("effect", &StatConfig::effect);
}

void PowerEffectParsing::MapKeyword(std::string_view keyword, Maker maker) {
  // The last maker wins, and keywords that differ only in letter case share one entry.
  All().Keywords.insert_or_assign(std::string(keyword), std::move(maker));
}
void PowerEffectParsing::Register(Parser parser) { All().Parsers.push_back(std::move(parser)); }

std::vector<PowerEffectParsing::Effect> PowerEffectParsing::CreateEffectsFromSource(
    const std::vector<StatConfig>& stats, const std::vector<Parser>& customParsers) {
  std::vector<Effect> effects;
  for (const StatConfig& line : stats) {
    // Caught per line: if the second of three lines throws, the other two still become effects.
    try {
      if (Effect effect = Make(line, customParsers)) {
        effects.push_back(std::move(effect));
      } else {
        LogWarning(Format("[PowerEffectParsing] line '{0} - {1}' was not understood!", line.effect, line.formula));
      }
    } catch (...) {
      LogException(std::current_exception(),
                   Format("[PowerEffectParsing] line '{0} - {1}'", line.effect, line.formula));
    }
  }
  return effects;
}

}  // namespace Vantor::Powers
