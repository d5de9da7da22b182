#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "framework/files/addressables_proxy.h"

namespace Ostrel::Nembra::GameCore {

// Tags classify content. Two tags with the same GUID are equal.
class Tag final : public IdentifiableSO {
 public:
  static void Describe(TypeBuilder<Tag>& type);
  void CheckContent(const Reader& reader) const;

  int SerialInteger() const { return SerialInteger_; }
  void SetSerialInteger(int serial) { SerialInteger_ = serial; }
  static bool TagEquals(const Ref<Tag>& a, const Ref<Tag>& b) {  // false when either is null
    return a && b && a->GetAssetIdentifier() == b->GetAssetIdentifier();
  }

 private:
  int SerialInteger_ = -1;  // unique index in TagBitfield, 0 to 255
};

// The list of all tags, by which diagnostics find a tag's name from its serial number.
class TagNamesRegistryAsset final : public AddressablesProxySO {
 public:
  static constexpr std::string_view ExpectedResourceName = "TagNamesRegistry";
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
