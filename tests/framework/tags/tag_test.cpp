/*
 * Checks the bit set that stands for a group of tags, where a tag's serial number is its bit and
 * 255 is the highest. The helper below builds sets straight from numbers; a later test builds them
 * from Tag objects and covers null and unnumbered ones.
 */
#include <gtest/gtest.h>

#include "engine/errors/errors.h"
#include "engine/loop/test_game.h"
#include "framework/tags/tag_bitfield.h"

using namespace Ostrel::Nembra::GameCore;

namespace {

TagBitfield Tags(std::initializer_list<int> serials) {
  TagBitfield tags;
  for (const int serial : serials) tags.SetBit(serial, true);
  return tags;
}

TEST(TagBitfield, ComparesSetsUpToTheLastBit) {
  // Pairs that meet only in bit 31 or 255, where a sign bit or the end of the storage could go
  // wrong.
  EXPECT_TRUE(Tags({31}).MatchesAny(Tags({31, 0})));
  EXPECT_TRUE(Tags({255}).MatchesAny(Tags({3, 255})));
  // An empty set asks for nothing, so it is matched.
  EXPECT_TRUE(Tags({5}).MatchesAll({}));
  EXPECT_FALSE(Tags({5}).MatchesAll(Tags({5, 64})));
  // Exact values, so a change in how the hash is mixed shows up here.
  EXPECT_EQ(Tags({}).GetHashCode(), -573762552);
  EXPECT_EQ(Tags({0}).GetHashCode(), -609921705);
}

TEST(TagBitfield, IsMadeOfTagsAndTellsOfMissingOnes) {
  engine::TestGame game;
  const auto ice = engine::Make<Tag>("Ice"), broken = engine::Make<Tag>("Broken");
  ice->SetSerialInteger(200);
  ice->GenerateAssetIdentifier();
  // The copy is another object but keeps the identifier, and that is what counts as equal.
  EXPECT_TRUE(Tag::TagEquals(ice.get(), engine::Copy(*ice).get()));
  EXPECT_FALSE(Tag::TagEquals(ice.get(), broken.get()));
  const TagBitfield tags({ice.get(), nullptr});
  EXPECT_TRUE(tags.GetBit(200));
  // A null tag sets no bit. It is skipped and remembered in this flag.
  EXPECT_TRUE(tags.SegmentTagsHasNull);
  // No serial was given to this tag yet. 256, tried next, is one past the last bit.
  EXPECT_THROW(TagBitfield({broken.get()}), engine::OutOfRange);
  broken->SetSerialInteger(256);
  EXPECT_THROW(TagBitfield({broken.get()}), engine::OutOfRange);
}

TEST(BitfieldHelper, ReachesTheSignBit) {
  std::int64_t mask = 0;
  BitfieldHelper::SetBits(mask, std::array{40, 63});
  EXPECT_TRUE(BitfieldHelper::GetBit(mask, 63));
  BitfieldHelper::SetBit(mask, 40, false);
  // With bit 40 cleared, only the sign bit is left, which is the smallest 64-bit value.
  EXPECT_EQ(mask, std::numeric_limits<std::int64_t>::min());
}

}  // namespace
