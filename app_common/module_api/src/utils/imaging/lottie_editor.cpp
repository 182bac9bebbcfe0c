#include "module_api/utils/imaging/lottie_editor.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <string_view>

#include "module_api/utils/foundation/log.h"

// Members are looked up with Variant::Get() throughout, because operator[] would add the missing ones to the document.
namespace velmo {
namespace {

constexpr double kPi = 3.14159265;
constexpr float kHalfTurnDegrees = 180;

Variant Parse(const char* data, size_t length) {
  Variant document = data ? Variant::FromJsonStr(data, length) : Variant();
  if (!document.IsMap()) VELMO_LOG(Error) << "parse animation failed";
  return document;
}

bool CheckIndex(size_t index, size_t count) {
  if (index >= count) VELMO_LOG(Error) << index << " is over " << count;
  return index < count;
}

// ---- Properties and key frames ----

// The "k" of a property holds either key frames or a static value, which is a number or an array of numbers.
bool IsStatic(const Variant& k) { return !k.IsArray() || k[0].IsNumber(); }

size_t GetKeyFrameCount(const Variant& property) {
  if (!property.Has("k")) return 0;
  return IsStatic(property["k"]) ? 1 : property["k"].Size();
}

// Returns the key frame, or the value of a static property. Returns null if `index` is out of range.
Variant* GetKeyFrame(Variant& property, size_t index) {
  const size_t count = GetKeyFrameCount(property);
  if (count == 0) {
    VELMO_LOG(Error) << "no keyframes";
    return nullptr;
  }
  if (!CheckIndex(index, count)) return nullptr;
  Variant& k = property.Get("k");
  return IsStatic(k) ? &k : &k[index];
}

// Returns the layer's transform property `name`, or null if it has no key frame `index`.
Variant* FindTransform(Variant& layer, const char* name, size_t index) {
  Variant& property = layer.Get("ks").Get(name);
  const size_t count = GetKeyFrameCount(property);
  if (index < count) return &property;
  VELMO_LOG(Error) << index << " is larger than " << count;
  return nullptr;
}

// ---- Vectors ----

struct Point {
  double x, y;
};

// Replaces the first two components of `vector` with `change(point)`. Does nothing unless both are numbers.
template <class Change>
void ChangeVector(Variant& vector, Change change) {
  VariantArray& components = vector.AsArray();
  if (components.size() < 2 || !components[0].IsNumber() || !components[1].IsNumber()) return;
  const Point point = change(Point{components[0].AsDouble(), components[1].AsDouble()});
  components[0] = point.x;
  components[1] = point.y;
}

// Changes the value at key frame `index`, which the previous key frame may repeat as its end value.
template <class Change>
void ChangeTransform(Variant& layer, const char* name, size_t index, Change change) {
  Variant* property = FindTransform(layer, name, index);
  if (!property) return;
  if (index > 0) ChangeVector(GetKeyFrame(*property, index - 1)->Get("e"), change);
  Variant& frame = *GetKeyFrame(*property, index);
  ChangeVector(frame.IsArray() ? frame : frame.Get("s"), change);
}

void RotateTangent(Variant& tangent, float degrees) {
  const double angle = degrees / kHalfTurnDegrees * kPi;
  const double cosine = std::cos(angle), sine = std::sin(angle);
  ChangeVector(tangent, [&](Point p) { return Point{p.x * cosine - p.y * sine, p.x * sine + p.y * cosine}; });
}

// ---- Layers and output ----

bool CheckAssetLayer(const Variant& asset, size_t index) {
  if (asset["layers"].IsArray()) return CheckIndex(index, asset["layers"].Size());
  VELMO_LOG(Error) << "asset not contains layers";
  return false;
}

// Some players read members in order, and need an object's direction ("d") and type ("ty") first. The other members
// keep their order, because "ddd" must precede "ks". In a stroke, recognized by its width ("w"), "d" is the dash list
// and must follow the type. It also stays behind the type in a rectangle or star, recognized by "r": a player that
// ignores the members before "ty" would draw these in the wrong direction.
void OrderLottieKeys(const char** names, size_t count) {
  const char** const end = names + count;
  const auto move_to_front = [&](std::string_view key) {
    const char** found = std::find(names, end, key);
    if (found != end) std::rotate(names, found, found + 1);
  };
  const auto has = [&](std::string_view key) { return std::find(names, end, key) != end; };
  move_to_front("ty");
  if (!has("w") && !has("r")) move_to_front("d");
}

}  // namespace

LayerEditor::LayerEditor(Variant* layer) : layer_(layer) {}

LayerEditor* LayerEditor::OffsetPoint(unsigned int index, float dx, float dy) {
  ChangeTransform(*layer_, "p", index, [=](Point p) { return Point{p.x + dx, p.y + dy}; });
  return this;
}

LayerEditor* LayerEditor::RotatePoint(unsigned int index, float degrees) {
  Variant* position = FindTransform(*layer_, "p", index);
  if (!position) return this;
  if (index > 0) RotateTangent(GetKeyFrame(*position, index - 1)->Get("ti"), degrees);
  if (index + 1 < GetKeyFrameCount(*position)) RotateTangent(GetKeyFrame(*position, index)->Get("to"), degrees);
  return this;
}

LayerEditor* LayerEditor::SetScale(unsigned int index, float sx, float sy) {
  ChangeTransform(*layer_, "s", index, [=](Point) { return Point{sx, sy}; });
  return this;
}

LayerEditor* LayerEditor::SetDocumentText(unsigned int index, const std::string& text) {
  if (!layer_->Has("t")) {
    VELMO_LOG(Error) << "no text info";
  } else if (!layer_->Get("t").Has("d")) {
    VELMO_LOG(Error) << "no text document data";
  } else if (Variant* frame = GetKeyFrame(layer_->Get("t").Get("d"), index)) {
    if (Variant& document = frame->Get("s"); document.IsMap()) document.Set("t", text);
  }
  return this;
}

AssetEditor::AssetEditor(Variant* asset) : asset_(asset) {}

AssetEditor* AssetEditor::SetPath(const std::string& path) {
  asset_->Set("p", path);
  return this;
}

std::unique_ptr<LayerEditor> AssetEditor::EditLayer(unsigned int index) {
  return CheckAssetLayer(*asset_, index) ? std::make_unique<LayerEditor>(&asset_->Get("layers")[index]) : nullptr;
}

AssetEditor* AssetEditor::RemoveLayer(unsigned int index) {
  if (CheckAssetLayer(*asset_, index)) asset_->Get("layers").RemoveAt(index);
  return this;
}

LottieEditor::LottieEditor(const std::string& json) : document_(Parse(json.data(), json.size())) {}
LottieEditor::LottieEditor(const char* data, unsigned int length) : document_(Parse(data, length)) {}

LottieEditor* LottieEditor::SetFrameRate(int frame_rate) {
  if (document_.IsMap()) document_.Set("fr", frame_rate);
  return this;
}

LottieEditor* LottieEditor::ClearChars() {
  document_.Remove("chars");
  return this;
}

std::unique_ptr<AssetEditor> LottieEditor::EditAsset(const std::string& id) {
  Variant& assets = document_.Get("assets");
  if (!assets.IsArray()) {
    VELMO_LOG(Error) << "no assets";
    return nullptr;
  }
  for (Variant& asset : assets.AsArray()) {
    if (asset.Get("id") == id) return std::make_unique<AssetEditor>(&asset);
  }
  return nullptr;
}

std::unique_ptr<LayerEditor> LottieEditor::EditLayer(unsigned int index) {
  VariantArray& layers = document_.Get("layers").AsArray();
  return CheckIndex(index, layers.size()) ? std::make_unique<LayerEditor>(&layers[index]) : nullptr;
}

std::string LottieEditor::Commit() const { return document_.ToJson().ToStyledString(OrderLottieKeys); }

}  // namespace velmo
