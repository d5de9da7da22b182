/*
 * Collects the latest log lines from LogHandler and shows them once an error, assertion or
 * exception arrives. It listens only if a handler is installed by the time of OnCreate.
 */
#include "tools/console/log_panel.h"

#include "engine/objects/scene_object.h"
#include "engine/text/text.h"
#include "tools/console/log_handler.h"

namespace Vantor::Tools {

void LogPanel::Describe(TypeBuilder<LogPanel>& type) {
  type.Field("Panel", &LogPanel::Panel_).Field("Text", &LogPanel::Text_);
}

void LogPanel::OnCreate() {
  if (const auto logs = LogHandler::TryGet()) logs->Logged.Add(this, &LogPanel::Add);
}

void LogPanel::Add(LogType type, std::string_view line) {
  constexpr std::size_t Lines = 4, Letters = 300;
  // Plain lines are stored, too, though they don't open the panel.
  latest_.emplace_back(line.substr(0, Letters));
  if (latest_.size() > Lines) latest_.pop_front();
  if (type == LogType::Log || type == LogType::Warning) return;
  Text_->SetText(Join(latest_, "\n"));
  Panel_->SetActive(true);
}

}  // namespace Vantor::Tools
