#pragma once
#include "engine/data/describe.h"
#include "game/names.h"

namespace Vantor {

// Where a part of the player's data comes from. Anything but OnlyServer is for trying out the game's screens.
enum class EReceiveItemProcedure { OnlyLocal = 1, OnlyServer = 2, LocalAndServer = 3 };
inline EnumNames<EReceiveItemProcedure> NamesOf(EReceiveItemProcedure) {
  using enum EReceiveItemProcedure;
  static constexpr std::pair<std::string_view, EReceiveItemProcedure> names[] = {
      {"OnlyLocal", OnlyLocal}, {"OnlyServer", OnlyServer}, {"LocalAndServer", LocalAndServer}};
  return names;
}

}  // namespace Vantor
