/*
 * Turns HTML into lists of boxes and letters by serving as litehtml's container. set() stores the
 * page and build() parses it, asking for style sheets and pictures on the way; fit() lays it out
 * for a width, and record() has litehtml draw it once into boxes_ and bands_, from which draw()
 * paints. The last missing style sheet leads to a new build, a picture to a new layout, and a
 * changed look under the finger to a new recording only. A width_ of 0 means that a layout is due.
 */
#include "engine/web/PageSheet.h"

#include <gumbo.h>
#include <litehtml/url.h>

#include <algorithm>
#include <cctype>
#include <cmath>

#include "engine/object/Object.h"
#include "engine/text/Glyphs.h"
#include "engine/text/Utf8.h"
#include "engine/web/RoundedSprite.h"

namespace engine {
namespace {

constexpr float bandHeight = 256;
constexpr float ascent = 0.88f;  // part of a letter's square that lies above the base line

// The style sheet on which every page builds.
constexpr const char* basicStyle = R"(
html, body, div, p, h1, h2, h3, h4, ul, ol, li, dl, dt, dd, form, section, header, footer, article, main, nav,
figure, figcaption, blockquote, pre, address, center, hr { display: block; }
head, script, style, title, meta, link, noscript, template { display: none; }
body { margin: 12px; font-size: 20px; line-height: 150%; color: #4a3526; }
p, ul, ol, dl, table, figure, blockquote { margin: 10px 0; }
ul, ol { padding-left: 28px; } li { display: list-item; }
ul { list-style-type: disc; } ol { list-style-type: decimal; }
h1 { font-size: 28px; margin: 14px 0 10px; font-weight: bold; }
h2 { font-size: 24px; margin: 14px 0 8px; font-weight: bold; }
h3, h4 { font-size: 21px; margin: 12px 0 6px; font-weight: bold; }
b, strong, th, dt { font-weight: bold; } small { font-size: 16px; } dd { margin-left: 20px; }
a { color: #c0622a; text-decoration: underline; } a:active { color: #8a3f14; }
hr { border-top: 2px solid #d9c3a0; margin: 14px 0; height: 0; }
table { display: table; border-collapse: collapse; border-spacing: 0; }
tr { display: table-row; } thead { display: table-header-group; } tbody { display: table-row-group; }
tfoot { display: table-footer-group; } td, th { display: table-cell; padding: 5px 8px; vertical-align: middle; }
center { text-align: center; } pre { white-space: pre; }
img, button, br { display: inline-block; }
input, form button { display: block; margin: 10px 0; height: 88px; line-height: 88px; border-radius: 16px;
  font-size: 26px; }
input { border: 2px solid #d9c3a0; background-color: #fff; } input[type=hidden] { display: none; }
input[type=submit], form button { border: 0; background-color: #c0622a; color: #fff; text-align: center; }
)";

Color colorOf(litehtml::web_color color) {
  return {static_cast<float>(color.red) / 255, static_cast<float>(color.green) / 255,
          static_cast<float>(color.blue) / 255, static_cast<float>(color.alpha) / 255};
}

// litehtml counts y downwards from the page's upper left; the game's y points up.
Rect rectOf(const litehtml::position& at) {
  // The rectangle starts at its lower edge: a box at y 100 with height 20 begins at -120.
  return {static_cast<float>(at.x), -static_cast<float>(at.y + at.height), static_cast<float>(at.width),
          static_cast<float>(at.height)};
}

// An element needs a depth above 0 and leaves one less to its children; other nodes fit at any
// depth. As the depth is tested before the children, this recursion stops at the limit, too.
bool fitsIn(const GumboNode& node, int depth) {
  if (node.type != GUMBO_NODE_ELEMENT && node.type != GUMBO_NODE_TEMPLATE) return true;
  const GumboVector& below = node.v.element.children;
  return depth > 0 && std::all_of(below.data, below.data + below.length, [depth](const void* child) {
           return fitsIn(*static_cast<const GumboNode*>(child), depth - 1);
         });
}

// Whether the page is small enough to be shown. Parsing and layout recurse as deep as the page is nested, so
// a deeper page could overflow the stack.
bool isModest(const std::string& html) {
  constexpr int mostTags = 20000, deepest = 64;
  if (std::ranges::count(html, '<') > mostTags) return false;
  GumboOptions options = kGumboDefaultOptions;
  options.max_errors = 0;
  GumboOutput* const tree = gumbo_parse_with_options(&options, html.data(), html.size());
  const bool fits = fitsIn(*tree->root, deepest);
  gumbo_destroy_output(&options, tree);
  return fits;
}

}  // namespace

PageSheet::PageSheet() { context_.load_master_stylesheet(basicStyle); }
// The document gives its fonts back through delete_font(), so it is dropped while this container
// is still whole.
PageSheet::~PageSheet() { document_.reset(); }

void PageSheet::set(std::string html, std::string address, bool headless) {
  html_ = isModest(html) ? std::move(html) : "<p>このページは表示できません。</p>";
  address_ = std::move(address);
  headless_ = headless;
  // Asks again for missing pictures.
  std::erase_if(pictures_, [](const auto& picture) { return !picture.second; });
  build();
}

void PageSheet::build() {
  missingStyles_.clear();
  base_ = address_;
  document_.reset();
  // A style sheet may be answered while the document is being made. giveStyle() then only stores
  // it, as a build from there would start inside this one.
  building_ = true;
  litehtml::css own;
  if (headless_) own.parse_stylesheet("h1 { display: none; }", nullptr, nullptr, nullptr);
  document_ = litehtml::document::createFromUTF8(html_.c_str(), this, &context_, &own);
  building_ = false;
  // fit() accepts no view of width 0, so its next call with a real width lays out the new
  // document.
  width_ = 0;
}

bool PageSheet::fit(Vec2 view) {
  const int width = static_cast<int>(view.x);
  if (!document_ || width == width_ || width <= 0) return false;
  // Set before the layout and the recording, as get_client_rect() and draw_background() read it.
  width_ = width;
  document_->render(width);
  height_ = std::max(document_->height(), static_cast<int>(view.y));
  object().setSize({view.x, static_cast<float>(height_)});
  record();
  return true;
}

// Needs a document that fit() has laid out, as the rectangles come from the layout. Within a form
// all inputs come before all buttons; this order stays the same when the document is laid out
// again, so PageForm can match earlier fields by index.
std::vector<PageForm> PageSheet::forms() const {
  using Part = PageForm::Part;
  std::vector<PageForm> found;
  for (const auto& element : document_->root()->select_all("form")) {
    const std::string_view method = element->get_attr("method", "");
    PageForm form{
        resolve(element->get_attr("action", ""), nullptr), method == "post" || method == "POST", {}};
    for (const char* tag : {"input", "button"})
      for (const auto& control : element->select_all(tag)) {
        const std::string_view type =
            control->get_attr("type", tag == std::string_view("input") ? "text" : "submit");
        // These kinds are left out altogether, so encoded() does not send them either. A type
        // without a case of its own, such as email, becomes a text field.
        if (type == "checkbox" || type == "radio" || type == "file" || type == "button") continue;
        const Part::Kind kind = type == "submit"     ? Part::submit
                                : type == "hidden"   ? Part::hidden
                                : type == "password" ? Part::password
                                                     : Part::text;
        form.parts.push_back({kind, control->get_attr("name", ""), control->get_attr("value", ""),
                              rectOf(control->get_placement())});
      }
    found.push_back(std::move(form));
  }
  return found;
}

// With two sheets missing, the first answer only shortens the set and the second builds the page.
// An empty `css` counts as an answer, too. A sheet that nobody waits for is kept for later pages
// but builds nothing.
void PageSheet::giveStyle(const std::string& address, std::string css) {
  styles_[address] = std::move(css);
  if (missingStyles_.erase(address) && missingStyles_.empty() && !building_) build();
}

void PageSheet::givePicture(const std::string& address, std::shared_ptr<Texture> picture) {
  if (!picture) return;
  pictures_[address] = Sprite::whole(std::move(picture), address);
  width_ = 0;  // lays the page out again with the picture's size
}

// Collects the boxes and letters of the whole page once, for all following frames.
void PageSheet::record() {
  boxes_.clear();
  bands_.clear();
  document_->draw(0, 0, 0, nullptr);
  // litehtml draws the box of such an input but not its value, so the label is added here,
  // centred: a text 60 wide in a button of 200 moves 70 to the right.
  for (const auto& button : document_->root()->select_all("input[type=submit]")) {
    const char* label = button->get_attr("value", "OK");
    litehtml::position at = button->get_placement();
    at.x += (at.width - text_width(label, button->get_font())) / 2;
    draw_text(0, label, button->get_font(), button->get_color("color", true, litehtml::web_color()), at);
  }
  // Comes last, as it moves the letters out of their bands. Regular and bold letters get a picture
  // each, because a style holds one boldness.
  for (auto& [number, band] : bands_)
    for (auto& [bold, letters] : band.letters) {
      TextStyle style;
      style.bold = bold;
      band.pictures.emplace_back().set(std::move(letters), style);
    }
}

void PageSheet::draw(Painter& painter, const Affine& toWorld, Color tint) {
  for (const Box& box : boxes_) {
    if (!painter.visible(toWorld, box.rect)) continue;
    if (!box.sprite)
      painter.box(toWorld, box.rect, box.color * tint);
    else if (box.tiled)
      painter.tiled(box.sprite, toWorld, box.rect, box.color * tint);
    else
      painter.sprite(box.sprite, toWorld, box.rect, box.color * tint);
  }
  for (auto& [number, band] : bands_) {
    // Band 0 holds texts whose top lies from 0 to 256 down the page; its place reaches from -306
    // to 50. The 50 to spare on both sides covers letters that reach over the band's edge.
    const Rect place{0, -static_cast<float>(number + 1) * bandHeight - 50, static_cast<float>(width_),
                     bandHeight + 100};
    if (painter.visible(toWorld, place))
      for (TextPicture& picture : band.pictures) picture.paint(painter, toWorld, tint);
  }
}

// --- fingers

void PageSheet::press(Vec2 point) {
  litehtml::position::vector changed;
  const int x = static_cast<int>(point.x), y = static_cast<int>(point.y);
  if (!document_) return;
  // A finger does not hover, so the pointer is first moved to where it presses. A changed style,
  // such as that of a:active, needs a new recording but no layout.
  document_->on_mouse_over(x, y, x, y, changed);
  if (document_->on_lbutton_down(x, y, x, y, changed)) record();
}

// on_lbutton_up() reports a link through on_anchor_click(), which writes clicked_ before the call
// returns. Clearing it first keeps an earlier link from being returned when this tap hits none.
std::string PageSheet::lift(Vec2 point) {
  litehtml::position::vector changed;
  const int x = static_cast<int>(point.x), y = static_cast<int>(point.y);
  clicked_.clear();
  if (document_ && document_->on_lbutton_up(x, y, x, y, changed)) record();
  leave();
  return clicked_;
}

void PageSheet::leave() {
  litehtml::position::vector changed;
  if (document_ && document_->on_mouse_leave(changed)) record();
}

void PageSheet::on_anchor_click(const char* address, const litehtml::element::ptr&) {
  clicked_ = resolve(address, nullptr);
}

float PageSheet::placeOf(const std::string& name) const {
  const auto found = document_ ? document_->root()->select_one("#" + name) : nullptr;
  return found ? static_cast<float>(found->get_placement().y) : 0;
}

// --- addresses, pictures and styles

std::string PageSheet::resolve(const char* address, const char* base) const {
  const std::string from = base && *base ? base : base_;
  const litehtml::url reference{std::string(address ? address : "")};
  return from.empty() || reference.has_scheme() ? reference.string()
                                                : litehtml::resolve(litehtml::url(from), reference).string();
}

// Counts from the page's address and not from base_, so a second call does not build on the first.
void PageSheet::set_base_url(const char* address) { base_ = resolve(address, address_.c_str()); }

// Passes on a sheet that styles_ already holds. Otherwise the sheet is asked for once in this
// build, and the page is made without it until giveStyle() builds again.
void PageSheet::import_css(std::string& css, const std::string& address, std::string& base) {
  const std::string full = resolve(address.c_str(), base.c_str());
  // The callback may answer before it returns.
  if (!styles_.contains(full) && missingStyles_.insert(full).second && fetchStyle) fetchStyle(full);
  const auto known = styles_.find(full);
  if (known == styles_.end()) return;
  css = known->second;
  // Pictures and imports named in the sheet count from the sheet's own address, not from the
  // page's.
  base = full;
}

void PageSheet::load_image(const char* address, const char* base, bool) {
  const std::string full = resolve(address, base);
  // The empty entry marks the picture as asked for, so a second mention on the page does not fetch
  // it again.
  if (pictures_.try_emplace(full).second && fetchPicture) fetchPicture(full);
}

void PageSheet::get_image_size(const char* address, const char* base, litehtml::size& size) {
  const Sprite& picture = pictures_[resolve(address, base)];
  if (!picture) return;
  size.width = picture->w;
  size.height = picture->h;
}

// --- letters

litehtml::uint_ptr PageSheet::create_font(const char*, int size, int weight, litehtml::font_style,
                                          unsigned decoration, litehtml::font_metrics* metrics) {
  // The family name and italics are passed over, as the game's one font serves all pages. Weights
  // from 600 on count as bold.
  const float length = static_cast<float>(size);
  metrics->height = size;
  metrics->ascent = static_cast<int>(std::lround(length * ascent));
  metrics->descent = size - metrics->ascent;
  metrics->x_height = size / 2;
  metrics->draw_spaces = false;
  // litehtml keeps the font as a plain number and owns it until it calls delete_font().
  return reinterpret_cast<litehtml::uint_ptr>(
      new Font{length, weight >= 600 ? 0.05f : 0.02f, (decoration & litehtml::font_decoration_underline) != 0,
               (decoration & litehtml::font_decoration_linethrough) != 0});
}

void PageSheet::delete_font(litehtml::uint_ptr font) { delete reinterpret_cast<Font*>(font); }

// Adds up the unrounded advances, as draw_text() does with its pen, and rounds once at the end, so
// errors do not grow with the length of the text.
int PageSheet::text_width(const char* text, litehtml::uint_ptr font) {
  float width = 0;
  for (std::string_view rest = text; !rest.empty();) width += glyphs().advance(nextCodePoint(rest));
  return static_cast<int>(std::lround(width * reinterpret_cast<Font*>(font)->size));
}

void PageSheet::draw_text(litehtml::uint_ptr, const char* text, litehtml::uint_ptr font,
                          litehtml::web_color color, const litehtml::position& at) {
  const Font& face = *reinterpret_cast<Font*>(font);
  auto& letters =
      bands_[static_cast<int>(std::floor(static_cast<float>(at.y) / bandHeight))].letters[face.bold];
  // Words come with their own height, list numbers with the height of their line.
  const float top = static_cast<float>(at.y) + std::floor((static_cast<float>(at.height) - face.size) / 2);
  // The pen stands on the base line, with y up. For a y of 100, a height of 30 and size 20, `top`
  // is 105 and the pen's y is -105 - 18 = -123.
  Vec2 pen{static_cast<float>(at.x), -top - std::round(face.size * ascent)};
  const float left = pen.x;
  for (std::string_view rest = text; !rest.empty();) {
    const char32_t character = nextCodePoint(rest);
    letters.push_back({character, pen, face.size, colorOf(color)});
    pen.x += glyphs().advance(character) * face.size;
  }
  // Size 20 gives a line of 1 and size 28 one of 2. With a line of 1, the underline lies between 2
  // and 3 below the base line.
  const float line = std::max(1.f, std::round(face.size / 16));
  if (face.underline)
    boxes_.push_back({{}, {left, pen.y - 2 * line - 1, pen.x - left, line}, colorOf(color)});
  if (face.strike)
    boxes_.push_back({{}, {left, pen.y + face.size * 0.35f, pen.x - left, line}, colorOf(color)});
}

// Splits text where the game's own texts may break, too.
void PageSheet::split_text(const char* text, const std::function<void(const char*)>& onWord,
                           const std::function<void(const char*)>& onSpace) {
  std::u32string word;
  const auto flush = [&] {
    if (!word.empty()) onWord(toUtf8(word).c_str());
    word.clear();
  };
  for (std::string_view rest = text; !rest.empty();) {
    const char32_t character = nextCodePoint(rest);
    if (character == ' ' || character == '\t' || character == '\n' || character == '\r' ||
        character == '\f') {
      flush();
      onSpace(std::string(1, static_cast<char>(character)).c_str());
      continue;
    }
    // Text without spaces can wrap as well: where mayBreak() allows it, the word so far is handed
    // over and the character starts the next one.
    if (!word.empty() && mayBreak(word.back(), character)) flush();
    word += character;
  }
  flush();
}

void PageSheet::transform_text(std::string& text, litehtml::text_transform how) {
  for (char& character : text)
    if (how == litehtml::text_transform_uppercase)
      character = static_cast<char>(std::toupper(static_cast<unsigned char>(character)));
    else if (how == litehtml::text_transform_lowercase)
      character = static_cast<char>(std::tolower(static_cast<unsigned char>(character)));
}

// --- boxes

void PageSheet::box(const litehtml::position& at, litehtml::web_color color, int radius, int border) {
  if (color.alpha == 0 || at.width <= 0 || at.height <= 0) return;
  // Keeps the corners from overlapping: a radius of 16 on a box of 100 by 20 becomes 10.
  radius = std::min({radius, at.width / 2, at.height / 2});
  boxes_.push_back({radius > 0 ? roundedSprite(radius, border) : Sprite(), rectOf(at), colorOf(color)});
}

void PageSheet::draw_background(litehtml::uint_ptr, const litehtml::background_paint& paint) {
  // The background of a short page covers the whole view.
  box(paint.is_root ? litehtml::position(0, 0, width_, height_) : paint.clip_box, paint.color,
      paint.border_radius.top_left_x);
  if (paint.image.empty()) return;
  const Sprite& picture = pictures_[resolve(paint.image.c_str(), paint.baseurl.c_str())];
  if (!picture) return;
  // A repeated picture is tiled over the whole clip box; a single one takes the place and size
  // that litehtml worked out for it.
  litehtml::position at = paint.clip_box;
  if (paint.repeat == litehtml::background_repeat_no_repeat)
    at = {paint.position_x, paint.position_y, paint.image_size.width, paint.image_size.height};
  boxes_.push_back({picture, rectOf(at), {}, paint.repeat != litehtml::background_repeat_no_repeat});
}

void PageSheet::draw_borders(litehtml::uint_ptr, const litehtml::borders& borders,
                             const litehtml::position& at, bool) {
  // The styles none and hidden come first in litehtml's enumeration, so a greater value is a
  // visible one.
  const auto shown = [](const litehtml::border& side) {
    return side.width > 0 && side.style > litehtml::border_style_hidden;
  };
  // A rounded border is one sprite, and the top side's width, colour and left radius stand for all
  // four sides.
  if (borders.radius.top_left_x > 0 && shown(borders.top)) {
    box(at, borders.top.color, borders.radius.top_left_x, borders.top.width);
    return;
  }
  // Straight sides are thin boxes of their own. They overlap at the corners, where the one
  // recorded later lies on top.
  if (shown(borders.top)) box({at.x, at.y, at.width, borders.top.width}, borders.top.color);
  if (shown(borders.bottom))
    box({at.x, at.bottom() - borders.bottom.width, at.width, borders.bottom.width}, borders.bottom.color);
  if (shown(borders.left)) box({at.x, at.y, borders.left.width, at.height}, borders.left.color);
  if (shown(borders.right))
    box({at.right() - borders.right.width, at.y, borders.right.width, at.height}, borders.right.color);
}

void PageSheet::draw_list_marker(litehtml::uint_ptr, const litehtml::list_marker& marker) {
  if (marker.marker_type == litehtml::list_style_type_none) return;
  // The values up to square are the shapes circle, disc and square; all later ones are written as
  // decimal numbers.
  if (marker.marker_type <= litehtml::list_style_type_square) {
    const int radius = marker.marker_type == litehtml::list_style_type_square ? 0 : marker.pos.width / 2;
    return box(marker.pos, marker.color, radius,
               marker.marker_type == litehtml::list_style_type_circle ? 1 : 0);
  }
  const std::string number = std::to_string(marker.index) + ".";
  litehtml::position at = marker.pos;
  // Numbers end at the marker's right edge, so 9. and 10. line up at their dots.
  at.x = at.right() - text_width(number.c_str(), marker.font);
  draw_text(0, number.c_str(), marker.font, marker.color, at);
}

// --- what style sheets may ask about the window

void PageSheet::get_client_rect(litehtml::position& client) const { client = {0, 0, width_, 960}; }

// The height is the same fixed 960 as in get_client_rect(); only the width follows the layout.
void PageSheet::get_media_features(litehtml::media_features& media) const {
  media.type = litehtml::media_type_screen;
  media.width = media.device_width = width_;
  media.height = media.device_height = 960;
  media.color = 8;
  media.resolution = 96;
}

void PageSheet::get_language(std::string& language, std::string& culture) const {
  language = "ja";
  culture = "ja-JP";
}

}  // namespace engine
