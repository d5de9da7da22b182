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
  std::string effect;  // a keyword, in any letter case

  static void Describe(TypeBuilder<StatConfig>& type);
};

// Knows the keywords and makes the effects that they stand for.
struct PowerEffectParsing {
  using Effect = std::shared_ptr<const IGameEffect>;
  using Maker = std::function<Effect(const std::string& value)>;
  using Parser = std::function<Effect(std::string_view keyword, const std::string& value)>;  // null: not mine

  static void MapKeyword(std::string_view keyword, Maker maker);
  static void Register(Parser parser);  // for whole families of keywords; asked for what is no keyword by itself

  // In the order of the lines. Those that nobody understands, or that do not parse, are logged and left out.
  static std::vector<Effect> CreateEffectsFromSource(const std::vector<StatConfig>& stats);
};

// Makes an effect known to data by its class, and to rows by a keyword: unless told otherwise, the class's name without
// "Effect". With an AssignFormula it gets the line's value. Belongs into the register_types.cpp of its folder.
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
