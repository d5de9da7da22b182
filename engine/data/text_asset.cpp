/*
 * Describes the text asset's fields and, on load, takes the text from its file if one is named.
 */
#include "engine/data/text_asset.h"

#include "engine/storage/files.h"

namespace engine {

void TextAsset::Describe(TypeBuilder<TextAsset>& type) {
  type.Field("Text", &TextAsset::Text_).Field("File", &TextAsset::File_);
}

void TextAsset::CheckContent(const Reader& reader) const {
  if (!File_.empty() && !ReadAsset(File_)) reader.Inside("File").Complain("no such file: " + File_);
}

void TextAsset::OnLoad() {
  // An unreadable file gives empty text; CheckContent reports it.
  if (!File_.empty()) Text_ = TextFrom(ReadAsset(File_).value_or(""));
}

}  // namespace engine
