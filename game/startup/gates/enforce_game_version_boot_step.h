#pragma once
#include <string_view>

#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor {

// Lets nobody on whose game is older than live data allows. Whatever cannot be had or read keeps nobody out.
class EnforceGameVersionBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<EnforceGameVersionBootStep>& type);
  Routine Run() override;

 private:
  float SecondsBeforeTimeout_ = 5;  // then it goes on without an answer
};

// Two to four numbers with dots between them, and in a version whatever follows. A number that is missing counts as
// less than 0: "1.2" is older than "1.2.0". False where one of them makes no sense, which is logged.
bool IsOlderVersion(std::string_view version, std::string_view minimum);

}  // namespace Vantor
