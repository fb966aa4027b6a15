/*
 * Builds objects from XML templates and scenes. documentOf() reads and parses a file once and
 * keeps the tree. A Builder then walks it in separate steps: creating objects and components,
 * setFields(), and last wake(). The first step only notes components and Set elements in pending_
 * and changes_, and the later steps work through these lists, so the order of the calls matters.
 * Template::instantiate() and buildScene() run these steps, while checkTemplate() stops after
 * parsing and following the included templates.
 */
#include "engine/template/Template.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <pugixml.hpp>
#include <vector>

#include "engine/platform/Resources.h"
#include "engine/template/Check.h"

namespace engine {
namespace {

// A template's text and its parsed tree, kept for the whole run: building objects from the tree is faster
// than copying existing objects.
struct Document {
  // The text stays beside the tree because fail() counts its line breaks to turn an offset into a
  // line number. load_buffer() parses a copy, so the offsets still fit this text.
  std::string file, text;
  pugi::xml_document tree;

  [[noreturn]] void fail(std::ptrdiff_t offset, const std::string& what) const {
    const auto end =
        text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, static_cast<std::ptrdiff_t>(text.size()));
    throw TemplateError(file + ":" + std::to_string(1 + std::count(text.begin(), end, '\n')) + ": " + what);
  }
  [[noreturn]] void fail(const pugi::xml_node& at, const std::string& what) const {
    fail(at.offset_debug(), what);
  }
};

const Document& documentOf(const std::string& path) {
  static ReadCache<std::unique_ptr<Document>> documents;
  auto& document = documents[path];
  if (document) return *document;
  auto read = std::make_unique<Document>();
  read->file = path + ".xml";
  auto text = resources().read(path, ".xml");
  if (!text) throw TemplateError("missing template " + read->file);
  read->text = std::move(*text);
  const auto result = read->tree.load_buffer(read->text.data(), read->text.size());
  if (!result) read->fail(result.offset, result.description());
  // The cache entry is filled only after everything has succeeded, so a missing or faulty file is
  // tried again at the next call and throws again.
  return *(document = std::move(read));
}

// Builds one template: first all objects and components, then their fields, because a field may refer to any
// object; then it calls `created` in the order of the tree.
class Builder {
 public:
  explicit Builder(World& world) : world_(world) {}

  // Works depth first, so pending_ ends up in document order: the components of a nested Object
  // come before a component written after it.
  Object& object(const Document& document, const pugi::xml_node& node, Object* parent) {
    Object& made = world_.create(node.attribute("name").as_string("Object"), parent);
    place(document, node, made);
    content(document, node, made);
    return made;
  }

  // The document element of a template: an object, or an instance of another template.
  Object& root(const Document& document, Object* parent) {
    const pugi::xml_node node = document.tree.document_element();
    return std::string_view(node.name()) == "Instance" ? instance(document, node, parent)
                                                       : object(document, node, parent);
  }

  // Builds the inner template completely, then lays this element's own attributes over its root
  // object, so name or position given here win.
  Object& instance(const Document& document, const pugi::xml_node& node, Object* parent) {
    // Stops templates that contain each other in a circle. An error abandons the whole Builder, so
    // depth_ needs no reset on that path.
    if (++depth_ > 30) document.fail(node, "templates inside each other without end");
    Object& made = root(documentOf(node.attribute("template").as_string()), parent);
    place(document, node, made);
    for (const pugi::xml_node& child : node.children())
      if (std::string_view(child.name()) == "Set")
        changes_.push_back({&made, &document, child});
      else if (std::string_view(child.name()) == "Object")
        object(document, child, &made);
      else if (child.type() == pugi::node_element)
        document.fail(child, "inside an instance stand only Set and Object");
    --depth_;
    return made;
  }

  void setFields() {
    for (const Pending& one : pending_) {
      Slots slots;
      one.component->fields(slots);
      // The style comes first, so an attribute on the Text itself replaces the style's value.
      // "style" is skipped below, since it names the source and is not a field.
      for (const pugi::xml_node& source : {styleOf(one), one.node})
        for (const auto& attribute : source.attributes())
          if (one.name != "Text" || attribute.name() != std::string_view("style"))
            set(*one.document, one.node, *one.component, slots, one.name, attribute.name(),
                attribute.value());
    }
    for (const Change& one : changes_) change(one);
  }

  // Comes after setFields(), so that each component finds its own fields and those of the others
  // already set.
  void wake() {
    for (const Pending& one : pending_) one.component->object().finish(*one.component);
  }

 private:
  // A component whose fields are still to be set. The node is only a handle into a document's
  // tree, which stays valid because documentOf() keeps the documents. `name` is the element name,
  // by which change() finds the component.
  struct Pending {
    Component* component;
    const Document* document;
    pugi::xml_node node;
    std::string name;
  };
  // A Set element; its "at" path counts from `root`, the object made for the instance.
  struct Change {
    Object* root;
    const Document* document;
    pugi::xml_node node;
  };

  // The fields that the text's style sets; an empty node when it has no style.
  static pugi::xml_node styleOf(const Pending& one) {
    const pugi::xml_attribute name = one.name == "Text" ? one.node.attribute("style") : pugi::xml_attribute();
    if (!name) return {};
    // A style is a child element of the document element, with the style's name as its tag and
    // fields as its attributes.
    const pugi::xml_node style = documentOf("Text/styles").tree.document_element().child(name.value());
    if (!style) one.document->fail(one.node, std::string("no style ") + name.value());
    return style;
  }

  void place(const Document& document, const pugi::xml_node& node, Object& made) {
    for (const pugi::xml_attribute& attribute : node.attributes())
      if (attribute.name() != std::string_view("template")) place(document, node, made, attribute);
  }

  void place(const Document& document, const pugi::xml_node& node, Object& made,
             const pugi::xml_attribute& attribute) {
    const std::string_view name = attribute.name(), text = attribute.value();
    const auto number = [&] {
      float value = 0;
      // Empty text needs its own test: from_chars() then stops at the start, which is also the
      // end, and would pass as 0.
      if (std::from_chars(text.data(), text.data() + text.size(), value).ptr != text.data() + text.size() ||
          text.empty())
        document.fail(node, std::string(name) + ": \"" + std::string(text) + "\" is no number");
      return value;
    };
    const auto pair = [&](std::string_view part) {
      Vec2 value;
      if (!TextForm<Vec2>::parse(value, part))
        document.fail(node, std::string(name) + ": \"" + std::string(text) + "\" is no pair of numbers");
      return value;
    };
    // x and y each keep the other coordinate, so they may stand in any order or alone.
    if (name == "name")
      made.name = text;
    else if (name == "tag")
      made.tag = text;
    else if (name == "active")
      made.setActive(attribute.as_bool());
    else if (name == "x")
      made.setAnchoredPosition({number(), made.anchoredPosition().y});
    else if (name == "y")
      made.setAnchoredPosition({made.anchoredPosition().x, number()});
    else if (name == "z")
      made.setDepth(number());
    else if (name == "angle")
      made.setAngle(number());
    else if (name == "scale")
      made.setScale(pair(text));
    else if (name == "size")
      made.setSizeDelta(pair(text));
    else if (name == "pivot")
      made.setPivot(pair(text));
    else if (name == "anchor") {
      // Finds the second blank, which separates two corners: "0 1 1 1" splits into "0 1" and "1
      // 1". A single point such as "0.5 0.5" has none and serves as both corners. Without any
      // blank the search starts at the end and finds nothing.
      const std::size_t second = text.find(' ', std::min(text.find(' '), text.size() - 1) + 1);
      const Vec2 low = pair(text.substr(0, second));
      made.setAnchors(low, second == std::string_view::npos ? low : pair(text.substr(second + 1)));
    } else {
      document.fail(node, "an object has no \"" + std::string(name) +
                              "\"; it has name tag active x y z angle scale size anchor pivot");
    }
  }

  // Objects and instances are built at once, while components are only added and noted. Comments
  // and plain text between the elements are passed over.
  void content(const Document& document, const pugi::xml_node& node, Object& made) {
    for (const pugi::xml_node& child : node.children()) {
      if (child.type() != pugi::node_element) continue;
      const std::string name = child.name();
      if (name == "Object") {
        object(document, child, &made);
      } else if (name == "Instance") {
        instance(document, child, &made);
      } else if (auto component = ComponentRegistry::make(name)) {
        pending_.push_back({&made.add(std::move(component), true), &document, child, name});
      } else {
        document.fail(child, "unknown component " + name);
      }
    }
  }

  void change(const Change& one) {
    const std::string at = one.node.attribute("at").as_string();
    Object* target = one.root->findChild(at);
    if (!target) one.document->fail(one.node, one.root->name + " has no child \"" + at + "\"");
    for (const auto& attribute : one.node.attributes()) {
      const std::string name = attribute.name();
      // "Text.text" means the field "text" of the component Text. A name without a dot, such as
      // "y", is an attribute of the object itself and goes to place().
      const std::size_t dot = name.find('.');
      if (name == "at") continue;
      if (dot == std::string::npos) {
        place(*one.document, one.node, *target, attribute);
        continue;
      }
      const std::string component = name.substr(0, dot);
      // Searches the components that this Builder has made; if an object has several of one name,
      // the first is changed.
      const auto found = std::find_if(pending_.begin(), pending_.end(), [&](const Pending& pending) {
        return &pending.component->object() == target && pending.name == component;
      });
      if (found == pending_.end())
        one.document->fail(one.node, "\"" + at + "\" has no component " + component);
      Slots slots;
      found->component->fields(slots);
      set(*one.document, one.node, *found->component, slots, component, name.substr(dot + 1),
          attribute.value());
    }
  }

  // A type with its own `bind` takes the whole text. Otherwise the slot is a list, and each part
  // between commas becomes an element: "Head, Body" binds "Head" and "Body".
  static void bind(const Slot& slot, Object& owner, std::string_view text) {
    if (slot.type->bind) return slot.type->bind(slot.at, &owner, text);
    // Emptied first, so that a later value, such as one from a Set, replaces the list instead of
    // adding to it. Empty text therefore gives an empty list.
    slot.type->clear(slot.at);
    while (!text.empty()) {
      const std::size_t end = std::min(text.find(','), text.size());
      std::string_view one = text.substr(0, end);
      while (one.starts_with(' ')) one.remove_prefix(1);
      slot.type->element->bind(slot.type->append(slot.at), &owner, one);
      text.remove_prefix(std::min(end + 1, text.size()));
    }
  }

  // Makes a line break of the two characters "\n", because XML makes a blank of a real one in an attribute.
  static std::string withLineBreaks(std::string_view text) {
    std::string out(text);
    for (std::size_t at = 0; (at = out.find("\\n", at)) != out.npos; ++at) out.replace(at, 2, "\n");
    return out;
  }

  static void set(const Document& document, const pugi::xml_node& node, Component& component,
                  const Slots& slots, const std::string& className, std::string_view field,
                  std::string_view text) {
    // Handled before the lookup, because it belongs to the component itself and not to its slots.
    // Any text but "true" switches the component off.
    if (field == "enabled") return component.setEnabled(text == "true");
    const auto slot =
        std::find_if(slots.begin(), slots.end(), [&](const Slot& one) { return one.name == field; });
    if (slot == slots.end()) {
      std::string known;
      for (const Slot& one : slots) known += " " + std::string(one.name);
      document.fail(node, className + " has no field \"" + std::string(field) + "\"; it has" + known);
    }
    const Type* element = slot->type->element;
    // References and lists of references need the owner to resolve their paths, so they go through
    // bind(). Its logic errors know nothing of the file and are thrown again as TemplateError with
    // the place. The kind is tested before `element` is used, as only lists are known to have one
    // here.
    if (slot->type->bind || (slot->type->kind == Type::Kind::list && element->bind)) try {
        bind(*slot, component.object(), text);
      } catch (const std::logic_error& error) {
        document.fail(node, className + "." + std::string(field) + ": " + error.what());
      }
    else if (slot->type->kind == Type::Kind::text)
      *static_cast<std::string*>(slot->at) = withLineBreaks(text);
    else if (!setFromText(*slot, text))
      document.fail(
          node, className + "." + std::string(field) + ": \"" + std::string(text) + "\" is no value for it");
  }

  World& world_;
  std::vector<Pending> pending_;
  std::vector<Change> changes_;
  int depth_ = 0;
};

}  // namespace

bool Template::exists() const { return resources().exists(path_, ".xml"); }

Object& Template::instantiate(Object* parent, bool active) const {
  // Fetched before the shelf is made, so a missing or malformed template throws before any object
  // exists.
  const Document& document = documentOf(path_);
  // Built below a hidden object, so that an error leaves nothing in the scene.
  Object& shelf = world().create("Template");
  shelf.setActive(false);
  try {
    Builder builder(world());
    Object& made = builder.root(document, &shelf);
    made.name = name() + "(Clone)";
    // Only ever switches off: a template with active="false" stays inactive even when `active` is
    // true.
    if (!active) made.setActive(false);
    builder.setFields();
    // The object has to leave the shelf before the shelf is destroyed, or it would go with it.
    // wake() follows last, so components start under their final parent.
    made.setParent(parent);
    shelf.destroy();
    builder.wake();
    return made;
  } catch (...) {
    shelf.destroy();
    throw;
  }
}

void checkTemplate(const std::string& path) {
  const Document& document = documentOf(path);
  const std::string_view root = document.tree.document_element().name();
  if (root != "Object" && root != "Instance") document.fail(0, "no Object");
  // Selects instances at every depth, including those inside other instances. Components and
  // fields are not looked at, as this needs no objects.
  for (const pugi::xpath_node& inner : document.tree.select_nodes("//Instance/@template"))
    if (inner.attribute().value() != path) checkTemplate(inner.attribute().value());
}

void buildScene(World& world, const std::string& name) {
  const Document& document = documentOf("Scenes/" + name);
  Builder builder(world);
  for (const pugi::xml_node& node : document.tree.document_element().children())
    if (std::string_view(node.name()) == "Object")
      builder.object(document, node, nullptr);
    else if (std::string_view(node.name()) == "Instance")
      builder.instance(document, node, nullptr);
    else if (node.type() == pugi::node_element)
      document.fail(node, "a scene consists of Object and Instance");
  // Runs once for the whole scene, after the last root object is built, so every object exists
  // before the first field is set.
  builder.setFields();
  builder.wake();
}

}  // namespace engine
