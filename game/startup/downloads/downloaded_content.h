#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/data/describe.h"
#include "game/names.h"

namespace Vantor {

// A file that replaces one of the game's texts, tables, sounds or live data. All files are named in a signed list; if
// one of them does not match it, none is used.
struct DownloadContent {
  std::string Name;  // path below assets/, such as "texts/shop.json"
  std::string Replaces, Hash;  // SHA-256 of the game's own file, and of the new one
  static void Describe(TypeBuilder<DownloadContent>& type);
};
struct DownloadContentList {
  int Number = 0;  // rises with each list, so that an old list cannot be replayed
  std::vector<DownloadContent> Files;
  static void Describe(TypeBuilder<DownloadContentList>& type);

  // `letter`: the signature in the first line, then the list as JSON. None if the signature is missing or made with
  // another key.
  static std::optional<DownloadContentList> Read(std::string_view letter, std::string_view publicKey);
  bool IsForThisBuild() const;  // all files replace those of this build, in folders that allow it
};

struct DownloadedContent {
  std::string Letter;  // the signature and the list
  std::vector<std::string> Files;  // contents, in the order of the list
  static void Describe(TypeBuilder<DownloadedContent>& type);

  static DownloadedContent Load();  // reads the data folder; returns empty content if there is none
  void Keep() const;
  bool IsAsListed(const DownloadContentList& list) const;
};

// Call it at each start of the game, before any text or table is read.
void UseDownloadedContent();

}  // namespace Vantor
