/*
 * Loads a record from the text resource that GetAssetName names, through the record's own
 * FromDict.
 */
#include "framework/json/parsable_element.h"

#include "engine/storage/paths.h"
#include "framework/files/resource_helper.h"

namespace Ostrel::Nembra::Utilities {

std::string JsonFileHandler::GetAssetFullPath() const {
  return PathUtilities::CombinePath({AssetsFolder().string(), GetAssetFilename()});
}

bool JsonFileHandler::LoadFromFile() {
  const std::optional<std::string> text = ResourceHelper::LoadText(GetAssetName());
  // Empty text would be refused before FromDict, so an empty file is read as an empty dictionary.
  return text && IParsableJsonListElementMethods::FromJsonString(*this, text->empty() ? "{}" : *text);
}

}  // namespace Ostrel::Nembra::Utilities
