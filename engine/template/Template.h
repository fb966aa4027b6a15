#pragma once
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/object/World.h"

// Object templates and scenes, written as XML:
//
//   <Object name="Shop" size="540 960">             name tag active x y z angle scale size anchor pivot
//     <Image sprite="Textures/UI/uicommon:panel"/>  a component; its attributes are its fields
//     <ShopScreen title="Head/Title" row="Prefabs/UI/Shop/Row"/>  references are paths from this object
//     <Object name="Head" anchor="0 1 1 1" size="0 90">           anchors: a point, or two corners
//       <Object name="Title">
//         <Text style="head" color="gold" text="ショップ"/>       a style sets fields first (Text/styles);
//       </Object>                                                 colours: "gold", "deep 0.5", "#ffc42e"
//     </Object>
//     <Instance template="Parts/Button" name="Buy" y="-300">      another template with its own name, place …
//       <Set at="Label" Text.text="買う\nあとで"/>                … and changed fields; "\n" breaks a line
//     </Instance>
//   </Object>
namespace engine {

// Thrown for a missing or faulty template or scene, with the place: "Prefabs/UI/Shop.xml:12: Image has no
// field "sprit"; …".
struct TemplateError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// A template by its resource path. The file is read when it is first needed. Cheap to copy.
class Template {
 public:
  Template() = default;
  explicit Template(std::string path) : path_(std::move(path)) {}
  const std::string& path() const { return path_; }
  std::string name() const { return path_.substr(path_.rfind('/') + 1); }
  explicit operator bool() const { return !path_.empty(); }
  bool exists() const;

  // Creates the object "<name>(Clone)" with all its children and components, and calls their `created`.
  // Throws TemplateError, and then leaves no objects behind.
  Object& instantiate(Object* parent = nullptr, bool active = true) const;
  template <class T>
  T& instantiate(Object* parent = nullptr) const {
    return instantiate(parent).template get<T>();
  }

 private:
  std::string path_;
};

// Creates the root objects of the scene "Scenes/<name>": the Objects and Instances in its document element.
void buildScene(World& world, const std::string& name);

template <>
struct TextForm<Template> {
  static bool parse(Template& value, std::string_view text) {
    return value = Template(std::string(text)), true;
  }
  static std::string print(const Template& value) { return value.path(); }
};

// A reference is bound to the object at this path, counted from the component's object. An empty path names
// that object itself.
template <class T>
struct Bound<Ref<T>> {
  static void bind(Ref<T>& member, void* owner, std::string_view path) {
    Object& at = static_cast<Object*>(owner)->child(path);
    if constexpr (std::is_same_v<T, Object>)
      member = at;
    else
      member = at.template get<T>();
  }
  // A reference to one of the copied objects becomes a reference to its copy.
  static void copy(Ref<T>& to, const Ref<T>& from, const Copies& copies) {
    const auto copied = copies.find(static_cast<const Entity*>(from.get()));
    to = copied == copies.end() ? from : static_cast<T*>(static_cast<Entity*>(copied->second));
  }
};

}  // namespace engine
