#pragma once
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/rendering/detail_group.h"
#include "framework/collections/weighted_list.h"
#include "framework/random/random_number_generator.h"
#include "game/track/themes/look_template.h"
#include "game/track/themes/tag_collection_asset.h"

namespace Ostrel::Nembra::RunnerMode {

class ILookInstancedListener;
class PartColliderCreator;
class SegmentTheme;
struct StyleMirrorValues;

// How a piece's looks give way to one simple look in the distance.
struct LODSettings {
  engine::DetailFade LODFadeMode = engine::DetailFade::None;
  float ScreenRelativeTransitionHeight = 0.04f;  // part of the picture's height below which the simple look is shown
  float FadeTransitionWidth = 0.04f;  // part of that height over which the two mix
  bool AnimateCrossFading = false;  // true: they mix after the change, at any distance

  static void Describe(TypeBuilder<LODSettings>& type);
};

class Style;
// A style in data: its address or the style itself, which is then named after its tags.
class StyleEntry : public Ref<Style> {
 private:
  friend struct engine::Value<StyleEntry>;
  std::shared_ptr<Style> written_;
};

// The looks for one kind of piece, of which one is chosen at random for each. They are written in the theme's file.
class Style : public DataAsset, public LODSettings {
 public:
  enum class LookOffset { None, Offset, Mirror };
  friend EnumNames<LookOffset> NamesOf(LookOffset);

  struct Decoration : WeightedListElement {  // lies on a look
    LookTemplate DecoObject;
    bool Mirrors = false;  // mirrors a model in half of all cases; only for models without shadow

    static void Describe(TypeBuilder<Decoration>& type);
    friend bool operator==(const Decoration&, const Decoration&) = default;
  };
  struct StyledObjectWeightedListElement : WeightedListElement {
    LookTemplate StyledObject;
    LookTemplate LODRepresentation;  // stands for all ground looks of the piece in the distance; null: they stay
    WeightedList<Decoration> DecoObjects;  // one of them is chosen, too

    static void Describe(TypeBuilder<StyledObjectWeightedListElement>& type);
    friend bool operator==(const StyledObjectWeightedListElement&, const StyledObjectWeightedListElement&) = default;
  };
  struct PartLODRepresentationObject : LODSettings {
    Ref<SceneObject> Template;  // null if the look has none
  };
  struct StyleSelection {
    Ref<SceneObject> BaseObject, DecoObject;  // templates; null if none was chosen
    Style::PartLODRepresentationObject PartLODRepresentationObject{};
  };

  static void Describe(TypeBuilder<Style>& type);
  void CheckContent(const Reader& reader) const;
  void OnLoad() override;

  // Takes up to two random numbers: for the look and for the decoration.
  StyleSelection Select(IRandomNumberGenerator& rng) const;
  const WeightedList<StyledObjectWeightedListElement>& StyledObjects() const { return StyledObjects_; }
  const std::vector<Ref<Tag>>& AllTags() const { return TagCollection_.Tags(); }
  const GameCore::TagBitfield& GetTagBitfield() const { return TagCollection_.TagBitfield(); }

  // Styles grouped under this one. Each serves its own tags together with those of this style, which has no looks
  // itself.
  bool HasVariants() const { return !Variants_.empty(); }
  const std::vector<StyleEntry>& GetVariants() const { return Variants_; }

  // Place of the look on its piece, in metres. If LookOffset names a row of the mirror table, that row replaces these
  // values when the theme is indexed.
  Vec3 LookPositionOffset{0};
  Quat LookRotationOffset = NoRotation;
  Vec3 LookScaleMultiplier{1};
  bool HasLookOffset() const;
  bool IsMirrored() const { return LookOffset_ == LookOffset::Mirror; }  // whether it also serves the other side

  virtual void AddStyleLooksAndDecoObjectsTo(LookTemplates& set) const;
  // Including those of the variants; null stands for looks that are missing.
  void GetAllPossibleStyledObjects(LookTemplates& set) const;
  // Appends each style with the tags that it serves. A mirrored copy for the other side of the road follows its
  // original.
  void AddStylesToCollectionByTagsHash(std::vector<std::pair<Ref<Style>, GameCore::TagBitfield>>& styles);
  Owned<Style> CreateMirroredCopy() const;
  static StyleMirrorValues GetOffsetValuesFor(const Style& style);  // throws without a style mirror table

  // The styles for the looks of one piece: one for most pieces, several for a column.
  class IStyleSpecification {
   public:
    virtual ~IStyleSpecification() = default;
    virtual int GetStyleCount() const = 0;
    virtual Ref<RunnerMode::Style> Style(int index) const = 0;
    virtual Vec3 LocalPositionOffset(int index) const = 0;
    virtual Quat LocalRotationOffset(int index) const = 0;
    virtual RunnerMode::ILookInstancedListener* LookInstancedListener(int index) const = 0;  // null: the piece itself
    virtual const std::vector<PartColliderCreator*>* ColliderCreators(int index) const = 0;  // null: the piece's own
    virtual bool TakesLookOffsets() const { return true; }  // whether the offsets of its styles move the looks
  };

  class StyleSpecification final : public IStyleSpecification {  // for pieces with one look
   public:
    explicit StyleSpecification(Ref<RunnerMode::Style> style, RunnerMode::ILookInstancedListener* listener = nullptr,
                                Vec3 offset = Vec3(0), const std::vector<PartColliderCreator*>* colliders = nullptr)
        : style_(style), listener_(listener), offset_(offset), colliders_(colliders) {}
    int GetStyleCount() const override { return 1; }
    Ref<RunnerMode::Style> Style(int) const override { return style_; }
    Vec3 LocalPositionOffset(int) const override { return offset_; }
    Quat LocalRotationOffset(int) const override { return NoRotation; }
    RunnerMode::ILookInstancedListener* LookInstancedListener(int) const override { return listener_; }
    const std::vector<PartColliderCreator*>* ColliderCreators(int) const override { return colliders_; }

   private:
    Ref<RunnerMode::Style> style_;
    RunnerMode::ILookInstancedListener* listener_;
    Vec3 offset_;
    const std::vector<PartColliderCreator*>* colliders_;
  };

 private:
  void IndexUnder(const GameCore::TagBitfield& parentTags,
                  std::vector<std::pair<Ref<Style>, GameCore::TagBitfield>>& styles);

  WeightedList<StyledObjectWeightedListElement> StyledObjects_;
  TagCollectionAsset TagCollection_;
  std::vector<StyleEntry> Variants_;
  LookOffset LookOffset_ = LookOffset::None;  // Mirror: also makes a copy for the other side of the road
  int StyleMirrorEntryID_ = -1;  // row with the offsets in the style mirror table
  Owned<Style> mirrored_;
};

// An object on the road whose look the theme chooses.
class ICanBeStyled {
 public:
  virtual ~ICanBeStyled() = default;
  virtual const std::vector<Ref<Tag>>& Tags() const = 0;  // select the style
  virtual std::string Name() const = 0;
};

// Stores the style of each piece of a stretch.
class IStyleSource {
 public:
  virtual ~IStyleSource() = default;
  virtual bool HasStyle(const ICanBeStyled& part) const = 0;
  virtual void SetStyle(const ICanBeStyled& part, std::shared_ptr<Style::IStyleSpecification> style) = 0;
  virtual Style::IStyleSpecification& GetStyle(const ICanBeStyled& part) const = 0;  // throws if it has none
  virtual bool HasDividerStyle(const ICanBeStyled& part) const = 0;
  virtual void StyleDivider(const ICanBeStyled& part, Ref<Style> style) = 0;
  virtual Ref<Style> GetDividerStyle(const ICanBeStyled& part) const = 0;  // throws if it has none
  virtual void ApplyTheme(const Ref<SegmentTheme>& theme, IRandomNumberGenerator& rng) = 0;
};

}  // namespace Ostrel::Nembra::RunnerMode

template <>
struct engine::Value<Ostrel::Nembra::RunnerMode::StyleEntry>
    : engine::PlainValue<Ostrel::Nembra::RunnerMode::StyleEntry> {
  using Entry = Ostrel::Nembra::RunnerMode::StyleEntry;
  static void Read(Entry& to, const DataNode& data, const Reader& reader);
  static void Write(const Entry& from, DataWriter& data);
};
