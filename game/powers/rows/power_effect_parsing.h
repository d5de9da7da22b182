#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/register.h"
#include "game/names.h"
#include "game/powers/game_effect.h"

namespace Vantor::Powers {

// One line of a power's row: {"effect": "GiveCoins", "formula": "10"}.
struct StatConfig {
  std::string formula;
  std::string effect;  // keyword, in any letter case

  static void Describe(TypeBuilder<StatConfig>& type);
};

// Creates the effects for the keywords in rows.
struct PowerEffectParsing {
  using Effect = std::shared_ptr<const IGameEffect>;
  using Maker = std::function<Effect(const std::string& value)>;
  // Returns null for keywords that it does not know.
  using Parser = std::function<Effect(std::string_view keyword, const std::string& value)>;

  static void MapKeyword(std::string_view keyword, Maker maker);
  static void Register(Parser parser);  // for families of keywords; tried if no mapped keyword matches

  // Keeps the order of the lines. Unknown and broken lines are logged and skipped.
  // The caller's own parsers come first.
  static std::vector<Effect> CreateEffectsFromSource(const std::vector<StatConfig>& stats,
                                                     const std::vector<Parser>& customParsers = {});
};

// Registers an effect under its class name for data files, and under a keyword for rows; the default keyword is the
// class name without "Effect". If the effect has AssignFormula, it gets the line's formula. Call this in the
// register_types.cpp of the effect's folder.
//   RegisterEffect<GiveCoinsEffect>("GiveCoinsEffect");
template <class T>
void RegisterEffect(std::string_view className, std::string_view keyword = {}) {
  engine::Register<T>(className);
  const std::string usual = Replace(className, "Effect", "");
  PowerEffectParsing::MapKeyword(keyword.empty() ? usual : keyword, [](const std::string& value) {
    auto effect = std::make_shared<T>();
    if constexpr (requires { effect->AssignFormula(value); }) effect->AssignFormula(value);
    return effect;
  });
}

}  // namespace Vantor::Powers
