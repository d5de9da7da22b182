#pragma once
#include <string_view>

#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor {

// Stops the start if the game is older than the live data allows. If the minimum version cannot be fetched or read, the
// game starts.
class EnforceGameVersionBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<EnforceGameVersionBootStep>& type);
  Routine Run() override;

 private:
  float SecondsBeforeTimeout_ = 5;  // afterwards the game starts without an answer
};

// Compares versions of two to four numbers with dots; other text may follow the numbers of `version`. A missing number
// counts as less than 0, so "1.2" is older than "1.2.0". If a version cannot be read, logs it and returns false.
bool IsOlderVersion(std::string_view version, std::string_view minimum);

}  // namespace Vantor
