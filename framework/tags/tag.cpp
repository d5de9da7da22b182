/*
 * Checks the serial numbers of tags when asked to and finds a tag's name from its number. Names
 * come from one registry that is loaded asynchronously, so until it arrives GetName answers with a
 * fixed text.
 */
#include "framework/tags/tag.h"

#include <set>

#include "engine/text/format.h"
#include "framework/tags/tag_bitfield.h"

namespace Ostrel::Nembra::GameCore {

void Tag::Describe(TypeBuilder<Tag>& type) { type.Base<IdentifiableSO>().Field("SerialInteger", &Tag::SerialInteger_); }

void Tag::CheckContent(const Reader& reader) const {
  // The default of -1 is out of range, so a tag that never got a number is reported too.
  if (SerialInteger_ < 0 || SerialInteger_ >= TagBitfield::Size) {
    reader.Complain(Format("SerialInteger must be 0 to {0}", TagBitfield::Size - 1));
  }
}

void TagNamesRegistryAsset::Describe(TypeBuilder<TagNamesRegistryAsset>& type) {
  type.Base<IdentifiableSO>().Field("Tags", &TagNamesRegistryAsset::Tags_);
}

void TagNamesRegistryAsset::CheckContent(const Reader& reader) const {
  std::set<int> taken;
  for (const Ref<Tag>& tag : Tags_) {
    // The insertion fails if the number is already in the set, so the later tag of a pair is the
    // one reported.
    if (tag && !taken.insert(tag->SerialInteger()).second) {
      reader.Complain(Format("\"{0}\" has the number {1} of another tag", tag->Name(), tag->SerialInteger()));
    }
  }
}

void TagNamesRegistryAsset::LoadAtStart() {
  runtimeInstance_ = nullptr;
  if (!assets->Exists(ExpectedFilePath)) return;
  AddressablesProxy::TryGetInstance().LoadAssetAsync(
      std::string(ExpectedFilePath), [](const AddressablesProxy::AssetHandle& handle, const std::string&) {
        // An asset of another type leaves the pointer null.
        runtimeInstance_ = dynamic_cast<TagNamesRegistryAsset*>(handle.Result());
      });
}

std::string TagNamesRegistryAsset::GetName(int index) {
  if (!runtimeInstance_) return "TagsNamesRegistryAsset Missing";
  for (const Ref<Tag>& tag : runtimeInstance_->Tags_) {
    if (tag && tag->SerialInteger() == index) return tag->Name();
  }
  return Format("Missing#{0}", index);
}

}  // namespace Ostrel::Nembra::GameCore
