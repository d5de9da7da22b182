#pragma once
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::Sky {

// The bend for a curve's value of 1, in metres for each square metre.
inline constexpr float MaxHorizontal = 0.005f, MaxVertical = 0.001f;

// The bend of one part of a theme.
class CurveProperties {
 public:
  static void Describe(TypeBuilder<CurveProperties>& type) {
    type.Field("SubThemeName", &CurveProperties::SubThemeName)
        .Field("HorizontalOffset", &CurveProperties::HorizontalOffset_)
        .Field("VerticalOffset", &CurveProperties::VerticalOffset_)
        .Field("TransitionTime", &CurveProperties::TransitionTime);
  }
  std::string SubThemeName;
  float TransitionTime = 0;  // seconds

  float HorizontalOffset() const { return HorizontalOffset_ * MaxHorizontal; }
  float VerticalOffset() const { return VerticalOffset_ * MaxVertical; }
  void SetHorizontalOffset(float value) { HorizontalOffset_ = value; }  // -1 to 1
  void SetVerticalOffset(float value) { VerticalOffset_ = value; }

 private:
  float HorizontalOffset_ = 0, VerticalOffset_ = 0;
};

// Bends for tools to keep; a run takes those of SegmentThemeCurveExtension.
class CurvePropertiesTable final : public DataAsset {
 public:
  static void Describe(TypeBuilder<CurvePropertiesTable>& type) {
    type.Field("CurvePropertyName", &CurvePropertiesTable::CurvePropertyName)
        .Field("EditorCurvePropertyName", &CurvePropertiesTable::EditorCurvePropertyName)
        .Field("OnIDChanged", &CurvePropertiesTable::OnIDChanged)
        .Field("CurvePropertiesList", &CurvePropertiesTable::CurvePropertiesList);
  }
  std::string CurvePropertyName, EditorCurvePropertyName;  // names of global values
  Event<int> OnIDChanged;
  std::vector<CurveProperties> CurvePropertiesList;
};

// Keeps a table with an object.
class CurveModifyOnInstantiate final : public Component {
 public:
  static void Describe(TypeBuilder<CurveModifyOnInstantiate>& type) {
    type.Field("properties", &CurveModifyOnInstantiate::Properties)
        .Field("currentID", &CurveModifyOnInstantiate::CurrentID);
  }
  Ref<CurvePropertiesTable> Properties;
  int CurrentID = 0;
};

}  // namespace Vantor::Sky
