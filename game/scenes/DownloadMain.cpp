/*
 * Takes the player from the title to the game: brings asset bundles and master tables up to date
 * while a guide talks, then changes to the next scene. visit() leads the way and starts the tables
 * in a second coroutine, so both downloads overlap, and waits for that one before it loads the
 * item pictures. A bundle failure, or tables without levels or monsters, ends in fail(), which
 * stops both coroutines and returns to the title after a dialog. The checksum list read on the way
 * also supplies the version that DownloadFinish stores.
 */
#include "game/scenes/DownloadMain.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/platform/Resources.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/OrvHttpSettings.h"
#include "game/base/OrvaneCommon.h"
#include "game/base/Random.h"
#include "game/base/SystemInfo.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/data/master/MasterConvertManager2.h"
#include "game/data/master/MasterConverter.h"
#include "game/device/PedometerManager.h"
#include "game/gacha/OpChar.h"
#include "game/net/MasterUpdateManager.h"
#include "game/net/api/OrvApiStats.h"
#include "game/net/api/SaveSteps.h"
#include "game/net/api/SendLog.h"
#include "game/scenes/SignupMain.h"
#include "game/ui/dialogs/Awaited.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/icons/UITexutreSet.h"

namespace Orvane {

COMPONENT(DownloadMain)

namespace {

constexpr const char* versionKey = "AssetBundleVersion";
constexpr int downloadsAtOnce = 5;

AssetBundleManager& bundles() { return AssetBundleManager::getInstance(); }
UserGameInfo& player() { return *game().user; }
MasterGameInfo& master() { return game().master; }

// The address may end in a slash or not.
std::string folderOf(const std::string& base) {
  return base + (base.ends_with('/') ? "" : "/") + AssetBundleManager::platform + "/";
}

}  // namespace

// Reads one bundle per line: the name, a tab, the value, and perhaps more columns, which are
// dropped. Empty lines are skipped. A line without a tab or a name that appears twice makes the
// whole list invalid, whereas an empty text gives an empty list.
std::optional<AssetBundleManager::List> DownloadMain::readCRCList(const std::string& text) {
  AssetBundleManager::List list;
  for (std::size_t from = 0; from < text.size();) {
    // The last line may lack its line break; the minimum then makes the text's end the line's end.
    const std::size_t end = std::min(text.find('\n', from), text.size());
    const std::string line = text.substr(from, end - from);
    from = end + 1;
    if (line.empty()) continue;
    const std::size_t tab = line.find('\t');
    if (tab == std::string::npos || list.contains(line.substr(0, tab))) return {};
    // The line "a\t12\t34" stores "12" under "a". Without a second tab the computed length is far
    // larger than the line, and substr cuts it at the end, so "a\t12" gives "12" too.
    list[line.substr(0, tab)] = line.substr(tab + 1, line.find('\t', tab + 1) - tab - 1);
  }
  return list;
}

// --- the visit

void DownloadMain::started() {
  Connecting_Anim::create();
  AppManager::getInstance().ad.setGUID(Net::Api::OrvApiStats::encodedUserIDforOfferWall(), {});
  // The handle is kept so that fail() can stop the visit from outside.
  visit_ = run(visit());
}

Step<> DownloadMain::visit() {
  if (player().getUserStep(OrvaneCommon::USERSTEP_FirstMovie) == 0) {
    // Saves on the server that a new player has arrived, before the download begins.
    player().setUserStep(OrvaneCommon::USERSTEP_FirstMovie, 1);
    co_await saveSteps();
  }
  // Must come before the guide is chosen, because it fills the scenario table when that is still
  // empty.
  onStart();
  tables_ = run(LoadMasterFromServer());
  co_await nextFrame();
  const int step = player().getTutorialStep();
  // Steps 0 and 1 both count as new, so a player who quit after the save below still goes on to
  // InitGacha.
  const bool isNew = step < 2;
  const bool hasText = setScenario(isNew);
  const bool complete = co_await AssetBundleDownolad();
  if (!complete) co_return fail();

  // Only at step 0 does the visit wait for the end of the introduction. At step 1, or when the
  // guide has no text, it goes on as soon as the bundles are there.
  if (step == 0 && hasText && !m_objectWindow->isEndScenario()) {
    m_objectTPText->setActive(true);
    co_await until([this] { return m_objectWindow->isEndScenario(); });
    m_objectTPText->setActive(false);
  }
  m_objectINText->setActive(true);
  if (isNew) {
    player().setTutorialStep(1);
    const bool saved = co_await saveSteps();
    // saveSteps() has already shown the failure, so this goes to the title without the dialog of
    // fail().
    if (!saved) co_return leave();
  }
  co_await tables_;
  co_await loadItemPictures();
  co_await seconds(0.1);
  DownloadFinish(isNew);
}

// Saves the player's tutorial progress, and shows a failure. The connecting indicator appears when the server
// takes longer than a second.
Step<bool> DownloadMain::saveSteps() {
  const auto call = Net::Api::send<Net::Api::SaveSteps>(nullptr, player());
  // The deadline is fixed when the lambda is made. A reply after 0.3 seconds ends the wait without
  // an indicator; after a full second the wait ends anyway and the indicator covers the rest.
  co_await until(
      [&call, late = world().time() + 1] { return !call->isProcessing() || world().time() >= late; });
  if (call->isProcessing()) {
    const Connecting busy;
    co_await *call;
  }
  const bool saved = call->GetResponse().success;
  if (!saved) co_await failureShown(&call->GetResponse());
  co_return saved;
}

void DownloadMain::onStart() {
  m_canvas1->setActive(true);
  m_canvas2->setActive(true);
  bundles().reset();
  LoadManager::forgetServerImages();  // the server may have new ones
  for (Object* floating : {m_objectDLText.get(), m_objectTPText.get()})
    moveY(*floating, floating->localPosition().y + 5, 1).pingPong();
  count->text.clear();
  setDownLoadBar(0);
  if (master().dicInitScenarioInfo->empty()) {
    TSVReader reader;
    if (const auto text = resources().read("text/scenario_init", ".tsv"))
      MasterConverter::ConvInitScenarioToGM(master(), reader.readTSV(*text));
  }
  OpChar::Create(*uipoint, OpChar::DOWNLOAD);
  Net::Api::ActionLog::Send("DOWNLOAD", "AssetBundle");
}

// --- bundles

// Brings the bundles up to date. False when one of them, or the list of their checksums, can't be had.
Step<bool> DownloadMain::AssetBundleDownolad() {
  const std::string& base = Net::OrvHttpSettings::asset_url_base;
  if (base.empty()) co_return false;
  const std::string known = SystemInfo::AssetBundleVersion();
  // Version "0" asks for "assets.crc", version "12" for "assets.crc.12".
  const std::string address = folderOf(base) + "assets.crc" + (known == "0" ? "" : "." + known);
  const std::string text = co_await LoadManager::download(address);
  auto list = readCRCList(text);
  // The empty text needs its own check because it parses as a valid list without bundles.
  if (text.empty() || !list) co_return false;
  DicCRCList = std::move(*list);
  bundles().setList(folderOf(base), DicCRCList);

  // The bundle named after the platform holds the manifest, which lists the others. It therefore
  // has to be looked up and loaded alone before their names are known.
  bundles().lookUp({AssetBundleManager::platform});
  co_await until([] { return bundles().isReady(); });
  bundles().load(AssetBundleManager::platform);
  co_await until([] { return bundles().downloading() == 0; });
  if (!bundles().manifest()) co_return false;

  const std::vector<std::string> names = *bundles().manifest();
  const int total = static_cast<int>(names.size());
  bundles().lookUp(names);
  co_await until([] { return bundles().isReady(); });
  for (const std::string& name : names) {
    // One failed bundle makes the whole update fail, so no further ones are started.
    if (!bundles().failed().empty()) break;
    showProgress(bundles().finished(), total);
    bundles().load(name);
    // Holds the loop while five downloads run; with four left, the next one starts.
    co_await until([] { return bundles().downloading() < downloadsAtOnce; });
  }
  // Everything has been started by now. Checking once a frame keeps the bar moving while the last
  // downloads finish, and a failure ends the wait early.
  while (bundles().downloading() > 0 && bundles().failed().empty()) {
    showProgress(bundles().finished(), total);
    co_await nextFrame();
  }
  if (!bundles().failed().empty()) co_return false;
  // Reached only when no bundle has failed, so a broken update deletes no old ones.
  bundles().removeOld();
  showProgress(total, total);
  m_objectDLText->setActive(false);
  co_return true;
}

void DownloadMain::showProgress(int finished, int total) {
  count->text = fmt::format("{:3}/{:3}", finished, total);
  // With nothing to load the bar is full, which also avoids dividing by zero. For 30 of 120 it
  // stands at a quarter.
  setDownLoadBar(total > 0 ? static_cast<float>(finished) / static_cast<float>(total) : 1);
}

void DownloadMain::setDownLoadBar(float value) {
  const int width = static_cast<int>(std::clamp(value, 0.f, 1.f) * BarLength);
  m_objectBar->setSize({static_cast<float>(width), m_objectBar->size().y});
}

// --- master tables

Step<> DownloadMain::LoadMasterFromServer() {
  // An update that an earlier visit to this scene started may still be running.
  co_await until([] { return MasterUpdateManager::getInstance().init(); });
  MasterConvertManager2::LoadMasterSettingFromResource();
  MasterUpdateManager& update = MasterUpdateManager::getInstance();
  update.StartRequestAsync();
  // needUpdate() is asked only after reading has ended. If no update is started, the wait after it
  // has nothing to wait for.
  co_await until([&] { return !update.isReading(); });
  if (update.needUpdate()) update.StartUpdateMasterAsync();
  co_await until([&] { return !update.isUpdating(); });
  // Old tables are good enough; but without levels or monsters the game can't be played.
  if (master().dicUserLevelTable->empty() || master().dicMonster->empty()) fail();
}

// --- the guide

// Lets the guide introduce herself, or tell a tip. False when she has nothing to say.
bool DownloadMain::setScenario(bool isNew) {
  m_objectWindow->setActive(true);
  std::string id = "initsylph";
  if (!isNew) {
    id = TipsStrings + std::to_string(Random::between(1, std::max(countTipsScenario(), 1)));
    // The number is drawn from the count of tips, but the ids may have gaps. A tip that doesn't
    // exist is replaced by the first one.
    if (master().getInitScenarioCount(id) == 0) id = std::string(TipsStrings) + "1";
  }
  m_objectWindow->setTextAsset(id, false);
  m_objectWindow->isEndAction = true;
  return master().getInitScenarioCount(id) > 0;
}

int DownloadMain::countTipsScenario() const {
  const auto& scenarios = *master().dicInitScenarioInfo;
  return static_cast<int>(std::count_if(scenarios.begin(), scenarios.end(), [](const auto& entry) {
    return entry.first.starts_with(TipsStrings);
  }));
}

// --- the end

// Loads the icons of items whose pictures come in a bundle, two at a time.
Step<> DownloadMain::loadItemPictures() {
  struct Loading {
    std::vector<Sprite> pictures;
    int open = 0;
  };
  // Shared with the callbacks, so a picture that arrives after this coroutine was stopped still
  // finds its place to go.
  const auto loading = std::make_shared<Loading>();
  for (const auto& [id, item] : *master().dicItemInfo) {
    if (!item.isAssetBundleLoad()) continue;
    ++loading->open;
    const auto arrived = [loading, file = item.filePath](const LoadState& state) {
      // Counted down whether or not a texture came; otherwise one missing picture would block the
      // waits below forever.
      --loading->open;
      if (state.m_texture) loading->pictures.push_back(Sprite::whole(state.m_texture, file, 2));
    };
    const std::string asset = "item_" + item.filePath;
    LoadManager::loadAsync("ui/part", asset, "", AssetType::Texture, arrived);
    co_await until([&loading] { return loading->open < 2; });
  }
  co_await until([&loading] { return loading->open == 0; });
  UITexutreSet& icons = game().GetTextureSet();
  // Sized by the pictures that arrived, not by the items, so the indices have no gaps: with 10
  // items and 8 textures they run from 0 to 7.
  icons.CreateItemIconTex(static_cast<int>(loading->pictures.size()));
  for (int i = 0; i < std::ssize(loading->pictures); ++i) icons.SetItemIconSprite(i, loading->pictures[i]);
}

void DownloadMain::DownloadFinish(bool isNew) {
  // The version is an entry of the checksum list itself. It is stored only now, with the bundles
  // complete, so an interrupted visit asks for the same list again next time.
  if (const std::string* version = DicCRCList.get(versionKey)) {
    SystemInfo::setAssetBundleVersion(*version);
    Net::OrvHttpSettings::updateUserAgent();
  }
  SignupMain::isNewPlayer = false;
  if (PedometerManager::createPedometerManager()) PedometerManager::getInstance()->Init();
  SoundManager& sound = *SoundManager::Instance();
  sound.GetMaster();
  sound.LoadSE(SoundManager::Mode::Fiald, {}, true);
  sound.StopBGM();
  AppManager::getInstance().changeScene(isNew ? "InitGacha" : "MyPage");
}

// --- back to the title

void DownloadMain::fail() {
  // Either coroutine can be the one that failed. Stopping the visit keeps it from reaching
  // DownloadFinish and changing the scene behind the dialog.
  visit_.stop();
  tables_.stop();
  AppManager& app = AppManager::getInstance();
  // The player may answer when this component is already gone, hence the guard around the call.
  const auto toTitle = whileAlive([this] { leave(); });
  if (bundles().isDeviceFull())
    app.createUserWaitDialog(
        toTitle, "空き容量不足",
        "データを保存できませんでした。\n端末の空き容量をふやしてから\nもういちどおためしください。");
  else
    app.createErrorDialog(toTitle, ErrorText);
}

// Runs as a coroutine of its own, independent of visit_, which has been stopped or is about to
// return.
void DownloadMain::leave() { run(DownloadError()); }

Step<> DownloadMain::DownloadError() {
  co_await seconds(1);
  AppManager::getInstance().changeScene("Title");
}

}  // namespace Orvane
