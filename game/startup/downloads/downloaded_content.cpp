#include "game/startup/downloads/downloaded_content.h"

#include <algorithm>
#include <array>

#include "engine/data/json_text.h"
#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/storage/replaced_assets.h"
#include "engine/web/signature.h"
#include "game/startup/downloads/download_asset_bootstep.h"
#include "services/backend/secret.h"

namespace Vantor {

void DownloadContent::Describe(TypeBuilder<DownloadContent>& type) {
  type.Field("Name", &DownloadContent::Name)
      .Field("Replaces", &DownloadContent::Replaces)
      .Field("Hash", &DownloadContent::Hash);
}
void DownloadContentList::Describe(TypeBuilder<DownloadContentList>& type) {
  type.Field("Number", &DownloadContentList::Number).Field("Files", &DownloadContentList::Files);
}
void DownloadedContent::Describe(TypeBuilder<DownloadedContent>& type) {
  type.Field("Letter", &DownloadedContent::Letter).Field("Files", &DownloadedContent::Files);
}

static bool CanBeReplaced(const DownloadContent& file) {
  static constexpr std::array Folders{"texts/", "tables/", "services/", "sounds/"};
  if (std::ranges::none_of(Folders, [&](const char* folder) { return file.Name.starts_with(folder); })) return false;
  if (file.Name.starts_with("sounds/voices/")) return false;  // the build has drawn other sounds with them
  if (file.Name.find("..") != std::string::npos) return false;
  const std::optional<std::string> own = ReadFile(AssetsFolder() / file.Name);
  return own && Fingerprint(*own) == file.Replaces;
}

std::optional<DownloadContentList> DownloadContentList::Read(std::string_view letter, std::string_view publicKey) {
  const std::size_t end = letter.find('\n');
  if (end == letter.npos || !IsSignedBy(publicKey, letter.substr(end + 1), letter.substr(0, end))) {
    LogWarning("[Download] The list of new content is not signed as it should be");
    return std::nullopt;
  }
  return FromJson<DownloadContentList>(letter.substr(end + 1));
}

bool DownloadContentList::IsForThisBuild() const { return std::ranges::all_of(Files, &CanBeReplaced); }

// ---- what is kept ----

static std::filesystem::path KeptContent() { return DataFolder() / "downloads.json"; }

DownloadedContent DownloadedContent::Load() {
  DownloadedContent kept;
  ReadOrSetAside(KeptContent(), [&](const std::string& text) { kept = FromJson<DownloadedContent>(text); });
  return kept;
}
void DownloadedContent::Keep() const { WriteFile(KeptContent(), ToJson(*this)); }

bool DownloadedContent::IsAsListed(const DownloadContentList& list) const {
  return std::ranges::equal(Files, list.Files, [](const std::string& content, const DownloadContent& file) {
    return Fingerprint(content) == file.Hash;
  });
}

void UseDownloadedContent() {
  try {
    const DownloadedContent kept = DownloadedContent::Load();
    if (kept.Letter.empty()) return;
    const auto list = DownloadContentList::Read(kept.Letter, DownloadAssetBootstep::OwnPublicKey());
    if (!list || !list->IsForThisBuild() || !kept.IsAsListed(*list)) return;
    for (std::size_t i = 0; i < kept.Files.size(); ++i) ReplaceAsset(list->Files[i].Name, kept.Files[i]);
  } catch (const std::exception&) {
    LogException(std::current_exception(), "Downloaded content");
  }
}

}  // namespace Vantor
