#pragma once
#include "engine/fields/OrderedMap.h"
#include "engine/ui/ScrollRect.h"
#include "engine/web/PageForm.h"

namespace engine {

class PageSheet;

// A web page inside the game, over its object's rectangle: HTML and CSS without scripts, scrolling, links,
// simple forms, redirects, history. Links in the game's own schemes are not loaded but told to the game.
// Hidden until show().
class PageView : public ScrollRect {
 public:
  // How addresses are fetched: set once for all pages. `answer` is called once, on the frame thread, at once
  // or later.
  struct Reply {
    bool ok = false;
    std::string body;           // the bytes, unpacked
    std::string error;          // when not ok
    std::string location = {};  // of a redirect, which is not ok
  };
  using Answer = std::function<void(Reply reply)>;
  static std::function<void(const std::string& address, Answer answer)> fetch;
  static std::function<void(const std::string& address, const std::string& form, Answer answer)> post;

  // A link like gorlen://move?to=shop.
  struct Message {
    std::string raw, scheme, path;
    OrderedMap<std::string, std::string> arguments;
  };
  void addScheme(std::string scheme) { schemes_.push_back(std::move(scheme)); }
  // Addresses with that part are told to the game as well: they belong outside.
  void addOutside(std::string part) { outside_.push_back(std::move(part)); }
  Event<const Message&> onMessage{this};
  Event<bool, const std::string&> onLoaded{this};  // whether it is there; else why not

  // The first page's heading stands in the frame around this view, and is not repeated on the page.
  bool headingInFrame = false;

  void load(const std::string& address);
  void setHtml(std::string html, const std::string& address = {});
  const std::string& address() const { return address_; }
  bool canGoBack() const { return place_ > 0; }
  bool canGoForward() const { return place_ + 1 < static_cast<int>(history_.size()); }
  void goBack();
  void goForward();

  void show() { setShown(true); }
  void hide() { setShown(false); }
  bool shown() const { return shown_; }

  bool pointerDown(const PointerEvent& event) override;
  bool dragBegan(const PointerEvent& event) override;
  void pointerExited(const PointerEvent& event) override;
  void clicked(const PointerEvent& event) override;

 protected:
  void created() override;
  void lateFrame() override;

 private:
  void open(const std::string& address, float scrolled, const std::string* form = nullptr);
  void submit(const PageForm& form, const PageForm::Part& button);
  void fit();
  void follow(const std::string& address);
  void setShown(bool shown);
  void finish();
  bool atFirstPage() const;
  Vec2 onPage(Vec2 world) const;

  struct Visit {
    std::string address;
    float scrolled = 0;
  };
  Ref<PageSheet> sheet_;
  std::vector<PageForm> forms_;
  std::vector<std::string> schemes_, outside_;
  std::vector<Visit> history_;
  int place_ = -1;
  int loads_ = 0;  // answers to older ones are dropped
  bool loading_ = false, shown_ = false;
  bool sending_ = false;  // a form is on its way, and goes only once
  float scrollTo_ = -1;   // once the page is set
  std::string address_;
};

}  // namespace engine
