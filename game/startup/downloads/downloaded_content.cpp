/*
 * Fetches, checks, stores and applies content that a signed list describes. Fetch turns an address
 * into a Letter and its Files, Keep and Load carry both through a JSON file, and Use puts them
 * among the game's assets. Signature, build and hashes are checked in Fetch and again in Use,
 * because stored content may meet another build later. Files and list entries are matched by
 * position, so their order must not change.
 */
#include "game/startup/downloads/downloaded_content.h"

#include <algorithm>
#include <array>

#include "engine/data/assets.h"
#include "engine/data/json_text.h"
#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/storage/replaced_assets.h"
#include "engine/text/text.h"
#include "engine/web/signature.h"
#include "engine/web/web.h"
#include "services/backend/secret.h"

namespace Vantor {

void SignedFile::Describe(TypeBuilder<SignedFile>& type) {
  type.Field("Name", &SignedFile::Name).Field("Replaces", &SignedFile::Replaces).Field("Hash", &SignedFile::Hash);
}
void SignedList::Describe(TypeBuilder<SignedList>& type) {
  type.Field("Number", &SignedList::Number).Field("Files", &SignedList::Files);
}
void DownloadedContent::Describe(TypeBuilder<DownloadedContent>& type) {
  type.Field("Letter", &DownloadedContent::Letter).Field("Files", &DownloadedContent::Files);
}

// ---- the list ----

static bool CanBeUsed(const SignedFile& file) {
  static constexpr std::array Folders{"texts/", "tables/", "services/", "sounds/", "bundles/"};
  if (std::ranges::none_of(Folders, [&](const char* folder) { return file.Name.starts_with(folder); })) return false;
  if (file.Name.starts_with("sounds/voices/")) return false;  // the build has drawn other sounds with them
  if (file.Name.find("..") != std::string::npos) return false;
  const std::optional<std::string> own = ReadFile(AssetsFolder() / file.Name);
  // A bundle file must be new to the build, while any other must replace a file with exactly the
  // fingerprint that the list names. Once a new build changes that file, the old replacement no
  // longer fits.
  return file.Name.starts_with("bundles/") ? !own : own && Fingerprint(*own) == file.Replaces;
}

std::optional<SignedList> SignedList::Read(std::string_view letter, std::string_view publicKey) {
  if (letter.empty()) return std::nullopt;
  const std::size_t end = letter.find('\n');
  // With the line break at index 10, characters 0 to 9 are the signature and the signed JSON
  // starts at 11. A letter without a break is tested for first, since end + 1 would then wrap to
  // 0.
  if (end == letter.npos || !IsSignedBy(publicKey, letter.substr(end + 1), letter.substr(0, end))) {
    LogWarning("[Download] The list of new content is not signed as it should be");
    return std::nullopt;
  }
  return FromJson<SignedList>(letter.substr(end + 1));
}

bool SignedList::IsForThisBuild() const { return std::ranges::all_of(Files, &CanBeUsed); }

static bool IsAsListed(const std::vector<std::string>& files, const SignedList& list) {
  // Also false if the counts differ, so after a match one index serves for both.
  return std::ranges::equal(files, list.Files, [](const std::string& content, const SignedFile& file) {
    return Fingerprint(content) == file.Hash;
  });
}

// ---- from the web ----

static Task<std::string> FetchFile(std::string address, std::size_t mostBytes) {
  const WebAnswer answer = co_await AskWeb({.Address = address, .Seconds = 30, .MostBytes = mostBytes});
  if (answer.Status != 200)
    throw NotFound("Error on the get request at: " + address + " " +
                   (answer.Status ? std::to_string(answer.Status) : answer.Trouble));
  co_return answer.Body;
}

Task<DownloadedContent> DownloadedContent::Fetch(std::string address, std::string publicKey, DownloadedContent kept) {
  constexpr std::size_t LongestList = 64 << 10, LongestFile = 4 << 20, MostFiles = 100;
  DownloadedContent found{.Letter = co_await FetchFile(address, LongestList)};
  if (found.Letter == kept.Letter) co_return {};
  const auto list = SignedList::Read(found.Letter, publicKey);
  const auto former = SignedList::Read(kept.Letter, publicKey);
  // With number 7 kept, 7 and 6 are refused and 8 is taken. If no valid list is kept, any number
  // will do.
  if (!list || (former && former->Number >= list->Number)) co_return {};
  // Tested before the first file is asked for, so an unfit list costs no further download.
  if (list->Files.size() > MostFiles || !list->IsForThisBuild()) {
    LogWarning("[Download] The new content is not for this build of the game");
    co_return {};
  }
  const std::string folder = address.substr(0, address.rfind('/') + 1);
  for (const SignedFile& file : list->Files) found.Files.push_back(co_await FetchFile(folder + file.Name, LongestFile));
  if (!IsAsListed(found.Files, *list)) throw FormatError("The files are not as their list says");
  co_return found;
}

// ---- what is kept ----

DownloadedContent DownloadedContent::Load(const std::filesystem::path& file) {
  DownloadedContent kept;
  ReadOrSetAside(file, [&](const std::string& text) { kept = FromJson<DownloadedContent>(text); });
  return kept;
}
void DownloadedContent::Keep(const std::filesystem::path& file) const { WriteFile(file, ToJson(*this)); }

std::vector<DownloadContent> DownloadedContent::Use(std::string_view publicKey) const {
  const auto list = SignedList::Read(Letter, publicKey);
  if (!list || !list->IsForThisBuild() || !IsAsListed(Files, *list)) return {};
  std::vector<std::string> added;  // addresses of the new assets, which may refer to each other
  for (std::size_t i = 0; i < Files.size(); ++i) {
    const std::string& name = list->Files[i].Name;
    ReplaceAsset(name, Files[i]);
    if (!name.starts_with("bundles/") || !name.ends_with(".json")) continue;
    // For bundles/harvest/moon.json the address is bundles/harvest/moon, and its second part,
    // harvest, names the bundle below.
    added.push_back(name.substr(0, name.rfind('.')));
    assets->AddText(added.back(), Files[i]);
  }
  std::vector<DownloadContent> bundles;
  // A separate loop, since an asset may refer to one further down the list: the texts must all be
  // added before the first Find.
  for (const std::string& address : added) {
    const std::string bundle = Split(address, "/")[1];
    // Only neighbours are grouped: harvest, harvest, winter gives two bundles, but harvest,
    // winter, harvest gives three.
    if (bundles.empty() || bundles.back().BundleName != bundle) bundles.push_back({bundle, {}});
    // An asset that is not found is left out while its bundle stays, so ContentArray can be empty.
    if (Object* const asset = assets->Find(address)) bundles.back().ContentArray.push_back(asset);
  }
  return bundles;
}

}  // namespace Vantor
