#pragma once
#include "framework/tags/tag_bitfield.h"

namespace Ostrel::Nembra::RunnerMode {

// The tags that tell pieces beside the road apart. All three must be set.
class TagGlossary final : public DataAsset {
 public:
  static void Describe(TypeBuilder<TagGlossary>& type);
  void CheckContent(const Reader& reader) const;
  static TagGlossary& GetRuntimeInstance();  // the glossary of NembraDefaultAssets

  bool ContainsLeftPartTag(const TagBitfield& tags) const { return BitFieldContainsTag(tags, LeftPart_); }
  bool ContainsRightPartTag(const TagBitfield& tags) const { return BitFieldContainsTag(tags, RightPart_); }
  bool ContainsLinkedPartTag(const TagBitfield& tags) const { return BitFieldContainsTag(tags, LinkedPart_); }
  static bool BitFieldContainsTag(const TagBitfield& tags, const Ref<Tag>& tag) {
    return tags.GetBit(tag->SerialInteger());
  }

 private:
  Ref<Tag> LeftPart_, RightPart_;
  Ref<Tag> LinkedPart_;  // a piece that spans both sides
};

}  // namespace Ostrel::Nembra::RunnerMode
