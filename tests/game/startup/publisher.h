#pragma once
#include <cstdio>
#include <filesystem>
#include <memory>
#include <string>

#include "engine/data/register.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/storage/replaced_assets.h"
#include "game/names.h"
#include "web/web_server.h"

namespace Vantor {

inline std::string Said(const std::string& command) {  // output of a program
  const std::unique_ptr<FILE, int (*)(FILE*)> pipe(popen(command.c_str(), "r"), &pclose);
  std::string text(1 << 10, '\0');
  text.resize(fread(text.data(), 1, text.size(), pipe.get()));
  return text;
}

// Publishes content with a key of its own. Games started while it exists look for content there and accept its key.
struct Publisher {
  Publisher() {
    Server.set_mount_point("/", Folder);
    Address = Server.Address("/news");
    Said("openssl genpkey -algorithm ed25519 -out " + Key());
    PublicKey =
        Said("openssl pkey -in " + Key() + " -pubout -outform DER | tail -c 32 | od -An -v -tx1 | tr -d ' \\n'");
  }
  ~Publisher() {
    PublicKey.clear();
    std::filesystem::remove_all(Folder);
  }

  std::string Key() const { return Folder / "key.pem"; }
  void Write(const std::string& file, const std::string& text) const { WriteFile(Folder / file, text); }
  std::string Read(const std::string& file) const { return ReadFile(Folder / file).value(); }
  void Publish(int number) const {
    Said((AssetsFolder().parent_path() / "scripts/publish").string() + " " + Key() + " " + std::to_string(number) +
         " " + Folder.string());
  }

  // Publishes a list that scripts/publish would not write.
  void PublishList(const std::string& list) const {
    Write("list", list);
    const std::string signature = "openssl pkeyutl -sign -rawin -inkey " + Key() + " -in " + (Folder / "list").string();
    Write("news", Said(signature + " | od -An -v -tx1 | tr -d ' \\n'") + "\n" + list);
  }

  const std::filesystem::path Folder = Said("mktemp -d | tr -d '\\n'");
  WebServer Server;
  inline static std::string PublicKey, Address;

 private:
  static void ConfigureGame() {
    if (PublicKey.empty()) return;
    ReplaceAsset("boot/downloads.json", R"({"Address": ")" + Address + R"(", "PublicKey": ")" + PublicKey + "\"}");
  }
  // Must run before main(): the first game of the process registers its hooks, and one of them reads the key.
  inline static const bool isConfigured_ = (AtStart(Moment::BeforeFirstScene, &ConfigureGame), true);
};

}  // namespace Vantor
