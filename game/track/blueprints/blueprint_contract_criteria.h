/*
 * Judges whether a stretch of track meets a contract, one condition per object. A concrete
 * criterion holds the value that it demands and gives its verdict in BlueprintSatisfiesCriteria,
 * while GetShape and GetShapePriority let a caller settle on one shape when several criteria of a
 * contract name one. Criteria are compared by value, not by address: unless a class overrides
 * Equals, two of them are the same when their ToString texts match. ValueText, Equals and
 * GetHashCode therefore belong together, and a new field in a criterion has to be reflected in all
 * three.
 */
#pragma once
#include <string>

#include "framework/tags/tag.h"
#include "game/powers/powers_table_entry_handle.h"
#include "game/track/experiences/segment_experience.h"
#include "game/track/themes/tag_boolean_expression.h"

namespace Ostrel::Nembra::RunnerMode {

// A forward declaration is enough because only references and Ref handles to it appear below. Code
// that looks inside a blueprint needs the full type and so cannot be inline here.
class TrackBlueprintTemplate;

// One condition that a stretch must meet to satisfy a contract. Contracts share criteria, so a criterion never changes
// once it is made.
class BlueprintContractCriteria : public engine::Part {
 public:
  virtual bool BlueprintSatisfiesCriteria(const TrackBlueprintTemplate& blueprint) const = 0;
  // The shape that the criterion demands, None if it demands none. The shape with the highest priority wins: an exact
  // stretch tells more than a shape.
  virtual TrackSegmentShape GetShape() const { return TrackSegmentShape::None; }
  virtual int GetShapePriority() const { return 0; }
  virtual void CheckContent(const Reader&) const {}
  // Whether both are of the same class and have the same value.
  virtual bool Equals(const BlueprintContractCriteria& other) const { return ToString() == other.ToString(); }
  // The constant 0 keeps the rule for a class that does not override it: all its objects collide
  // and Equals tells them apart, at the price of slower lookups. An override may only use what
  // Equals also compares, or equal criteria would get different hashes.
  virtual int GetHashCode() const { return 0; }  // the same for the same value
  std::string ToString() const;  // its class and value

 protected:
  // Where Equals is inherited, this text decides whether two criteria are the same, so different
  // values must give different texts.
  virtual std::string ValueText() const = 0;
};

// The number of ways out of a fork.
enum class BlueprintBranchCount { None = 0, TwoBranch = 2, ThreeBranch = 3 };
// The parameter's type selects the overload, which lets each enum here have a NamesOf of its own.
EnumNames<BlueprintBranchCount> NamesOf(BlueprintBranchCount);

class BranchCountBlueprintContractCriteria final : public BlueprintContractCriteria {
 public:
  explicit BranchCountBlueprintContractCriteria(BlueprintBranchCount count = BlueprintBranchCount::None)
      : BranchCountValue_(count) {}
  static void Describe(TypeBuilder<BranchCountBlueprintContractCriteria>& type);
  bool BlueprintSatisfiesCriteria(const TrackBlueprintTemplate& blueprint) const override;
  // The enumerators are the hashes: 0 for None, 2 for TwoBranch and 3 for ThreeBranch. Equals is
  // inherited, so ValueText must tell these three apart.
  int GetHashCode() const override { return static_cast<int>(BranchCountValue_); }

 private:
  std::string ValueText() const override;
  BlueprintBranchCount BranchCountValue_;
};

class HasExperienceTagBlueprintContractCriteria final : public BlueprintContractCriteria {
 public:
  // Without an argument the tag is null, a state that every method reading ExperienceTagValue_ can
  // meet.
  explicit HasExperienceTagBlueprintContractCriteria(Ref<Tag> tag = nullptr) : ExperienceTagValue_(tag) {}
  static void Describe(TypeBuilder<HasExperienceTagBlueprintContractCriteria>& type);
  bool BlueprintSatisfiesCriteria(const TrackBlueprintTemplate& blueprint) const override;
  // Replaces the comparison by text, so GetHashCode is overridden with it; change the two
  // together.
  bool Equals(const BlueprintContractCriteria& other) const override;
  int GetHashCode() const override;

 private:
  std::string ValueText() const override;
  Ref<Tag> ExperienceTagValue_;
};

class DoesNotHaveExperienceTagBlueprintContractCriteria final : public BlueprintContractCriteria {
 public:
  explicit DoesNotHaveExperienceTagBlueprintContractCriteria(Ref<Tag> tag = nullptr) : ExperienceTagValue_(tag) {}
  static void Describe(TypeBuilder<DoesNotHaveExperienceTagBlueprintContractCriteria>& type);
  bool BlueprintSatisfiesCriteria(const TrackBlueprintTemplate& blueprint) const override;
  bool Equals(const BlueprintContractCriteria& other) const override;
  int GetHashCode() const override;

 private:
  std::string ValueText() const override;
  Ref<Tag> ExperienceTagValue_;
};

// Accepts the stretches whose tags satisfy a boolean expression.
class ExperienceTagLogicalExpressionBlueprintContractCriteria final : public BlueprintContractCriteria {
 public:
  static void Describe(TypeBuilder<ExperienceTagLogicalExpressionBlueprintContractCriteria>& type);
  bool BlueprintSatisfiesCriteria(const TrackBlueprintTemplate& blueprint) const override;
  // GetHashCode is not overridden beside this, so all expressions hash to 0 and this comparison
  // alone separates them.
  bool Equals(const BlueprintContractCriteria& other) const override;

 private:
  std::string ValueText() const override;
  // The criterion is the sole owner of its expression, which also means that it cannot be copied.
  std::unique_ptr<TagBooleanExpression> Expression_;  // null accepts every stretch
};

class ExactBlueprintBlueprintContractCriteria final : public BlueprintContractCriteria {
 public:
  explicit ExactBlueprintBlueprintContractCriteria(Ref<TrackBlueprintTemplate> exact = nullptr)
      : ExactTemplate_(exact) {}
  static void Describe(TypeBuilder<ExactBlueprintBlueprintContractCriteria>& type);
  bool BlueprintSatisfiesCriteria(const TrackBlueprintTemplate& blueprint) const override;
  // Defined out of line because the shape comes from a type that is only declared here.
  TrackSegmentShape GetShape() const override;
  // Beats the 0 that ShapeBlueprintContractCriteria inherits: if a contract holds both, the shape
  // of ExactTemplate_ counts.
  int GetShapePriority() const override { return 1; }
  bool Equals(const BlueprintContractCriteria& other) const override;
  int GetHashCode() const override;

 private:
  std::string ValueText() const override;
  Ref<TrackBlueprintTemplate> ExactTemplate_;
};

// Limits for the number of lanes at the beginning and at the end of the stretch.
class LanesCountBlueprintContractCriteria final : public BlueprintContractCriteria {
 public:
  LanesCountBlueprintContractCriteria() = default;
  // Stores the limits as given, without correcting them. After (3, 2, 0, 1) the starting minimum
  // stays above its maximum until ValidateMinMaxValues makes the limits 2, 2, 1, 1.
  LanesCountBlueprintContractCriteria(int minStarting, int maxStarting, int minEnding, int maxEnding)
      : MinimumStartingLanesCount_(minStarting),
        MaximumStartingLanesCount_(maxStarting),
        MinimumEndingLanesCount_(minEnding),
        MaximumEndingLanesCount_(maxEnding) {}
  static void Describe(TypeBuilder<LanesCountBlueprintContractCriteria>& type);
  // Being const, it can report limits but not repair them; that is left to ValidateMinMaxValues.
  void CheckContent(const Reader& reader) const override;
  // Call it before the criterion is shared: it alters the value that comparison and hash rest on,
  // so a criterion already used as a key could no longer be found.
  void ValidateMinMaxValues();  // raises values below 1 to 1 and lowers a minimum above its maximum
  bool BlueprintSatisfiesCriteria(const TrackBlueprintTemplate& blueprint) const override;
  int GetHashCode() const override;

 private:
  // Has to include all four limits, since the inherited Equals sees nothing else of them.
  std::string ValueText() const override;
  int MinimumStartingLanesCount_ = 1, MaximumStartingLanesCount_ = 1;
  int MinimumEndingLanesCount_ = 1, MaximumEndingLanesCount_ = 1;
};

class LengthBlueprintContractCriteria final : public BlueprintContractCriteria {
 public:
  explicit LengthBlueprintContractCriteria(float metres = 0) : LengthValue_(metres) {}
  static void Describe(TypeBuilder<LengthBlueprintContractCriteria>& type);
  bool BlueprintSatisfiesCriteria(const TrackBlueprintTemplate& blueprint) const override;
  // The inherited version would compare printed digits. If this one lets nearly equal lengths pass
  // as the same, GetHashCode must return one hash for them too.
  bool Equals(const BlueprintContractCriteria& other) const override;
  int GetHashCode() const override;

 private:
  std::string ValueText() const override;
  float LengthValue_;  // metres
};

// Demands nothing of the obstacles yet: accepts every stretch.
class ObstaclesBlueprintContractCriteria final : public BlueprintContractCriteria {
 public:
  static void Describe(TypeBuilder<ObstaclesBlueprintContractCriteria>&) {}
  bool BlueprintSatisfiesCriteria(const TrackBlueprintTemplate&) const override { return true; }

 private:
  // The text is constant, so any two of these criteria are equal, in keeping with the inherited
  // hash of 0.
  std::string ValueText() const override { return "None"; }
};

// Accepts stretches with a place where this power can lie.
class PowerBlueprintContractCriteria final : public BlueprintContractCriteria {
 public:
  explicit PowerBlueprintContractCriteria(PowersTableEntryHandle power = {}) : PowersHandleValue_(power) {}
  static void Describe(TypeBuilder<PowerBlueprintContractCriteria>& type);
  bool BlueprintSatisfiesCriteria(const TrackBlueprintTemplate& blueprint) const override;
  PowersTableEntryHandle PowersHandleValue() const { return PowersHandleValue_; }
  bool Equals(const BlueprintContractCriteria& other) const override;
  // Handles that differ in anything but PowerID merely collide; Equals has the last word.
  int GetHashCode() const override { return PowersHandleValue_.PowerID; }

 private:
  std::string ValueText() const override;
  PowersTableEntryHandle PowersHandleValue_;
};

class ShapeBlueprintContractCriteria final : public BlueprintContractCriteria {
 public:
  explicit ShapeBlueprintContractCriteria(TrackSegmentShape shape = TrackSegmentShape::Straight) : ShapeValue_(shape) {}
  static void Describe(TypeBuilder<ShapeBlueprintContractCriteria>& type);
  bool BlueprintSatisfiesCriteria(const TrackBlueprintTemplate& blueprint) const override;
  // A ShapeValue_ of None would read to callers as no demand for a shape.
  TrackSegmentShape GetShape() const override { return ShapeValue_; }
  int GetHashCode() const override { return static_cast<int>(ShapeValue_); }

 private:
  std::string ValueText() const override;
  TrackSegmentShape ShapeValue_;
};

enum class TurnDirection { Left, Right };
EnumNames<TurnDirection> NamesOf(TurnDirection);

// Left and Right both keep the inherited hash of 0, so only their texts distinguish them.
class TurnDirectionBlueprintContractCriteria final : public BlueprintContractCriteria {
 public:
  explicit TurnDirectionBlueprintContractCriteria(TurnDirection direction = TurnDirection::Left)
      : TurnDirection_(direction) {}
  static void Describe(TypeBuilder<TurnDirectionBlueprintContractCriteria>& type);
  bool BlueprintSatisfiesCriteria(const TrackBlueprintTemplate& blueprint) const override;

 private:
  std::string ValueText() const override;
  RunnerMode::TurnDirection TurnDirection_;
};

// Which of the two ways out of a fork bend.
enum class BlueprintBranchShape { BothCurving, LeftStraight, RightStraight };
EnumNames<BlueprintBranchShape> NamesOf(BlueprintBranchShape);

class TwoWayJunctionShapeBlueprintContractCriteria final : public BlueprintContractCriteria {
 public:
  explicit TwoWayJunctionShapeBlueprintContractCriteria(BlueprintBranchShape shape = BlueprintBranchShape::BothCurving)
      : BranchShapeValue_(shape) {}
  static void Describe(TypeBuilder<TwoWayJunctionShapeBlueprintContractCriteria>& type);
  bool BlueprintSatisfiesCriteria(const TrackBlueprintTemplate& blueprint) const override;
  // Hashes of different classes may coincide: RightStraight gives 2, as does TwoBranch in
  // BranchCountBlueprintContractCriteria. The inherited Equals still separates them, because
  // ToString includes the class.
  int GetHashCode() const override { return static_cast<int>(BranchShapeValue_); }

 private:
  std::string ValueText() const override;
  BlueprintBranchShape BranchShapeValue_;
};

}  // namespace Ostrel::Nembra::RunnerMode
