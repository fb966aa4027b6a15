/*
 * Runs the small visual effects and the prefab cache in a played game, frame by frame. The effects
 * are instantiated from their prefabs under the UI panel, then player.wait() lets frames pass
 * until a callback, a position or a colour can be compared. The flight paths and projections are
 * plain calculations and are compared with numbers worked out by hand.
 */
#include "engine/draw/Image.h"
#include "engine/particles/Particles.h"
#include "engine/text/Text.h"
#include "game/audio_fx/EffMoneyGenerator.h"
#include "game/audio_fx/ParticleEffects.h"
#include "game/audio_fx/SpecialEffects.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/widgets/CacheManager.h"
#include "tests/GamePage.h"
#include "tests/GameTest.h"

namespace {
using namespace Orvane;

class SmallEffects : public GameTest {
 protected:
  template <class Effect>
  static Effect& make(const char* name) {
    return Template(std::string("Prefabs/Effect/") + name)
        .instantiate<Effect>(LayerSet::getParentCanvasPanel("UIPanel"));
  }
};

TEST_F(SmallEffects, ACoinFliesBouncesAndIsFetchedOnce) {
  // Each point lies 10 further along x, so index 6 is at 60 and the last, index 11, at 110. The
  // path ends exactly on the floor given as -30.
  const std::vector<Vec2> path = EffMoneyPhysx().Path({12, 15}, -30, {}, 1);
  ASSERT_EQ(path.size(), 12u);
  EXPECT_LT((path[6] - Vec2{60, 86.4f}).length(), 0.02f);
  EXPECT_LT((path.back() - Vec2{110, -30}).length(), 0.02f);
  EXPECT_EQ(EffMoneyPhysx().Path({12, 0}, -30, {}, 1).back().y, -30) << "a flat throw ends too";
  EXPECT_NEAR((EffMoneyPhysx{.v0 = 50, .deg = 90}.Path({12, 15}, -30, {}, 1).back().x), 0, 0.01f)
      << "straight up";

  auto& drop = make<EffMoneyGenerator>("CoinDrop");
  int fetched = 0;
  drop.createMoney(drop.object(), [&] { ++fetched; }, {});
  player.wait(30 * 5);
  shot("effects/coin");
  EXPECT_EQ(fetched, 0);
  // Nobody touches this coin: it is still there after 150 frames and has fetched itself by frame
  // 240.
  player.wait(30 * 3);
  EXPECT_EQ(fetched, 1);

  Object& elsewhere = addPage("Elsewhere");
  // Adds 10 instead of 1, so the sum tells which coin answered. The long wait after the tap would
  // show 21 if the coin also fetched itself.
  drop.createMoney(elsewhere, [&] { fetched += 10; }, {100, 50});
  player.wait(40);
  player.tapPath("CoinImg");
  player.wait(30);
  EXPECT_EQ(fetched, 11) << "a finger is quicker";
  player.wait(30 * 7);
  EXPECT_EQ(fetched, 11);
}

TEST_F(SmallEffects, SparksReachTheirTarget) {
  Object& target = world().create("Target");
  target.setLocalPosition({200, 300});
  for (const auto& [points, sparks] : {std::pair(13, 13u), {100, 49u}, {-1, 12u}, {-5, 0u}}) {
    const Ref<par> burst = make<par>("PointSparks");
    bool arrived = false;
    burst->SetTargetPos(target, points, [&] { arrived = true; });
    // A reference into the burst, so it may be read only while the burst lives, which is before
    // the waitFor below.
    const auto& live = burst->object().get<Particles>().live;
    player.wait(11);
    EXPECT_EQ(live.size(), sparks);
    if (sparks > 0) {
      player.wait(10);
      EXPECT_LT((live.front().position - target.localPosition()).length(), 30);
    }
    // Both are awaited, also for the burst without sparks: its callback has to come, and the Ref
    // turns false once the object is gone. The callback writes to a local of this round.
    player.waitFor(
        "the end", [&] { return arrived && !burst; }, 40);
  }
}

TEST_F(SmallEffects, TheBenchCountsItsBursts) {
  const auto& bench = make<ParticleManager>("ParticleBench");
  EXPECT_EQ(ParticleManager::Instance(), &bench);
  player.tapAt({});
  player.pressKey(key::secondButton);
  player.wait(60);
  EXPECT_EQ(bench.m_counter_o, 2);
  EXPECT_EQ(bench.m_counter_e, 2);
  EXPECT_EQ(bench.object().children().size(), 1u) << "only the player is left";
}

TEST_F(SmallEffects, FadesAndThrowsEndWhereTheyShould) {
  Image& image = world().create("Picture").add<Image>();
  image.object().setScale(0.5f);
  image.run(Fade::FadeImage(image.object(), 1));
  image.run(Fade::FadeScale(image.object(), 1, 2));
  // Six of the 30 frames in a second take a fifth of the alpha, and the margin allows for one
  // frame more or less. The scale does not move yet.
  player.wait(6);
  EXPECT_NEAR(image.color.a, 0.8, 0.04);
  EXPECT_EQ(image.object().scale().x, 0.5f);
  player.wait(30);
  EXPECT_EQ(image.color.a, 0);
  EXPECT_EQ(image.object().scale().x, 2);

  ParabolicProjection flight(30, {200, 200}, {0, -100});
  Vec2 way;
  for (int frame = 0; frame < 30; ++frame) way += flight.ParabolicProjectionPower();
  // The angle counts from the vertical: 200 * sin 30 is 100 across and 200 * cos 30 is 173.2 up.
  // One second of -100 takes away half of that, 50.
  EXPECT_LT((way - Vec2{100, 173.2f - 50}).length(), 0.1f);
  flight.SetAngle(0);
  flight.SetAcceleration({});
  flight.Init();
  EXPECT_LT((flight.ParabolicProjectionPower() * 30 - Vec2{0, 200}).length(), 0.1f) << "thrown anew";
}

TEST_F(SmallEffects, TheCacheAnswersAtOnceTheSecondTime) {
  loadContent();
  expectedErrors = {"Failed to GetAsset"};
  CacheManager& cache = CacheManager::getInstance();
  std::vector<bool> got;
  const auto load = [&](const char* asset) {
    cache.Load("team", "ui/ui", asset,
               [&](const Template& prefab) { got.push_back(static_cast<bool>(prefab)); });
  };
  load("BattleConfig");
  load("Nothing");
  EXPECT_TRUE(got.empty());
  player.wait(2);
  load("BattleConfig");
  // The third answer is there without another wait. The failed asset answers too, with an empty
  // template, but the cache list below counts one entry.
  EXPECT_EQ(got, (std::vector{true, false, true}));
  EXPECT_EQ(cache.getObject("team", "BattleConfig")->m_assetBundleName, "ui/ui");
  EXPECT_EQ(cache.addObject("nobody", {}), nullptr);
  EXPECT_EQ(cache.debugCacheInfo().find("Cache List\n< team > count = 1\n[ui/ui, BattleConfig]"), 0u);
  EXPECT_TRUE(cache.removeCache("team"));
  EXPECT_FALSE(cache.removeCache("team"));
}

}  // namespace
