#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor {

// Waits for newer texts, tables, sounds, live data and bundles, and then goes on looking for them in the background.
// Must run before any of them is loaded.
class DownloadAssetBootstep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<DownloadAssetBootstep>& type);
  Routine Run() override;

 private:
  std::string Address_;  // address of the signed list; its files lie in the same folder. Empty: no downloads
  std::string PublicKey_;  // checks the signature of the list: ed25519, 64 hexadecimal digits
};

}  // namespace Vantor
