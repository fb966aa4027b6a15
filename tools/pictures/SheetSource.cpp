/*
 * Turns XML picture sheets into one SVG document for each sprite. A Style loads the palette and
 * the parts once; readSheet then gives each sheet to a SheetReader of its own. The reader walks
 * the tree recursively, passes the known names downwards and appends text to output_, which
 * addSprite wraps into a document with the definitions gathered in paints_. When the walk enters a
 * part, source_ and callers_ change with it, so that a content element can return to the children
 * of the call.
 */
#include "tools/pictures/SheetSource.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>
#include <utility>

#include "tools/Workshop.h"
#include "tools/pictures/Paints.h"

namespace {

std::vector<std::string> words(const std::string& text) {
  std::istringstream stream(text);
  std::vector<std::string> result;
  for (std::string word; stream >> word;) result.push_back(word);
  return result;
}

// The parser has already decoded entities, so they are encoded again. An apostrophe can stay,
// because expand puts attribute values between double quotes.
std::string escape(const std::string& text) {
  std::string result;
  for (char character : text) {
    if (character == '&')
      result += "&amp;";
    else if (character == '<')
      result += "&lt;";
    else if (character == '"')
      result += "&quot;";
    else
      result += character;
  }
  return result;
}

}  // namespace

Style::Source::Source(const std::filesystem::path& path) : file(path), text(readFile(path)) {
  // Keeps a text of blanks when it is the only child of its element. The parser works on a copy,
  // so text stays unchanged and offsets can be turned into lines.
  const pugi::xml_parse_result result =
      document.load_buffer(text.data(), text.size(), pugi::parse_default | pugi::parse_ws_pcdata_single);
  if (!result) {
    const auto line = 1 + std::count(text.begin(), text.begin() + result.offset, '\n');
    throw std::runtime_error(file.string() + ':' + std::to_string(line) + ": " + result.description());
  }
}

std::string Style::Source::place(pugi::xml_node node) const {
  return file.string() + ':' +
         std::to_string(1 + std::count(text.begin(), text.begin() + node.offset_debug(), '\n'));
}

// Expands one sheet file: evaluates expressions, repeats <each>, replaces parts by their content, and
// collects the sprites.
class SheetReader {
 public:
  // functions_ is a copy, so the paint functions, which refer to this reader's paints_, stay out
  // of the shared set.
  SheetReader(const Style& style, const std::filesystem::path& file)
      : style_(style), sheet_(file), source_(&sheet_), functions_(basicFunctions()) {
    paints_.addTo(functions_);
  }

  std::vector<SpriteSource> read() {
    expandChildren(sheet_.document.document_element(), style_.colours_);
    return std::move(sprites_);
  }

 private:
  using Names = Expression::Names;

  std::string fill(const char* value, const Names& names) const {
    return Expression::fill(value, names, functions_);
  }

  // names is a copy for this level: a let element changes it for the siblings after it and their
  // children, but not for the parent.
  void expandChildren(pugi::xml_node parent, Names names) {
    for (pugi::xml_node child : parent.children()) {
      if (child.type() == pugi::node_pcdata) {
        output_ += escape(fill(child.value(), names));
      } else if (child.type() == pugi::node_element) {
        // A message gets a place only once, because outer levels pass Located on unchanged. Its
        // handler must come first, since Located is a std::exception too.
        try {
          expand(child, names);
        } catch (const Located&) {
          throw;
        } catch (const std::exception& fault) {
          throw Located(source_->place(child) + ": " + fault.what());
        }
      }
    }
  }

  // An error whose message already contains its place.
  struct Located : std::runtime_error {
    using std::runtime_error::runtime_error;
  };

  void expand(pugi::xml_node node, Names& names) {
    // The condition is written without braces, which are added here: if="n > 2" is evaluated as {n
    // > 2}. An empty value or 0 leaves out the element with everything in it.
    if (const pugi::xml_attribute condition = node.attribute("if")) {
      const std::string value = fill(("{" + std::string(condition.value()) + "}").c_str(), names);
      if (value.empty() || value == "0") return;
    }
    const std::string name = node.name();
    if (name == "let") {
      // The variables are set one by one, so a later one can use an earlier one. The value is
      // computed before it is stored, so n="{n + 1}" turns 3 into 4.
      for (pugi::xml_attribute variable : node.attributes())
        if (variable.name() != std::string("if")) names[variable.name()] = fill(variable.value(), names);
    } else if (name == "each") {
      repeat(node, names);
    } else if (name == "sprite") {
      addSprite(node, names);
    } else if (name == "content") {
      if (!callers_.empty()) insertContent();
    } else if (name == "draw") {  // a part whose name is computed: <draw part="i-{n}"/>
      const std::string partName = fill(node.attribute("part").value(), names);
      const auto part = style_.parts_.find(partName);
      if (part == style_.parts_.end()) throw std::runtime_error("unknown part '" + partName + "'");
      insertPart(part->second, node, names);
    } else if (const auto part = style_.parts_.find(name); part != style_.parts_.end()) {
      insertPart(part->second, node, names);
    } else {
      output_ += '<' + name;
      for (pugi::xml_attribute attribute : node.attributes())
        if (attribute.name() != std::string("if"))
          output_ +=
              ' ' + std::string(attribute.name()) + "=\"" + escape(fill(attribute.value(), names)) + '"';
      output_ += '>';
      expandChildren(node, names);
      output_ += "</" + name + '>';
    }
  }

  // Repeats the content of <each n="1..5" c="red green blue …">. All lists must have the same length and are
  // used in parallel. The items of a list are separated by blanks, or by "|" when an item contains blanks.
  void repeat(pugi::xml_node node, const Names& names) {
    std::vector<std::pair<std::string, std::vector<std::string>>> lists;
    for (pugi::xml_attribute attribute : node.attributes()) {
      if (attribute.name() == std::string("if")) continue;
      const std::string value = fill(attribute.value(), names);
      std::vector<std::string> items;
      // 3..5 gives 3, 4 and 5, while 5..3 gives an empty list and so no repetition. Both ends may
      // come from expressions, since fill has already run.
      if (const std::size_t dots = value.find(".."); dots != std::string::npos) {
        const int last = std::stoi(value.substr(dots + 2));
        for (int i = std::stoi(value.substr(0, dots)); i <= last; ++i) items.push_back(std::to_string(i));
      } else if (value.find('|') != std::string::npos) {
        std::istringstream stream(value);
        for (std::string item; std::getline(stream, item, '|');) items.push_back(item);
      } else {
        items = words(value);
      }
      if (!lists.empty() && items.size() != lists.front().second.size())
        throw std::runtime_error("<each>: '" + std::string(attribute.name()) + "' has " +
                                 std::to_string(items.size()) + " items, '" + lists.front().first + "' has " +
                                 std::to_string(lists.front().second.size()));
      lists.emplace_back(attribute.name(), items);
    }
    if (lists.empty()) throw std::runtime_error("<each> without a list");
    for (std::size_t i = 0; i < lists.front().second.size(); ++i) {
      Names inner = names;
      for (const auto& [variable, items] : lists) inner[variable] = items[i];
      expandChildren(node, inner);
    }
  }

  // names points into the expandChildren call that reached the part. That call is still running
  // while the part is expanded, so the pointer stays valid.
  struct Caller {
    pugi::xml_node node;
    const Names* names;
    const Style::Source* source;
  };

  // The transformation of a part. Every part can be placed by x, y, turn (degrees) and size (100 is the size
  // in which icons are drawn), unless the part has its own attributes with these names.
  static std::string placement(const Style::Part& part, pugi::xml_node call, Names& inner) {
    // Takes the value out of inner, so that it does not act as a name inside the part. If the part
    // declares the attribute itself, the value stays there and does not move the part.
    const auto take = [&](const char* name, const char* otherwise) {
      if (part.node.attribute(name) || !call.attribute(name)) return std::string(otherwise);
      const std::string value = inner[name];
      inner.erase(name);
      return value;
    };
    const std::string x = take("x", "0"), y = take("y", "0"), turn = take("turn", "0"),
                      size = take("size", "100");
    if (x == "0" && y == "0" && turn == "0" && size == "100") return "";
    // SVG applies the list from right to left: scale, turn, move. So x and y are in the units of
    // the caller, and the part turns about its own origin. A size of 50 gives scale(0.5).
    return "translate(" + x + ' ' + y + ") rotate(" + turn + ") scale(" +
           Expression::toText(Expression::toNumber(size) / 100) + ')';
  }

  void insertPart(const Style::Part& part, pugi::xml_node call, const Names& names) {
    static const std::vector<std::string> everyPart = {"x", "y", "w", "h", "turn", "size"};
    // A part starts with the palette, not with the variables of its caller; only w and h are
    // passed on, and attributes of the call replace them.
    Names inner = style_.colours_;
    for (const char* inherited : {"w", "h"})
      if (const auto found = names.find(inherited); found != names.end()) inner.insert(*found);
    for (pugi::xml_attribute attribute : call.attributes()) {
      const std::string name = attribute.name();
      if (name == "if" || (name == "part" && call.name() == std::string("draw"))) continue;
      if (!part.node.attribute(name.c_str()) && std::count(everyPart.begin(), everyPart.end(), name) == 0)
        throw std::runtime_error("<" + std::string(call.name()) + "> has no '" + name + "'");
      inner[name] = fill(attribute.value(), names);
    }
    // A default value may use the attributes before it.
    for (pugi::xml_attribute attribute : part.node.attributes())
      if (!call.attribute(attribute.name())) inner[attribute.name()] = fill(attribute.value(), inner);
    // Stops endless recursion before the stack overflows; 51 nested calls are still possible.
    if (callers_.size() > 50) throw std::runtime_error("parts that contain themselves");

    // Has to follow the defaults, which may still use x, y, turn and size of the call before
    // placement removes them.
    const std::string transform = placement(part, call, inner);
    if (!transform.empty()) output_ += "<g transform='" + transform + "'>";
    callers_.push_back({call, &names, std::exchange(source_, part.source)});
    expandChildren(part.node, inner);
    source_ = callers_.back().source;
    callers_.pop_back();
    if (!transform.empty()) output_ += "</g>";
  }

  // Inserts the children of the call. They see the names that are known at the call.
  void insertContent() {
    // The call is taken off while its children are expanded, so that a content element among them
    // means the next call outwards. It is put back because the part may contain further content
    // elements.
    const Caller caller = callers_.back();
    callers_.pop_back();
    const Style::Source* part = std::exchange(source_, caller.source);
    expandChildren(caller.node, *caller.names);
    source_ = part;
    callers_.push_back(caller);
  }

  void addSprite(pugi::xml_node node, const Names& names) {
    SpriteSource sprite;
    sprite.place = source_->place(node);
    sprite.name = fill(node.attribute("name").value(), names);
    const std::vector<std::string> size = words(fill(node.attribute("size").value(), names));
    if (sprite.name.empty() || size.size() != 2)
      throw std::runtime_error("<sprite> needs name and size=\"w h\"");
    sprite.width = Expression::toNumber(size[0]);
    sprite.height = Expression::toNumber(size[1]);
    if (const pugi::xml_attribute density = node.attribute("density")) sprite.density = density.as_int();
    const std::vector<std::string> border = words(fill(node.attribute("border").value(), names));
    if (!border.empty()) {
      // A border of "6" means 6 on all sides; "4 2 4 8" gives bottom 2 and top 8.
      const auto length = [&](std::size_t i) {
        return Expression::toNumber(border[border.size() == 1 ? 0 : i]);
      };
      if (border.size() != 1 && border.size() != 4)
        throw std::runtime_error("border=\"all\" or \"left bottom right top\"");
      sprite.left = length(0), sprite.bottom = length(1), sprite.right = length(2), sprite.top = length(3);
    }
    // Drops what was written between sprites and lets the paint ids start again at d0. A reference
    // made earlier, for example by a let element outside the sprite, has no definition in this
    // document.
    output_.clear();
    paints_.clear();
    Names inner = names;
    inner["w"] = size[0];
    inner["h"] = size[1];
    expandChildren(node, inner);
    // Put together after the expansion, because only then are all definitions known. The document
    // has a viewBox in design units but no width or height, so the resolution is chosen when
    // drawing.
    sprite.svg =
        "<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink' viewBox='0 0 " +
        size[0] + ' ' + size[1] + "'><defs>" + paints_.definitions() + "</defs>" + output_ + "</svg>";
    output_.clear();
    sprites_.push_back(std::move(sprite));
  }

  const Style& style_;
  const Style::Source sheet_;
  const Style::Source* source_;  // file of the node that is being expanded
  Expression::Functions functions_;
  std::vector<Caller> callers_;
  std::vector<SpriteSource> sprites_;
  std::string output_;
  Paints paints_;
};

Style::Style(const std::filesystem::path& folder) {
  for (const std::filesystem::path& file : filesBelow(folder, ".xml")) {
    // A list never moves its elements, so the pointers and nodes kept in parts_ stay valid while
    // more files are loaded.
    const Source& source = sources_.emplace_back(file);
    for (pugi::xml_node node : source.document.document_element().children()) {
      if (node.type() != pugi::node_element) continue;
      // The value is stored as written, without evaluating expressions. A second colour of the
      // same name replaces the first, whereas a second part is an error.
      if (node.name() == std::string("colour"))
        colours_[node.attribute("name").value()] = node.attribute("value").value();
      else if (!parts_.try_emplace(node.name(), Part{&source, node}).second)
        throw std::runtime_error(source.place(node) + ": a second <" + node.name() + ">");
    }
  }
}

std::vector<SpriteSource> Style::readSheet(const std::filesystem::path& file) const {
  return SheetReader(*this, file).read();
}
