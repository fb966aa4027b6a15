/*
 * Shows web pages in a scrolling view, with a history, links and forms. Loading, reloading and
 * moving through the history end in open(), whose reply passes through following() and reaches
 * setHtml(); finish() waits for the style sheets, has fit() lay out the page and its input fields,
 * and fires onLoaded. loads_ numbers the requests, so a reply that a newer one has overtaken is
 * dropped. A scroll position waits in scrollTo_ until lateFrame() finds the page loaded.
 */
#include "engine/web/PageView.h"

#include <litehtml/url.h>

#include <algorithm>
#include <charconv>
#include <span>

#include "engine/web/PageSheet.h"

namespace engine {

COMPONENT(PageView)

std::function<void(const std::string&, PageView::Answer)> PageView::fetch;
std::function<void(const std::string&, const std::string&, PageView::Answer)> PageView::post;

namespace {

std::string schemeOf(const std::string& address) {
  const std::size_t colon = address.find(':');
  return colon == std::string::npos ? "" : address.substr(0, colon);
}

bool isWeb(const std::string& address) { return schemeOf(address) == "http" || schemeOf(address) == "https"; }

// A page loaded over https never leads to one over http.
bool mayLead(const std::string& from, const std::string& to) {
  return schemeOf(to) == "https" || (schemeOf(to) == "http" && schemeOf(from) != "https");
}

// Follows up to five redirects while they lead to web pages. `arrive` gets the final address and the reply.
using Arrival = std::function<void(const std::string& address, PageView::Reply reply)>;
PageView::Answer following(const std::string& address, Arrival arrive, int left = 5) {
  // Each redirect is fetched with the same `arrive` and one less in `left`. After five of them the
  // sixth reply is delivered even if it redirects again.
  return [address, arrive, left](PageView::Reply reply) {
    if (reply.location.empty() || left == 0) return arrive(address, std::move(reply));
    const litehtml::url place(reply.location);
    const std::string next =
        place.has_scheme() ? reply.location : litehtml::resolve(litehtml::url(address), place).string();
    // The reply arrives with its location still set, by which open() recognises a redirect to one
    // of the game's schemes.
    if (!mayLead(address, next) || !PageView::fetch) return arrive(next, std::move(reply));
    // The part after # is not sent, but `next` keeps it, so that lateFrame() can scroll there in
    // the end.
    PageView::fetch(next.substr(0, next.find('#')), following(next, arrive, left - 1));
  };
}

std::string decoded(std::string_view text) {
  std::string out;
  for (std::size_t i = 0; i < text.size(); ++i) {
    unsigned char byte = 0;
    // Both digits must be there and be read: %26 becomes &, while %4G or a % at the end stays as
    // it is.
    if (text[i] == '%' && i + 2 < text.size() &&
        std::from_chars(text.data() + i + 1, text.data() + i + 3, byte, 16).ptr == text.data() + i + 3) {
      out += static_cast<char>(byte);
      i += 2;
    } else {
      out += text[i] == '+' ? ' ' : text[i];
    }
  }
  return out;
}

// `raw` needs a scheme, which is cut off together with its colon. If shop/item/?id=3&name=a+b is
// left, the path is shop/item and the arguments are id with 3 and name with "a b". A key without =
// gets an empty value, and a repeated key keeps its last one.
PageView::Message messageOf(const std::string& raw) {
  PageView::Message message{raw, schemeOf(raw), {}, {}};
  std::string_view rest = std::string_view(raw).substr(message.scheme.size() + 1);
  while (rest.starts_with('/')) rest.remove_prefix(1);
  const std::size_t question = std::min(rest.find_first_of("?#"), rest.size());
  message.path = rest.substr(0, question);
  while (message.path.ends_with('/')) message.path.pop_back();
  rest.remove_prefix(std::min(question + 1, rest.size()));
  while (!rest.empty()) {
    const std::string_view pair = rest.substr(0, std::min(rest.find_first_of("&#"), rest.size()));
    const std::size_t equals = std::min(pair.find('='), pair.size());
    if (!pair.empty())
      message.arguments[decoded(pair.substr(0, equals))] =
          decoded(pair.substr(std::min(equals + 1, pair.size())));
    rest.remove_prefix(std::min(pair.size() + 1, rest.size()));
  }
  return message;
}

}  // namespace

void PageView::created() {
  if (!object().find<ClipRect>()) object().add<ClipRect>();
  Object& page = object().addChild("Page");
  page.setActive(shown_);
  page.setAnchors({0, 1}, {0, 1});
  page.setPivot({0, 1});
  page.setAnchoredPosition({0, 0});
  content = page;
  sheet_ = page.add<PageSheet>();
  // An answer may arrive after this view was destroyed.
  const Ref<PageView> self = this;
  sheet_->fetchStyle = [self](const std::string& address) {
    const auto give = [self, address](const std::string&, Reply reply) {
      if (!self || !self->sheet_) return;
      // A sheet that could not be fetched is given as an empty one, as finish() would otherwise go
      // on waiting for it.
      self->sheet_->giveStyle(address, reply.ok ? std::move(reply.body) : "");
      self->finish();
    };
    if (fetch) fetch(address, following(address, give));
  };
  sheet_->fetchPicture = [self](const std::string& address) {
    const auto give = [self, address](const std::string&, Reply reply) {
      if (!self || !self->sheet_ || !reply.ok) return;
      const auto* bytes = reinterpret_cast<const std::uint8_t*>(reply.body.data());
      self->sheet_->givePicture(address, Texture::decode(std::span(bytes, reply.body.size())));
    };
    if (fetch) fetch(address, following(address, give));
  };
}

void PageView::load(const std::string& address) {
  if (place_ >= 0 && content)
    history_[static_cast<std::size_t>(place_)].scrolled = content->anchoredPosition().y;
  // Drops the visits ahead: at place 1 of five visits, place_ becomes 2, two visits stay and the
  // new one is the third.
  history_.resize(static_cast<std::size_t>(++place_));
  history_.push_back({address});
  open(address, 0);
}

void PageView::reload() {
  if (place_ < 0) return;
  const Visit& visit = history_[static_cast<std::size_t>(place_)];
  open(visit.address, visit.scrolled);
}

void PageView::goBack() {
  if (!canGoBack()) return;
  const Visit& visit = history_[static_cast<std::size_t>(--place_)];
  open(visit.address, visit.scrolled);
}

void PageView::goForward() {
  if (!canGoForward()) return;
  const Visit& visit = history_[static_cast<std::size_t>(++place_)];
  open(visit.address, visit.scrolled);
}

void PageView::open(const std::string& address, float scrolled, const std::string* form) {
  // If a second page is opened while the first is on its way, loads_ is one higher than the first
  // reply's `load`, and that reply is ignored.
  const int load = ++loads_;
  // While a posted form awaits its reply, submit() does nothing, so a second tap does not send it
  // twice.
  sending_ = form != nullptr;
  const Ref<PageView> self = this;
  const Answer answer = following(address, [self, load, scrolled](const std::string& arrived, Reply reply) {
    if (!self || self->loads_ != load) return;
    self->sending_ = false;
    // A redirect to one of the game's schemes is reported. A redirect never opens an address outside the
    // game; only a tapped link does.
    if (!reply.location.empty() && std::ranges::count(self->schemes_, schemeOf(arrived)) != 0)
      return self->onMessage.fire(messageOf(arrived));
    if (!reply.ok) return self->onLoaded.fire(false, reply.error);
    self->setHtml(std::move(reply.body), arrived);
    // Has to follow setHtml(), which sets the position to 0.
    self->scrollTo_ = scrolled;
  });
  if (form ? !post : !fetch) return answer({false, "", "no way to fetch pages"});
  const std::string file = address.substr(0, address.find('#'));
  form ? post(file, *form, answer) : fetch(file, answer);
}

void PageView::setHtml(std::string html, const std::string& address) {
  address_ = address;
  scrollTo_ = 0;
  loading_ = true;
  // Empties forms_ as well, so that fit() makes new fields for the new page and does not reuse the
  // destroyed ones.
  for (PageForm& form : std::exchange(forms_, {})) form.removeFields();
  sheet_->set(std::move(html), address, headingInFrame && atFirstPage());
  finish();
}

// True also when a link has led to another part of the first page.
bool PageView::atFirstPage() const {
  const auto fileOf = [](const Visit& visit) { return visit.address.substr(0, visit.address.find('#')); };
  return place_ >= 0 && fileOf(history_[static_cast<std::size_t>(place_)]) == fileOf(history_.front());
}

// The page counts as loaded when its style sheets are there; pictures may arrive later.
void PageView::finish() {
  if (!loading_ || sheet_->waitsForStyles()) return;
  // Cleared before the event, as a listener that sets another page turns it on again.
  loading_ = false;
  fit();
  onLoaded.fire(true, "");
}

void PageView::fit() {
  if (!sheet_->fit(object().size())) return;
  // The page is the same, only its layout is new, so the earlier forms hand on their fields with
  // the text typed so far.
  const std::vector<PageForm> before = std::exchange(forms_, sheet_->forms());
  for (std::size_t i = 0; i < forms_.size(); ++i)
    forms_[i].addFields(*content, i < before.size() ? &before[i] : nullptr);
}

void PageView::setShown(bool shown) {
  shown_ = shown;
  if (content) content->setActive(shown);
}

void PageView::lateFrame() {
  if (!sheet_) return;
  if (!loading_) fit();
  if (!loading_ && scrollTo_ >= 0) {
    const std::size_t mark = address_.find('#');
    // A remembered position goes before the mark in the address; the mark counts only when the
    // page would start at the top.
    if (scrollTo_ == 0 && mark != std::string::npos) scrollTo_ = sheet_->placeOf(address_.substr(mark + 1));
    content->setAnchoredPosition({0, std::min(scrollTo_, hidden().y)});
    scrollTo_ = -1;
  }
  ScrollRect::lateFrame();
}

// --- links

Vec2 PageView::onPage(Vec2 world) const {
  const Vec2 local = content->toWorld().inverse()(world);
  return {local.x, -local.y};
}

bool PageView::pointerDown(const PointerEvent& event) {
  if (!shown_ || !sheet_) return false;
  sheet_->press(onPage(event.position));
  return true;
}

// A drag ends the pressed look of a link.
bool PageView::dragBegan(const PointerEvent& event) {
  if (sheet_) sheet_->leave();
  return ScrollRect::dragBegan(event);
}
void PageView::pointerExited(const PointerEvent&) {
  if (sheet_) sheet_->leave();
}

void PageView::clicked(const PointerEvent& event) {
  const std::string address = sheet_->lift(onPage(event.position));
  if (!address.empty()) return follow(address);
  for (const PageForm& form : forms_) {
    // The rectangles of a form have y up, so the point is used without the change of sign in
    // onPage().
    const PageForm::Part* button = form.buttonAt(content->toWorld().inverse()(event.position));
    if (button) return submit(form, *button);
  }
}

void PageView::submit(const PageForm& form, const PageForm::Part& button) {
  // Copies, as the reply may come at once and replace forms_, to which `form` and `button` belong.
  const std::string values = form.encoded(button), action = form.action;
  if (sending_ || !mayLead(address_, action)) return;
  // Posting adds no visit to the history. Otherwise the values replace the action's own query:
  // /find?a=1 with q=tea becomes /find?q=tea.
  form.post ? open(action, 0, &values) : load(action.substr(0, action.find_first_of("?#")) + "?" + values);
}

void PageView::follow(const std::string& address) {
  // A text from outside_ may stand anywhere in the address. Such links go to onMessage even if
  // they are web pages; a link that fits no case does nothing.
  const bool outside = std::any_of(outside_.begin(), outside_.end(), [&address](const std::string& part) {
    return address.find(part) != std::string::npos;
  });
  if (outside || std::ranges::count(schemes_, schemeOf(address)) != 0)
    onMessage.fire(messageOf(address));
  else if (isWeb(address))
    load(address);
}

}  // namespace engine
