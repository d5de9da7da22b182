#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "framework/tags/tag_bitfield.h"

namespace Ostrel::Nembra::RunnerMode {

// A list of tags with its bit set for quick tests; a field of many assets. In data it is the tags' names, which are
// files under tags/: "gutter column left".
class TagCollectionAsset {
 public:
  TagCollectionAsset() = default;
  explicit TagCollectionAsset(std::vector<Ref<Tag>> tags) : Tags_(std::move(tags)) {}

  const std::vector<Ref<Tag>>& Tags() const { return Tags_; }  // may contain duplicates
  const GameCore::TagBitfield& TagBitfield() const {  // updated on the first call after a change
    if (!bits_.DataIsValid) {
      bits_.ReinitializeData(Tags_);
      bits_.DataIsValid = true;
    }
    return bits_;
  }
  std::int32_t TagsHash() const { return TagBitfield().GetHashCode(); }

  void AddTag(const Ref<Tag>& tag) { Changed().push_back(tag); }
  void AddTags(const std::vector<Ref<Tag>>& tags) { Changed().insert(Tags_.end(), tags.begin(), tags.end()); }
  void AddTags(const TagCollectionAsset& other) { AddTags(std::vector(other.Tags_)); }
  void RemoveTag(const Ref<Tag>& tag) {  // removes only the first of duplicates
    const auto found = std::find(Tags_.begin(), Tags_.end(), tag);
    if (found != Tags_.end()) Changed().erase(found);
  }
  void ClearTags() { Changed().clear(); }

  std::string Names() const;

  // Both return a new collection in the order of this one.
  TagCollectionAsset IntersectWith(const TagCollectionAsset& other) const { return Filtered(other, true); }
  TagCollectionAsset ExceptWith(const TagCollectionAsset& other) const { return Filtered(other, false); }

 private:
  std::vector<Ref<Tag>>& Changed() {
    bits_.DataIsValid = false;
    return Tags_;
  }
  TagCollectionAsset Filtered(const TagCollectionAsset& other, bool inOther) const {
    TagCollectionAsset chosen;
    for (const Ref<Tag>& tag : Tags_) {
      if ((std::find(other.Tags_.begin(), other.Tags_.end(), tag) != other.Tags_.end()) == inOther) chosen.AddTag(tag);
    }
    return chosen;
  }

  std::vector<Ref<Tag>> Tags_;
  mutable GameCore::TagBitfield bits_;
};

}  // namespace Ostrel::Nembra::RunnerMode

template <>
struct engine::Value<Ostrel::Nembra::RunnerMode::TagCollectionAsset>
    : engine::PlainValue<Ostrel::Nembra::RunnerMode::TagCollectionAsset> {
  using Tags = Ostrel::Nembra::RunnerMode::TagCollectionAsset;
  static void Read(Tags& to, const DataNode& data, const Reader& reader);
  static void Write(const Tags& from, DataWriter& data) { data.SetText(from.Names()); }
};
template <>
struct engine::DataKind<Ostrel::Nembra::RunnerMode::TagCollectionAsset> {
  static std::string Text() { return "names of tags, as in \"easy gap\""; }
};
