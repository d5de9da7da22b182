#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/data/describe.h"
#include "game/names.h"

namespace Vantor {

// Texts, tables and live data that take the place of those with which the game came. Whoever holds the key has signed a
// list of them; what does not match it is never used, and nothing is when one file does not.
struct DownloadContent {
  std::string Name;  // below assets/: "texts/shop.json"
  std::string Replaces, Hash;  // SHA-256 of what the game came with, and of the new file
  static void Describe(TypeBuilder<DownloadContent>& type);
};
struct DownloadContentList {
  int Number = 0;  // grows with each list: nobody can bring an older one back
  std::vector<DownloadContent> Files;
  static void Describe(TypeBuilder<DownloadContentList>& type);

  // The first line is the signature, all behind it is the list. None when another key has signed it, or nobody.
  static std::optional<DownloadContentList> Read(std::string_view letter, std::string_view publicKey);
  bool IsForThisBuild() const;  // and names only what may be replaced
};

struct DownloadedContent {
  std::string Letter;  // with the list
  std::vector<std::string> Files;  // in its order
  static void Describe(TypeBuilder<DownloadedContent>& type);

  static DownloadedContent Load();  // what an earlier start has kept; empty without any
  void Keep() const;
  bool IsAsListed(const DownloadContentList& list) const;
};

// At each start of the game, before anything of it is read.
void UseDownloadedContent();

}  // namespace Vantor
