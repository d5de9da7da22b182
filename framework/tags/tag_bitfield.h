#pragma once
#include <array>
#include <cstdint>
#include <vector>

#include "framework/tags/tag.h"

namespace Ostrel::Nembra::GameCore {

// A set of tags, one bit for each serial number: tests run for every track node and every collision.
class TagBitfield {
 public:
  static constexpr int Size = 256;

  TagBitfield() = default;
  explicit TagBitfield(const std::vector<Ref<Tag>>& tags) { ReinitializeData(tags); }

  bool GetBit(int which) const { return words_[which / 32] >> which % 32 & 1; }
  void SetBit(int which, bool value);
  void ReinitializeData(const std::vector<Ref<Tag>>& segmentTags);

  // Every tag of the other is here.
  bool MatchesAll(const TagBitfield& other) const { return Merge(*this, other) == *this; }
  bool MatchesAny(const TagBitfield& other) const {
    std::uint32_t shared = 0;
    for (int i = 0; i < Words; ++i) shared |= words_[i] & other.words_[i];
    return shared != 0;
  }
  static TagBitfield Merge(const TagBitfield& a, const TagBitfield& b) {
    TagBitfield both;
    for (int i = 0; i < Words; ++i) both.words_[i] = a.words_[i] | b.words_[i];
    return both;
  }
  friend bool operator==(const TagBitfield& a, const TagBitfield& b) { return a.words_ == b.words_; }
  std::int32_t GetHashCode() const;  // the same in every run: criteria sort by it

  bool SegmentTagsHasNull = false;  // the list it was made of had a missing tag
  bool DataIsValid = false;  // for owners who rebuild it lazily

 private:
  static constexpr int Words = Size / 32;
  std::array<std::uint32_t, Words> words_{};
};

// Whole masks of 64 bits, for sets of fewer things.
namespace BitfieldHelper {
constexpr std::int64_t Merge(std::int64_t bitfield, std::int64_t other) { return bitfield | other; }
constexpr bool GetBit(std::int64_t bitfield, int which) {
  return static_cast<std::uint64_t>(bitfield) >> (which & 63) & 1;
}
constexpr bool GetAny(std::int64_t bitfield, std::int64_t mask) { return (bitfield & mask) != 0; }
constexpr bool GetAll(std::int64_t bitfield, std::int64_t test) { return (bitfield | test) == bitfield; }
constexpr void SetBit(std::int64_t& bitfield, int which, bool value) {
  const auto bit = static_cast<std::int64_t>(std::uint64_t{1} << (which & 63));
  bitfield = value ? bitfield | bit : bitfield & ~bit;
}
template <class Bits>
constexpr void SetBits(std::int64_t& bitfield, const Bits& whichBits) {  // exactly these
  bitfield = 0;
  for (const int which : whichBits) SetBit(bitfield, which, true);
}
}  // namespace BitfieldHelper

}  // namespace Ostrel::Nembra::GameCore

template <>
struct std::hash<Ostrel::Nembra::GameCore::TagBitfield> {
  std::size_t operator()(const Ostrel::Nembra::GameCore::TagBitfield& tags) const {
    return static_cast<std::uint32_t>(tags.GetHashCode());
  }
};
