/*
 * Builds a button for each motion, or for each effect, and plays the chosen one on a stage. A
 * press clears the clouds and the stage, writes the label into the caption and then runs the
 * button's action. Actions made with add() go through bring(), which creates a monster and calls
 * the show function shortly after its figure has arrived. Where a show can report its end, ended()
 * adds a note to the caption.
 */
#include "engine/ui/Control.h"
#include "game/actor/ActorDetector.h"
#include "game/audio_fx/EffMonster.h"
#include "game/audio_fx/ScreenEffects.h"
#include "game/core/GameManager.h"
#include "game/data/PortalInfo.h"

namespace {

using namespace Orvane;

// The gallery's stage: every button brings another monster and shows one motion or effect with it. The
// caption tells when that has called back.
class GalleryActors : public Component {
 public:
  bool effects = false;  // shows effects; otherwise motions
  Ref<Object> stage, buttons;
  Ref<Text> caption;
  FIELDS(effects, stage, buttons, caption)

 private:
  using Show = std::function<void(ActorDetector&)>;

  void started() override {
    effects ? addEffects() : addMotions();
    // The first monster just stands there. It uses up entry 0 of the table, so the first button
    // that brings a monster takes the next step.
    bring([](ActorDetector&) {});
  }

  void switchedOff() override {
    // The clouds are looked up by name in the whole world, because setClowd() isn't given the
    // stage and clearing the stage can't be relied on to remove them.
    if (Object* clouds = world().find("Clowd")) clouds->destroy();
  }

  // The button keeps label as a bare pointer, so pass a literal or a text that outlives the
  // button.
  void addButton(const char* label, std::function<void()> action) {
    Object& button = Template("Prefabs/Parts/Choice").instantiate(buttons.get());
    Text& text = *button.findInChildren<Text>(true);
    text.text = label;
    text.size = 20;
    button.get<Button>().onClick.add([this, label, action = std::move(action)] {
      switchedOff();
      stage->destroyChildren();
      caption->text = label;
      action();
    });
  }
  void add(const char* label, const Show& show) {
    addButton(label, [this, show] { bring(show); });
  }
  // Accepts any arguments, so the same callback fits motions and effects that report their end
  // with different parameters.
  auto ended() {
    return [this](auto&&...) { caption->text += "　おわり"; };
  }

  // Returns the view at once, while show waits for the figure. What a caller does with the
  // returned view therefore doesn't wait for show.
  ActorDetector& bring(const Show& show, MONSTERTYPE type = MONSTERTYPE::UI) {
    const auto& kinds = *game().master.dicEnemy;
    // Steps through the table by 7 and wraps round: with 20 kinds the entries are 0, 7, 14, 1 and
    // so on. The table must not be empty, or the remainder divides by zero.
    const EnemyInfo& enemy =
        std::next(kinds.begin(), static_cast<std::ptrdiff_t>(brought_++ * 7 % kinds.size()))->second;
    // A null figure means there is nothing to show, so show is skipped. The ActorDetector sits on
    // the figure's parent.
    const auto arrived = [show](Object* figure) {
      if (figure) after(*figure, 0.2f, [show, figure] { show(figure->parent()->get<ActorDetector>()); });
    };
    ActorDetector& view =
        game().createEnemyActorObject(stage.get(), enemy, 0, 0, type, arrived, MOTION::IDLE);
    view.setLayer("UI", 2);
    return view;
  }

  void addMotions() {
    const std::pair<const char*, MOTION> motions[] = {
        {"立つ", MOTION::IDLE},       {"攻撃", MOTION::ATTACK}, {"被弾", MOTION::DAMAGE},
        {"強打", MOTION::DAMAGE2},    {"登場", MOTION::APPEAR}, {"消える", MOTION::VANISH},
        {"ボス", MOTION::APPEARBOSS}, {"白く", MOTION::WHITE}};
    // motion is copied into each lambda, because the local table is gone by the time a button is
    // pressed.
    for (const auto& [label, motion] : motions)
      add(label, [this, motion = motion](ActorDetector& view) {
        if (motion == MOTION::APPEARBOSS) view.baseScale = 0.5f;
        view.setMotion(motion, ended(), true);
      });
    add("点滅", [this](ActorDetector& view) { view.run(view.WhiteFlash()).then(ended()); });
    add("タップ", [](ActorDetector& view) { view.setTapAction(); });
    // Uses addButton() because it needs another monster type and the returned view, neither of
    // which add() offers.
    addButton("レア", [this] { bring([](ActorDetector&) {}, MONSTERTYPE::MAPPOP).setRareEffect(true); });
    // Created without a parent, then put under the stage so that the next button clears it away
    // with the rest.
    addButton("巣", [this] { game().createNestActorObject(nullptr, 0, 0).object().setParent(stage.get()); });
    addButton("ポータル", [this] { showPortals(); });
  }

  // Sets three views of the same portal side by side at x = -170, 0 and 170: resting, idle and
  // boss. It brings no monster, so brought_ stays as it is.
  void showPortals() {
    portal_->theme_id(3);
    for (float x = -170;
         const MOTION state : {MOTION::PORTAL_COOLDOWN, MOTION::PORTAL_IDLE, MOTION::PORTAL_BOSS}) {
      const auto arrived = [state](Object* figure) {
        if (!figure) return;
        ActorDetector& view = figure->parent()->get<ActorDetector>();
        // The one state decides all the flags: the boss gets 42 where the others get 7, and the
        // resting portal is the one that isn't selected.
        const bool boss = state == MOTION::PORTAL_BOSS, resting = state == MOTION::PORTAL_COOLDOWN;
        view.setPortalMotion(state, 3, boss ? 42 : 7, resting, true);
        view.setPortalMotionSelect(!resting, boss, 3, state == MOTION::PORTAL_IDLE);
      };
      game().createPortalActorObject(portal_, x, 0, arrived).object().setParent(stage.get());
      x += 170;
    }
  }

  void addEffects() {
    using enum EffectManager::EFFECT;
    // Static, so the lambdas below can use it without capturing it, even after this method has
    // returned.
    static EffectManager& make = EffectManager::getInstance();
    add("出現", [this](ActorDetector& view) {
      view.setRenderEnable(false);
      make.setEffect(EMERGE, view.object(), ended());
    });
    add("遭遇", [this](ActorDetector& view) { make.setEffect(VANISH, view.object(), ended()); });
    // Passes no callback, so the caption keeps the plain label.
    add("成長", [this](ActorDetector&) { make.setEffect(LEVELUP, inFront(0)); });
    add("ことば",
        [this](ActorDetector&) { make.setEffect(SIMPLETEXT, inFront(240), ended(), "こんにちは！"); });
    const std::pair<const char*, EffectManager::EFFECT> banners[] = {{"勝利", BATTLE_WIN},
                                                                     {"敗北", BATTLE_LOSE},
                                                                     {"討伐", BOSS_CLEAR},
                                                                     {"失敗", BOSS_MISS},
                                                                     {"ゲット", GET}};
    for (const auto& [label, kind] : banners)
      add(label, [this, kind = kind](ActorDetector&) { make.SetEffectTextUI(kind, inFront(120), ended()); });
    add("開戦", [this](ActorDetector&) {
      // This callback receives the cover, which has to be finished before the caption is marked.
      // Without a cover the caption is still marked.
      make.SetEffect(BATTLE_START, inFront(100), [done = ended()](Object* cover) {
        if (cover) cover->get<EffTwirlFade>().finish();
        done();
      });
    });
    add("解放", [this](ActorDetector&) { EffStageLevelOpen::create(inFront(120), 12, ended()); });
    add("あわ", [](ActorDetector& view) { EffMonster::create(view, "front_2001", "back_2001"); });
    add("スキル", [this](ActorDetector&) {
      // Serves twice: as the parent of the effect and as the source of its world position.
      Object& place = inFront(90);
      make.CreateSkillEffect("Burst", place, place.worldPosition(), 0, 1);
    });
    add("くも", [](ActorDetector&) { make.setClowd(0, 160); });
  }

  // Makes a fresh holder with a canvas of its own, y above the middle of the stage. As a child of
  // the stage it goes when the next button is pressed.
  Object& inFront(float y) {
    Object& place = stage->addChild("Effect");
    place.add<Canvas>().order = 5;
    place.setLocalPosition({0, y});
    return place;
  }

  std::size_t brought_ = 0;
  std::shared_ptr<PortalInfo> portal_ = std::make_shared<PortalInfo>();
};

}  // namespace

COMPONENT(GalleryActors)
