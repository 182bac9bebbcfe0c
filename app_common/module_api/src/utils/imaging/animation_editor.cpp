/*
 * Collects edits to an animation as one map that starts with its path. Each method only records
 * its arguments under a key, without checking the index or opening a file. Commit() returns the
 * map and leaves the editor's own unchanged.
 */
#include "module_api/utils/imaging/animation_editor.h"

namespace velmo {

AnimationEditor::AnimationEditor(const std::string& path) : command_(VariantMap{{"path", path}}) {}

void AnimationEditor::ReplaceImage(int index, const std::string& path) {
  command_.Set("image_modifiers", VariantArray{}).Add(VariantMap{{"index", index}, {"path", path}});
}

void AnimationEditor::ReplaceText(int index, const std::string& text) {
  command_.Set("text_modifiers", VariantArray{}).Add(VariantMap{{"index", index}, {"text", text}});
}

void AnimationEditor::ReplaceTransform(const std::string& transform) { command_.Set("transform", transform); }
void AnimationEditor::SetDarkPath(const std::string& path) { command_.Set("dark_path", path); }
Variant AnimationEditor::Commit() const { return command_; }

}  // namespace velmo
