#pragma once
#include <litehtml/litehtml.h>

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/draw/Texture.h"
#include "engine/text/Text.h"
#include "engine/web/PageForm.h"

namespace engine {

// Lays out and draws a web page: HTML and CSS without scripts, with the game's own font and line breaking.
// Style sheets and pictures are fetched through callbacks.
class PageSheet : public Drawable, private litehtml::document_container {
 public:
  PageSheet();
  ~PageSheet() override;

  // These ask for a file by its full address. The answer comes by giveStyle() or givePicture(), at once,
  // later or never.
  std::function<void(const std::string&address)> fetchStyle, fetchPicture;
  void giveStyle(const std::string& address, std::string css);
  void givePicture(const std::string& address, std::shared_ptr<Texture> picture);

  // `headless` leaves out the page's heading.
  void set(std::string html, std::string address, bool headless = false);
  bool waitsForStyles() const { return !missingStyles_.empty(); }
  // Lays the page out again when the view's width has changed, and gives the object the size of the page.
  // Returns whether it did so.
  bool fit(Vec2 view);
  std::vector<PageForm> forms() const;

  // A finger at a point of the page, from its upper left, y down. lift() returns the full address of the link
  // that was tapped, or an empty text.
  void press(Vec2 point);
  std::string lift(Vec2 point);
  void leave();
  // Distance from the top to the element with this id; 0 when there is none.
  float placeOf(const std::string& name) const;

  void draw(Painter& painter, const Affine& toWorld, Color tint) override;

 private:
  struct Font {
    float size, bold;
    bool underline, strike;
  };
  struct Box {
    Sprite sprite;  // without a sprite, a plain box
    Rect rect;
    Color color;
    bool tiled = false;
  };
  // The letters are grouped into horizontal bands of the page, so that only visible bands are drawn.
  struct Band {
    std::map<float, std::vector<TextLayout::Letter>> letters;  // by the boldness of the font
    std::vector<TextPicture> pictures;
  };

  void build();
  void record();
  void box(const litehtml::position& at, litehtml::web_color color, int radius = 0, int border = 0);
  std::string resolve(const char* address, const char* base) const;

  litehtml::uint_ptr create_font(const char* name, int size, int weight, litehtml::font_style style,
                                 unsigned decoration, litehtml::font_metrics* metrics) override;
  void delete_font(litehtml::uint_ptr font) override;
  int text_width(const char* text, litehtml::uint_ptr font) override;
  void draw_text(litehtml::uint_ptr, const char* text, litehtml::uint_ptr font, litehtml::web_color color,
                 const litehtml::position& at) override;
  int pt_to_px(int points) const override { return points * 4 / 3; }
  int get_default_font_size() const override { return 20; }
  const char* get_default_font_name() const override { return "game"; }
  void draw_list_marker(litehtml::uint_ptr, const litehtml::list_marker& marker) override;
  void load_image(const char* address, const char* base, bool) override;
  void get_image_size(const char* address, const char* base, litehtml::size& size) override;
  void draw_background(litehtml::uint_ptr, const litehtml::background_paint& paint) override;
  void draw_borders(litehtml::uint_ptr, const litehtml::borders& borders, const litehtml::position& at,
                    bool) override;
  void set_caption(const char*) override {}
  void set_base_url(const char* address) override;
  void link(const std::shared_ptr<litehtml::document>&, const litehtml::element::ptr&) override {}
  void on_anchor_click(const char* address, const litehtml::element::ptr&) override;
  void set_cursor(const char*) override {}
  void transform_text(std::string& text, litehtml::text_transform how) override;
  void import_css(std::string& css, const std::string& address, std::string& base) override;
  void set_clip(const litehtml::position&, const litehtml::border_radiuses&, bool, bool) override {}
  void del_clip() override {}
  void get_client_rect(litehtml::position& client) const override;
  std::shared_ptr<litehtml::element> create_element(const char*, const litehtml::string_map&,
                                                    const std::shared_ptr<litehtml::document>&) override {
    return nullptr;
  }
  void get_media_features(litehtml::media_features& media) const override;
  void get_language(std::string& language, std::string& culture) const override;
  void split_text(const char* text, const std::function<void(const char*)>& onWord,
                  const std::function<void(const char*)>& onSpace) override;

  std::string html_, address_, base_, clicked_;
  std::map<std::string, std::string> styles_;
  std::set<std::string> missingStyles_;
  std::map<std::string, Sprite> pictures_;  // empty while a picture is missing
  litehtml::context context_;
  std::shared_ptr<litehtml::document> document_;
  int width_ = 0, height_ = 0;
  bool building_ = false, headless_ = false;
  std::vector<Box> boxes_;
  std::map<int, Band> bands_;
};

}  // namespace engine
