/*
 * Turns a collection of tags into one line of names with spaces between them, and back.
 */
#include "game/track/themes/tag_collection_asset.h"

#include <sstream>

#include "engine/data/assets.h"

namespace Ostrel::Nembra::RunnerMode {

std::string TagCollectionAsset::Names() const {
  std::string names;
  for (const Ref<Tag>& tag : Tags_) {
    // A null tag adds at most a space, which `>>` in Read skips.
    if (!names.empty()) names += ' ';
    if (tag) names += tag->Name();
  }
  return names;
}

}  // namespace Ostrel::Nembra::RunnerMode

void engine::Value<Ostrel::Nembra::RunnerMode::TagCollectionAsset>::Read(Tags& to, const DataNode& data,
                                                                         const Reader& reader) {
  // Reading replaces the former tags instead of adding to them.
  to.ClearTags();
  std::istringstream names(data.Text());
  for (std::string name; names >> name;) {
    if (auto* tag = assets->Find<Ostrel::Nembra::GameCore::Tag>("tags/" + name)) {
      to.AddTag(tag);
    } else {
      reader.Complain("no such tag: " + name);
    }
  }
}
