#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor {

// Looks for newer texts, tables and live data beside the start, which waits for none of it.
class DownloadAssetBootstep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<DownloadAssetBootstep>& type);
  static std::string OwnPublicKey();  // before there are any assets
  Routine Run() override;

 private:
  std::string Address_;  // of the signed list; its files lie beside it. Empty: nothing is asked for
  std::string PublicKey_;  // of whoever signs the list: ed25519, 64 hexadecimal digits
};

}  // namespace Vantor
