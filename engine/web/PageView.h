#pragma once
#include "engine/fields/OrderedMap.h"
#include "engine/ui/ScrollRect.h"
#include "engine/web/PageForm.h"

namespace engine {

class PageSheet;

// A web page inside the game, in its object's rectangle: HTML and CSS without scripts, scrolling, links,
// simple forms, redirects, history. Links with one of the game's own schemes are not loaded but reported by
// onMessage. Hidden until show().
class PageView : public ScrollRect {
 public:
  // How pages are fetched; set once for all views. `answer` must be called once, on the frame thread, at once
  // or later.
  struct Reply {
    bool ok = false;
    std::string body;           // decompressed
    std::string error;          // when not ok
    std::string location = {};  // target of a redirect; `ok` is false then
  };
  using Answer = std::function<void(Reply reply)>;
  static std::function<void(const std::string& address, Answer answer)> fetch;
  static std::function<void(const std::string& address, const std::string& form, Answer answer)> post;

  // A link with a scheme of the game, such as gorlen://move?to=shop.
  struct Message {
    std::string raw, scheme, path;
    OrderedMap<std::string, std::string> arguments;
  };
  void addScheme(std::string scheme) { schemes_.push_back(std::move(scheme)); }
  // Links whose address contains this text are also reported by onMessage, because they are opened outside
  // the game.
  void addOutside(std::string part) { outside_.push_back(std::move(part)); }
  Event<const Message&> onMessage{this};
  Event<bool, const std::string&> onLoaded{this};  // whether the page was loaded, and if not, the reason

  // The frame around this view already shows the first page's heading, so the page leaves it out.
  bool headingInFrame = false;

  void load(const std::string& address);
  void reload();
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
  int loads_ = 0;  // number of the latest load; answers to earlier ones are ignored
  bool loading_ = false, shown_ = false;
  bool sending_ = false;  // a form is being sent; it must not be sent twice
  float scrollTo_ = -1;   // where to scroll once the page is laid out; -1: nowhere
  std::string address_;
};

}  // namespace engine
