/*
 * Turns the state of a pool collection into a sorted log text. LogReport joins the collection's
 * pools and usage counts with the names recorded here, using the source's instance id as the key,
 * and FormatReport writes the lines.
 */
#include "framework/pools/debug_pool_reporter.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/loop/time.h"

namespace Ostrel::Nembra::GameCore {

std::string DebugPoolReporter::Entry::ToString() const {
  return Format("'{0}'({1}) Size:{2} Recent Usages:{3}", ObjectName, ObjectID, ObjectCount, UsageCount);
}

std::string DebugPoolReporter::Report::FormatReport(int collectionID) const {
  int objects = 0;
  for (const Entry& entry : Entries) objects += entry.ObjectCount;
  std::string text =
      Format("[Collection#{0}] Game Object Pools: (entries:{1}) (objects:{2}) (scene gameobject count: {3})\n",
             collectionID, Entries.size(), objects, 0);
  for (const Entry& entry : Entries) {
    // Pools without idle copies get no line, yet the header's entry count includes them.
    if (entry.ObjectCount != 0) text += entry.ToString() + "\n";
  }
  return text;
}

void DebugPoolReporter::LogReportIfTimeElapsed(float interval) {
  // The last report time starts at 0, so the first report also waits for the interval.
  if (Time::Now() > lastReportTime_ + interval) LogReport();
}

void DebugPoolReporter::LogReport() {
  Report report;
  for (const auto& [source, pool] : owner_->pools_) {
    // A source without a recorded name is listed with an empty one, and one without a usage count
    // with 0.
    const auto name = debugNames_.find(source);
    const auto uses = owner_->usageCount_.find(source);
    report.Entries.push_back({name == debugNames_.end() ? "" : name->second,
                              uses == owner_->usageCount_.end() ? 0.f : static_cast<float>(uses->second), source,
                              pool->CountInactive()});
  }
  std::sort(report.Entries.begin(), report.Entries.end(), [](const Entry& a, const Entry& b) {
    // The id breaks ties, so equal counts keep the same order from report to report.
    return a.ObjectCount != b.ObjectCount ? a.ObjectCount > b.ObjectCount : a.ObjectID < b.ObjectID;
  });
  lastReportTime_ = Time::Now();
  Log(report.FormatReport(uniqueID_));
}

}  // namespace Ostrel::Nembra::GameCore
