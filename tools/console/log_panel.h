#pragma once
#include <deque>
#include <string>
#include <string_view>

#include "engine/log/log.h"
#include "engine/ui/label.h"
#include "game/names.h"

namespace Vantor::Tools {

// Comes with each error that is logged, and shows it below the lines before it.
class LogPanel final : public Component {
 public:
  static void Describe(TypeBuilder<LogPanel>& type);
  void OnCreate() override;

 private:
  void Add(LogType type, std::string_view line);

  Ref<SceneObject> Panel_;
  Ref<Label> Text_;
  std::deque<std::string> latest_;
};

}  // namespace Vantor::Tools
