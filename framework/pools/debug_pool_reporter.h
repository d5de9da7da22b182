#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "framework/pools/game_object_pool_collection.h"

namespace Ostrel::Nembra::GameCore {

// Logs how many idle copies each pool of a collection holds, the largest first, to find wasted memory.
class DebugPoolReporter {
 public:
  struct Entry {
    std::string ObjectName;
    float UsageCount;
    std::int32_t ObjectID;  // instance id of the source
    int ObjectCount;  // number of idle copies
    std::string ToString() const;
  };
  struct Report {
    std::vector<Entry> Entries;
    std::string FormatReport(int collectionID) const;
  };

  explicit DebugPoolReporter(const GameObjectPoolCollection& owner) : owner_(&owner), uniqueID_(globalCounter_++) {}
  void LogReportIfTimeElapsed(float interval);  // logs only if so many seconds have passed since the last report
  void LogReport();
  void RecordName(const SceneObject& source) { debugNames_.emplace(source.InstanceId(), source.Name()); }

 private:
  inline static constinit int globalCounter_ = 0;
  const GameObjectPoolCollection* owner_;
  int uniqueID_;
  double lastReportTime_ = 0;
  std::unordered_map<std::int32_t, std::string> debugNames_;
};

class ObjectPoolLogger {};  // for tools; has no content yet

}  // namespace Ostrel::Nembra::GameCore
