#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/describe.h"
#include "engine/objects/object.h"
#include "engine/routines/task.h"
#include "game/names.h"

namespace Vantor {

// A file that replaces one of the game's texts, tables, sounds or live data, or a new one of a bundle. All files are
// named in a signed list; if one of them does not match it, none is used.
struct SignedFile {
  std::string Name;  // path below assets/, such as "texts/shop.json" or "bundles/harvest/moon.json"
  std::string Replaces,
      Hash;  // SHA-256 of the game's own file, and of the new one; the former is not needed in a bundle
  static void Describe(TypeBuilder<SignedFile>& type);
};
struct SignedList {
  int Number = 0;  // rises with each list, so that an old list cannot be replayed
  std::vector<SignedFile> Files;
  static void Describe(TypeBuilder<SignedList>& type);

  // `letter`: the signature in the first line, then the list as JSON. None if the signature is missing or made with
  // another key.
  static std::optional<SignedList> Read(std::string_view letter, std::string_view publicKey);
  bool IsForThisBuild() const;  // the files replace those of this build, in folders that allow it, or belong to bundles
};

// The assets of a downloaded bundle, in the order of the list.
struct DownloadContent {
  std::string BundleName;  // its folder below bundles/
  std::vector<Ref<Object>> ContentArray;
};

struct DownloadedContent {
  std::string Letter;  // the signature and the list
  std::vector<std::string> Files;  // contents, in the order of the list
  static void Describe(TypeBuilder<DownloadedContent>& type);

  // Asks for the list at this address, whose files lie in the same folder. Returns empty content if the list is not
  // signed, not for this build or not newer than that of `kept`. Throws if a download fails.
  static Task<DownloadedContent> Fetch(std::string address, std::string publicKey, DownloadedContent kept);

  static DownloadedContent Load(const std::filesystem::path& file);  // returns empty content if there is none
  void Keep(const std::filesystem::path& file) const;

  // Puts all files among the game's assets, until the game ends, and loads the bundles. Does nothing if a file or the
  // signature is wrong. Files that are in use already stay as they are.
  std::vector<DownloadContent> Use(std::string_view publicKey) const;
};

}  // namespace Vantor
