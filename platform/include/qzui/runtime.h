#pragma once

#include <set>
#include <string>

namespace qzui::ext {
// The UI-extension runtime. Default-constructible; the library derives its own from QZModuleRuntimeBase.
class QZModuleRuntime {
 public:
  virtual ~QZModuleRuntime() = default;
  virtual void Init(const std::string& assets_folder, bool flag);  // called by the client; calls InitAssets
  virtual const std::string& GetAssets() const;                    // the folder that the base's InitAssets got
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
