#pragma once

#include <memory>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Edits a Lottie animation in memory:
//
//   LottieEditor editor(json);
//   if (auto layer = editor.EditLayer(0)) layer->OffsetPoint(1, 10, -5)->SetDocumentText(0, "Hello");
//   std::string edited = editor.SetFrameRate(30)->Commit();
//
// Editing functions return `this`. If a target does not exist or has another form, they leave it unchanged. Indexes
// that are out of range are logged as errors.
//
// Store the result of EditAsset() or EditLayer() before you edit, because the pointer that a chained call returns does
// not own the editor.
//
// AssetEditor and LayerEditor point into the LottieEditor's document. They are valid until that editor is destroyed or
// assigned to. Use an editor and its sub-editors from one thread at a time.
namespace velmo {

class VELMO_EXPORT LayerEditor {
 public:
  // `layer` must not be null.
  explicit LayerEditor(Variant* layer);

  // Moves the position at key frame `index`. A position that is not animated counts as one key frame. A position that
  // is split into x and y has none.
  LayerEditor* OffsetPoint(unsigned int index, float dx, float dy);

  // Rotates the tangents of the motion path at key frame `index`. Positive angles turn from +x towards +y.
  LayerEditor* RotatePoint(unsigned int index, float degrees);

  // Sets the scale at key frame `index`, in percent.
  LayerEditor* SetScale(unsigned int index, float sx, float sy);

  // Sets the text of a text layer at key frame `index`.
  LayerEditor* SetDocumentText(unsigned int index, const std::string& text);

 private:
  Variant* layer_;
};

class VELMO_EXPORT AssetEditor {
 public:
  // `asset` must not be null.
  explicit AssetEditor(Variant* asset);

  // Sets the file name of an image asset.
  AssetEditor* SetPath(const std::string& path);

  // Returns null if the asset has no such layer.
  std::unique_ptr<LayerEditor> EditLayer(unsigned int index);

  // Invalidates the editors of this asset's layers.
  AssetEditor* RemoveLayer(unsigned int index);

 private:
  Variant* asset_;
};

class VELMO_EXPORT LottieEditor {
 public:
  // If the text is not a JSON object, logs an error, and all edits have no effect.
  explicit LottieEditor(const std::string& json);
  LottieEditor(const char* data, unsigned int length);

  LottieEditor* SetFrameRate(int frame_rate);

  // Removes the embedded glyphs.
  LottieEditor* ClearChars();

  // These return null if there is no such asset or layer.
  std::unique_ptr<AssetEditor> EditAsset(const std::string& id);
  std::unique_ptr<LayerEditor> EditLayer(unsigned int index);

  // Returns the document as indented JSON. The editor stays usable.
  std::string Commit() const;

 private:
  Variant document_;
};

}  // namespace velmo
