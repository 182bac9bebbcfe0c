#pragma once

#include <set>
#include <string>

namespace qzui::ext {

// The runtime for UI extensions. The library derives its own from QZModuleRuntimeBase.
class QZModuleRuntime {
 public:
  virtual ~QZModuleRuntime() = default;

  // Called by the client. Calls InitAssets().
  virtual void Init(const std::string& assets_folder, bool flag);

  // Returns the folder that was passed to QZModuleRuntime::InitAssets().
  virtual const std::string& GetAssets() const;

  virtual void RegisterWidget(const std::string& view_type);
  bool HasWidget(const std::string& view_type) const;

 protected:
  virtual void InitAssets(const std::string& path, bool flag);

 private:
  std::string assets_;
  std::set<std::string> widgets_;
};

class QZModuleRuntimeBase : public QZModuleRuntime {};
}  // namespace qzui::ext
