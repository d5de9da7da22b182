#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor {

// Starts to look for newer texts, tables, sounds and live data in the background.
class DownloadAssetBootstep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<DownloadAssetBootstep>& type);
  static std::string OwnPublicKey();  // can be read before any asset is loaded
  Routine Run() override;

 private:
  std::string Address_;  // address of the signed list; its files lie in the same folder. Empty: no downloads
  std::string PublicKey_;  // checks the signature of the list: ed25519, 64 hexadecimal digits
};

}  // namespace Vantor
