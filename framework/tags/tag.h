#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/data_asset.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Content is classified by tags. Two tags with one GUID are the same tag.
class Tag final : public DataAsset {
 public:
  static void Describe(TypeBuilder<Tag>& type);
  void CheckContent(const Reader& reader) const;

  int SerialInteger() const { return SerialInteger_; }
  void SetSerialInteger(int serial) { SerialInteger_ = serial; }
  static bool TagEquals(const Ref<Tag>& a, const Ref<Tag>& b) {  // false when either is missing
    return a && b && (a == b || (!a->Guid().empty() && a->Guid() == b->Guid()));
  }

 private:
  int SerialInteger_ = -1;  // its place in a TagBitfield, 0 to 255; no other tag may have it
};

// Lists all tags, so that diagnostics can name them by serial number.
class TagNamesRegistryAsset final : public DataAsset {
 public:
  static constexpr std::string_view ExpectedFilePath = "Assets/Game/Shared/TagNamesRegistry.asset";
  static void Describe(TypeBuilder<TagNamesRegistryAsset>& type);
  void CheckContent(const Reader& reader) const;

  static void LoadAtStart();
  static void Forget() { runtimeInstance_ = nullptr; }
  static std::string GetName(int index);

 private:
  std::vector<Ref<Tag>> Tags_;  // in any order

  inline static constinit TagNamesRegistryAsset* runtimeInstance_ = nullptr;
};

}  // namespace Ostrel::Nembra::GameCore
