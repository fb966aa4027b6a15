/*
 * Runs a small game on several tabs: greetings and training hits earn friendship points, and a
 * book fills with made-up things to choose and sort. started() opens the first tab and leaves the
 * book to fillBook(), which goes on over later frames. Points reach the screen through gain(),
 * which redraws the bar and the hearts. book_ keeps its order for good; sort() moves only the rows
 * on screen, because each button remembers its place in book_.
 */
#include "game/scenes/Gallery.h"

#include <algorithm>
#include <array>

#include "engine/draw/Sheets.h"
#include "engine/platform/Resources.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/OrvaneCommon.h"
#include "game/monster/UICharSort.h"

namespace Orvane {

// The widgets of one row in the book. addRow() fills them once; choose() later changes the card
// picture and the label.
class GalleryRow : public Component {
 public:
  Ref<Image> icon;
  Ref<Text> name, line, label;  // the last on the button
  Ref<Button> button;
  FIELDS(icon, name, line, label, button)
};

COMPONENT(Gallery)
COMPONENT(GalleryRow)

namespace {

constexpr int pointsForHeart = 5;

struct Thing {
  const char *name, *icon;
};
constexpr std::array<Thing, 20> kinds = {{
    {"コイン", "coin"},       {"ほうせき", "diamond"}, {"メダル", "medal"},    {"ほし", "star"},
    {"すず", "bell"},         {"かばん", "bag"},       {"えほん", "book"},     {"たからばこ", "chest"},
    {"てがみ", "mail"},       {"ちず", "map"},         {"はた", "flag"},       {"とけい", "clock"},
    {"つるぎ", "sword"},      {"たて", "shield"},      {"おんぷ", "music"},    {"はこ", "present"},
    {"ひのたま", "element1"}, {"しずく", "element2"},  {"はっぱ", "element3"}, {"あかり", "element4"},
}};
// With the 20 kinds these make 25 * 20 = 500 pairs, exactly Gallery::things. A longer book needs
// more entries here, because addRow() doesn't check this index.
constexpr std::array<const char*, 25> looks = {
    "あさつゆの", "ゆうやけの", "ほしぞらの", "みなもの",  "こもれびの", "はるかぜの", "ゆきどけの",
    "つきよの",   "にじいろの", "まいごの",   "ねぼけた",  "ちいさな",   "おおきな",   "ふるい",
    "ぴかぴかの", "まあるい",   "やさしい",   "ふしぎな",  "なつかしい", "きんいろの", "ぎんいろの",
    "かがやく",   "うたう",     "ないしょの", "とくべつな"};

}  // namespace

void Gallery::operations(Operations& list) {
  OPERATION(show)
  OPERATION(sample)
  OPERATION(greet)
  OPERATION(train)
  OPERATION(volume)
  OPERATION(sky)
  OPERATION(fall)
  OPERATION(sort)
  OPERATION(forget)
}

void Gallery::started() {
  page->addScheme("gorlen");
  page->setHtml(resources().read("Text/gallery", ".html").value_or("<p>お知らせはありません。</p>"));
  // Whatever the message holds, it leads to the first tab and a greeting, which earns its point as
  // usual.
  page->onMessage.add(this, [this](const PageView::Message&) {
    show(0);
    greet();
  });
  show(0);
  sample(0);
  gain(0);
  say("ようこそ、わたしのにわへ！\nいっしょにけいこをしない？");
  SoundManager::Instance()->PlayBGM(SoundManager::M_5RAID_BOSS_FO);
  run(fillBook());
}

// A number that is no index of pages turns them all off. tabLights needs at least as many entries
// as pages, or at() throws.
void Gallery::show(int number) {
  for (std::size_t i = 0; i < pages.size(); ++i) {
    pages[i]->setActive(static_cast<int>(i) == number);
    tabLights.at(i)->setActive(static_cast<int>(i) == number);
  }
  if (number == 3) page->show();
  playSE(tapSound);
}

void Gallery::sample(int number) {
  for (std::size_t i = 0; i < samples.size(); ++i) {
    samples[i]->setActive(static_cast<int>(i) == number);
    UICharSort::setChosen(*sampleButtons.at(i), static_cast<int>(i) == number);
  }
}

void Gallery::say(const std::string& text) {
  speech->text = text;
  Object& balloon = *speech->object().parent();
  // A second message may come while the balloon is still growing; without this, two tweens would
  // set its scale at once.
  cancelTweens(balloon);
  balloon.setScale(0.9f);
  scaleTo(balloon, 1, 0.25f).ease(Ease::outBack);
}

void Gallery::perform(const std::string& animation) {
  figure->play(animation, false);
  figure->queue(OrvaneCommon::MonsterAnim_Idle, true);
}

void Gallery::greet() {
  constexpr std::array<const char*, 4> poses = {"st_welcome", "st_wink", "st_guts", "st_wow"};
  // The dropdown must offer its poses in this order, and no more than four: at() throws for a
  // higher value.
  perform(poses.at(pose->value()));
  say((player->text().empty() ? "こんにちは！" : player->text() + "さん、こんにちは！") +
      "\nきょうは、いい風がふいているね。");
  gain(1);
}

// The points come with the animation's "hit" event.
void Gallery::train() {
  perform(OrvaneCommon::MonsterAnim_Attack);
  const Ref<Gallery> self = this;
  // Kept for this one attack and taken off at the next end signal. Otherwise a later hit would
  // earn its points again for each earlier training.
  const int listener = figure->on(Skeleton::Moment::event, [self](const Skeleton::Signal& signal) {
    if (signal.event != "hit") return;
    self->sparks->play();
    playSE("SE-5FIELD_TAP");
    self->gain(2);
  });
  figure->on(Skeleton::Moment::end,
             [self, listener](const Skeleton::Signal&) { self->figure->off(listener); });
  say("えいっ！");
}

// Five points make a heart and the rest fills the bar: 7 points give 7 / 5 = 1 heart and a bar of
// 2 / 5 = 0.4. With 0 it just brings the display in line with points_.
void Gallery::gain(int points) {
  points_ += points;
  const int hearts = points_ / pointsForHeart;
  friendship->set(static_cast<float>(points_ % pointsForHeart) / pointsForHeart);
  // The text shown serves as the memory of the last count, so the number bounces only when it
  // changes.
  if (this->hearts->text == std::to_string(hearts)) return;
  this->hearts->text = std::to_string(hearts);
  Object& number = this->hearts->object();
  cancelTweens(number);
  number.setScale(1.5f);
  scaleTo(number, 1, 0.3f).ease(Ease::outBack);
}

void Gallery::volume() {
  SoundManager::Instance()->BgmVolume(music->value());
  SoundManager::Instance()->SEVolume(effects->value());
}

void Gallery::sky(int time) {
  constexpr std::array<std::uint32_t, 3> tints = {0x1c2a6300, 0xff7a3c38, 0x1c2a6390};
  dusk->color = Color::rgba(tints.at(time));
}

void Gallery::fall() {
  if (petals->playing())
    petals->stop();
  else
    petals->play();
}

// Clears the points and the player's name; the choices in the book stay.
void Gallery::forget() {
  points_ = 0;
  gain(0);
  player->setText("");
  say("はじめまして！");
  show(0);
}

// --- the book

// Adds a few rows in each frame, so that the page opens without a pause.
Step<> Gallery::fillBook() {
  // Ten rows a frame fill the book in 50 frames. The size is checked between batches, so a count
  // that is no multiple of ten would be rounded up.
  while (book_.size() < things) {
    for (int i = 0; i < 10; ++i) addRow(static_cast<int>(book_.size()));
    co_await nextFrame();
  }
}

void Gallery::addRow(int number) {
  // For number 43, 43 % 20 = 3 picks ほし and 43 / 20 = 2 picks ほしぞらの; the row is shown as No.44.
  const Thing& kind = kinds[static_cast<std::size_t>(number) % kinds.size()];
  const std::string name = std::string(looks[static_cast<std::size_t>(number) / kinds.size()]) + kind.name;
  auto& row = Template("Prefabs/Parts/Row").instantiate<GalleryRow>(rows.get());
  row.object().name = "Row" + std::to_string(number + 1);
  row.icon->sprite = sprite(std::string("Textures/UI/icons:") + kind.icon);
  row.name->text = name;
  row.line->text = "No." + std::to_string(number + 1);
  row.label->text = "えらぶ";
  // Holds an index, as a reference into book_ would break when push_back moves the rows. It is
  // taken before the push, so it is the new row's own place.
  row.button->onClick.add(this, [this, place = book_.size()] { choose(place); });
  book_.push_back({row, name});
  found->text = std::to_string(book_.size()) + "こ";
}

void Gallery::choose(std::size_t place) {
  Row& row = book_.at(place);
  // choices_ never goes down, so a rank isn't given twice: choosing A, then B, then undoing and
  // choosing A again leaves B with 2 and A with 3.
  row.chosen = row.chosen ? 0 : ++choices_;
  row.shown->object().get<Image>().sprite =
      sprite(row.chosen ? "Textures/UI/parts:card_gold" : "Textures/UI/parts:card");
  row.shown->label->text = row.chosen ? "もどす" : "えらぶ";
  playSE(tapSound);
}

void Gallery::sort() {
  std::vector<const Row*> sorted;
  for (const Row& row : book_) sorted.push_back(&row);
  const int by = order->value();
  // An unchosen row counts as 501 in order 2. For values other than 1 and 2 no row is less than
  // another, so the stable sort keeps the order of book_.
  std::stable_sort(sorted.begin(), sorted.end(), [by](const Row* a, const Row* b) {
    if (by == 1) return a->name < b->name;
    return by == 2 && (a->chosen ? a->chosen : things + 1) < (b->chosen ? b->chosen : things + 1);
  });
  // Sending each row to the end in turn leaves them all in sorted order.
  for (const Row* row : sorted) row->shown->object().toLast();
  rows->findInParents<ScrollRect>()->toTop();
}

}  // namespace Orvane
