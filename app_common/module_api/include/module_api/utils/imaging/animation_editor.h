#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// <windows.h> defines ReplaceText as a macro, which would rename the method below.
#undef ReplaceText

namespace velmo {

// Builds the command that tells the client's animation player which file to play and what to replace in it:
//
//   AnimationEditor editor("raise_hand.json");
//   editor.ReplaceText(0, nickname);
//   SetPropValue(kAnimation, editor.Commit());
//
// Each setter overwrites its previous value, so a command replaces at most one image and one text.
class VELMO_EXPORT AnimationEditor {
 public:
  explicit AnimationEditor(const std::string& path);

  void ReplaceImage(int index, const std::string& path);
  void ReplaceText(int index, const std::string& text);
  void ReplaceTransform(const std::string& transform);

  // Sets the file to play in the dark theme.
  void SetDarkPath(const std::string& path);

  // Returns a copy of the command. The editor stays usable.
  Variant Commit() const;

 private:
  Variant command_;
};

}  // namespace velmo
