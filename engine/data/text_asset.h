#pragma once
#include <string>

#include "engine/data/data_asset.h"

namespace engine {

// Text that the game reads by itself: tables, build information.
class TextAsset final : public DataAsset {
 public:
  static void Describe(TypeBuilder<TextAsset>& type);
  void CheckContent(const Reader& reader) const;
  void OnLoad() override;

  const std::string& Text() const { return Text_; }
  void SetText(std::string text) { Text_ = std::move(text); }

 private:
  std::string Text_;  // the text itself
  std::string File_;  // or the file below assets/ that holds it, with its extension
};

}  // namespace engine
