/*
 * Lays input fields over the text and password parts of a form, finds the submit button under a
 * point and encodes the values for sending. A field belongs to the page object and its part only
 * refers to it; encoded() takes the typed text from there and otherwise the part's own value.
 */
#include "engine/web/PageForm.h"

#include <fmt/format.h>

#include <cctype>

#include "engine/draw/Image.h"
#include "engine/object/Object.h"

namespace engine {
namespace {

// Works on single UTF-8 bytes: a space becomes %20, and an & inside a value %26, so it cannot
// split the pairs.
std::string escaped(const std::string& text) {
  std::string out;
  for (const char character : text) {
    const auto byte = static_cast<unsigned char>(character);
    const bool plain =
        byte < 128 && (std::isalnum(byte) || character == '-' || character == '.' || character == '_');
    out += plain ? std::string(1, character) : fmt::format("%{:02X}", byte);
  }
  return out;
}

InputField& createField(Object& page, const PageForm::Part& part) {
  Object& line = page.addChild(part.name);
  line.setAnchors({0, 1}, {0, 1});
  line.setPivot({0, 0});
  line.add<Image>().color.a = 0;  // the page draws the box; this image only takes the touch
  Object& letters = line.addChild("Text");
  letters.setSize({part.rect.w - 24, part.rect.h});
  Text& label = letters.add<Text>();
  label.color = Color::rgba(0x4a3526ff);
  label.align = Align::middleLeft;
  label.rich = false;
  InputField& field = line.add<InputField>();
  field.label = label;
  field.limit = 200;
  field.password = part.kind == PageForm::Part::password;
  field.setText(part.value);
  return field;
}

}  // namespace

void PageForm::addFields(Object& page, const PageForm* before) {
  for (std::size_t i = 0; i < parts.size(); ++i) {
    Part& part = parts[i];
    if (part.kind != Part::text && part.kind != Part::password) continue;
    // Matches by index alone, so both forms need the same parts in the same order.
    if (before && i < before->parts.size()) part.field = before->parts[i].field;
    if (!part.field) part.field = createField(page, part);
    part.field->object().setSize({part.rect.w, part.rect.h});
    part.field->object().setAnchoredPosition({part.rect.x, part.rect.y});
  }
}

void PageForm::removeFields() {
  for (const Part& part : parts)
    if (part.field) part.field->object().destroy();
}

const PageForm::Part* PageForm::buttonAt(Vec2 point) const {
  for (const Part& part : parts)
    if (part.kind == Part::submit && part.rect.contains(point)) return &part;
  return nullptr;
}

std::string PageForm::encoded(const Part& button) const {
  std::string pairs;
  for (const Part& part : parts) {
    // The pressed button is recognised by its address, so `button` must be an element of this
    // form's `parts`, not a copy.
    if (part.name.empty() || (part.kind == Part::submit && &part != &button)) continue;
    pairs += (pairs.empty() ? "" : "&") + escaped(part.name) + "=" +
             escaped(part.field ? part.field->text() : part.value);
  }
  return pairs;
}

}  // namespace engine
