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

std::optional<AssetBundleManager::List> DownloadMain::readCRCList(const std::string& text) {
  AssetBundleManager::List list;
  for (std::size_t from = 0; from < text.size();) {
    const std::size_t end = std::min(text.find('\n', from), text.size());
    const std::string line = text.substr(from, end - from);
    from = end + 1;
    if (line.empty()) continue;
    const std::size_t tab = line.find('\t');
    if (tab == std::string::npos || list.contains(line.substr(0, tab))) return {};
    list[line.substr(0, tab)] = line.substr(tab + 1, line.find('\t', tab + 1) - tab - 1);
  }
  return list;
}

// --- the start

void DownloadMain::started() {
  Connecting_Anim::create();
  if (player().getUserStep(OrvaneCommon::USERSTEP_FirstMovie) != 0)
    begin();
  else
    run(onMovie());
  AppManager::getInstance().ad.setGUID(Net::Api::OrvApiStats::encodedUserIDforOfferWall(), {});
}

// Saves on the server that a new player has arrived, before the download begins.
Step<> DownloadMain::onMovie() {
  player().setUserStep(OrvaneCommon::USERSTEP_FirstMovie, 1);
  co_await saveSteps();
  if (!saveCall_->GetResponse().success) {
    AppManager::getInstance().checkError(whileAlive([this] { answered_ = true; }), "",
                                         &saveCall_->GetResponse());
    co_await until([this] { return answered_; });
  }
  begin();
}

// Saves the player's tutorial progress; shows the connecting indicator when that takes longer than a second.
Step<> DownloadMain::saveSteps() {
  saveCall_ = Net::Api::send<Net::Api::SaveSteps>(nullptr, player());
  after(object(), 1, [this] {
    if (saveCall_->isProcessing()) Connecting_Anim::getInstance()->show(true);
  });
  co_await *saveCall_;
  Connecting_Anim::getInstance()->hide();
}

void DownloadMain::begin() {
  m_canvas1->setActive(true);
  m_canvas2->setActive(true);
  onStart();
  m_bStartDownLoad = true;
}

void DownloadMain::onStart() {
  bundles().reset();
  LoadManager::forgetServerImages();  // the server may have new ones
  activeScene = world().activeScene();
  for (Object* floating : {m_objectDLText.get(), m_objectTPText.get()})
    moveY(*floating, floating->localPosition().y + 5, 1).pingPong();
  setDownLoadBar(0);
  if (master().dicInitScenarioInfo->empty()) {
    TSVReader reader;
    if (const auto text = resources().read("text/scenario_init", ".tsv"))
      MasterConverter::ConvInitScenarioToGM(master(), reader.readTSV(*text));
  }
  OpChar::Create(*uipoint, OpChar::DOWNLOAD);

  const std::string known = SystemInfo::AssetBundleVersion();
  run(Initialize(known == "0" ? "" : known));
  run(LoadMasterFromServer());
  Net::Api::ActionLog::Send("DOWNLOAD", "AssetBundle");
}

// --- bundles

Step<> DownloadMain::Initialize(std::string request_version) {
  co_await nextFrame();
  count->text.clear();
  m_tutorialStep = player().getTutorialStep();
  m_bInitGame = m_tutorialStep < 2;
  setScenario();

  const std::string& base = Net::OrvHttpSettings::asset_url_base;
  if (base.empty()) co_return fail();
  const Ref<DownloadMain> self = this;
  answered_ = false;
  LoadManager::download(
      folderOf(base) + "assets.crc" + (request_version.empty() ? "" : "." + request_version),
      [self](std::string text, const std::string& error) {
        if (!self) return;
        if (error.empty()) self->crcText_ = std::move(text);
        self->answered_ = true;
      });
  co_await until([this] { return answered_; });
  auto list = crcText_ ? readCRCList(*crcText_) : std::nullopt;
  if (!list) co_return fail();
  DicCRCList = std::move(*list);
  bundles().setList(folderOf(base), DicCRCList);

  bundles().lookUp({AssetBundleManager::platform});
  co_await until([] { return bundles().isReady(); });
  bundles().load(AssetBundleManager::platform);
  co_await until([] { return bundles().downloading() == 0; });
  if (!bundles().manifest()) co_return fail();
  run(AssetBundleDownolad());
}

Step<> DownloadMain::AssetBundleDownolad() {
  const std::vector<std::string> names = *bundles().manifest();
  const int total = static_cast<int>(names.size());
  bundles().lookUp(names);
  co_await until([] { return bundles().isReady(); });
  for (const std::string& name : names) {
    if (!bundles().failed().empty()) break;
    showProgress(bundles().finished(), total);
    bundles().load(name);
    co_await until([] { return bundles().downloading() < downloadsAtOnce; });
  }
  while (bundles().downloading() > 0 && bundles().failed().empty()) {
    showProgress(bundles().finished(), total);
    co_await nextFrame();
  }
  if (!bundles().failed().empty()) co_return fail();
  bundles().removeOld();
  showProgress(total, total);
  m_objectDLText->setActive(false);
  m_bDownLoadEnd = true;
}

void DownloadMain::showProgress(int finished, int total) {
  count->text = fmt::format("{:3}/{:3}", finished, total);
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
  co_await until([&] { return !update.isReading(); });
  if (update.needUpdate()) update.StartUpdateMasterAsync();
  co_await until([&] { return !update.isUpdating(); });
  initialMasterUpdateIsDone = true;
  // Old tables are good enough; but without levels or monsters the game can't be played.
  if (master().dicUserLevelTable->empty() || master().dicMonster->empty()) fail();
}

// --- the guide

void DownloadMain::setScenario() {
  m_objectWindow->setActive(true);
  std::string id = "initsylph";
  if (!m_bInitGame) {
    id = TipsStrings + std::to_string(Random::between(1, std::max(countTipsScenario(), 1)));
    if (master().getInitScenarioCount(id) == 0) id = std::string(TipsStrings) + "1";
  }
  m_objectWindow->setTextAsset(id, false);
  m_objectWindow->isEndAction = true;
  nothingToRead_ = master().getInitScenarioCount(id) == 0;
  scenarioSet_ = true;
}

int DownloadMain::countTipsScenario() const {
  const auto& scenarios = *master().dicInitScenarioInfo;
  return static_cast<int>(std::count_if(scenarios.begin(), scenarios.end(), [](const auto& entry) {
    return entry.first.starts_with(TipsStrings);
  }));
}

// --- the end

void DownloadMain::frame() {
  if (!m_bStartDownLoad || !m_bDownLoadEnd || m_bDownLoadSceneEnd || failed_) return;
  if (m_objectWindow->isEndScenario() || nothingToRead_ || m_tutorialStep > 0) {
    if (!scenarioSet_) return;
    m_bDownLoadSceneEnd = true;
    run(FinalizeDownload());
  } else {
    m_objectTPText->setActive(true);
  }
}

Step<> DownloadMain::FinalizeDownload() {
  m_objectINText->setActive(true);
  m_objectTPText->setActive(false);
  if (m_bInitGame) {
    player().setTutorialStep(1);
    co_await saveSteps();
    if (!saveCall_->GetResponse().success) {
      AppManager::getInstance().checkError(whileAlive([this] { leave(); }), "", &saveCall_->GetResponse());
      co_return;
    }
  }
  co_await until([this] { return initialMasterUpdateIsDone; });
  co_await nextFrame();
  co_await loadItemPictures();
  co_await seconds(0.1);
  DownloadFinish();
}

// Loads the icons of items whose pictures come in a bundle, two at a time.
Step<> DownloadMain::loadItemPictures() {
  constexpr int together = 2;
  struct Picture {
    std::string file;
    Sprite sprite;
  };
  const auto pictures = std::make_shared<std::vector<Picture>>();
  for (const auto& [id, item] : *master().dicItemInfo)
    if (item.isAssetBundleLoad()) pictures->push_back({item.filePath, {}});
  m_loadCount = 0;
  const int total = static_cast<int>(pictures->size());
  const Ref<DownloadMain> self = this;
  for (int begun = 0; begun < total;) {
    for (const int end = std::min(begun + together, total); begun < end; ++begun) {
      const auto index = static_cast<std::size_t>(begun);
      const std::string asset = "item_" + (*pictures)[index].file;
      LoadManager::loadAsync("ui/part", asset, "", AssetType::Texture,
                             [self, pictures, index](const LoadState& state) {
                               Picture& picture = (*pictures)[index];
                               if (state.m_texture)
                                 picture.sprite = Sprite::whole(state.m_texture, picture.file, 2);
                               if (self) ++self->m_loadCount;
                             });
    }
    co_await until([this, begun] { return m_loadCount >= begun; });
  }
  std::erase_if(*pictures, [](const Picture& picture) { return !picture.sprite; });
  UITexutreSet& icons = game().GetTextureSet();
  icons.CreateItemIconTex(static_cast<int>(pictures->size()));
  for (std::size_t i = 0; i < pictures->size(); ++i)
    icons.SetItemIconSprite(static_cast<int>(i), (*pictures)[i].sprite);
}

void DownloadMain::DownloadFinish() {
  if (failed_ || world().activeScene() != activeScene) return;
  if (const std::string* version = DicCRCList.get(versionKey)) {
    SystemInfo::setAssetBundleVersion(*version);
    Net::OrvHttpSettings::updateUserAgent();
  }
  SignupMain::isNewPlayer = false;
  if (PedometerManager::createPedometerManager()) PedometerManager::getInstance()->Init();
  if (SoundManager* sound = SoundManager::Instance()) {
    sound->GetMaster();
    sound->LoadSE(SoundManager::Mode::Fiald, {}, true);
    sound->StopBGM();
  }
  AppManager::getInstance().changeScene(m_bInitGame ? "InitGacha" : "MyPage");
}

// --- back to the title

void DownloadMain::fail() {
  if (std::exchange(failed_, true)) return;
  AppManager& app = AppManager::getInstance();
  const auto toTitle = whileAlive([this] { leave(); });
  if (bundles().isDeviceFull())
    app.createUserWaitDialog(
        toTitle, "空き容量不足",
        "データを保存できませんでした。\n端末の空き容量をふやしてから\nもういちどおためしください。");
  else
    app.createErrorDialog(toTitle, ErrorText);
}

void DownloadMain::leave() { run(DownloadError()); }

Step<> DownloadMain::DownloadError() {
  co_await seconds(1);
  AppManager::getInstance().changeScene("Title");
}

}  // namespace Orvane
