#pragma once
#include <memory>
#include <string>

#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/core/AssetBundleManager.h"
#include "game/ui/dialogs/TalkWindow.h"

namespace Orvane {

namespace Net::Api {
class SaveSteps;
}

// The download scene: brings asset bundles and master tables up to date side by side while the guide talks,
// then hands over to the first-run scene or the home scene. Whatever goes wrong leads back to the title.
class DownloadMain : public Component {
 public:
  static constexpr int BarLength = 444;
  static constexpr const char* TipsStrings = "tips";  // prefix of the scenario ids of tips
  static constexpr const char* ErrorText = "タイトル画面に戻ります";

  // The asset server's checksums by bundle name. The entry "AssetBundleVersion" names this set of bundles.
  static inline AssetBundleManager::List DicCRCList;
  // Returns nullopt when a line has no tab or a name occurs twice.
  static std::optional<AssetBundleManager::List> readCRCList(const std::string& text);

  Ref<Text> count;
  Ref<Object> uipoint;               // the widgets and the guide
  Ref<Object> m_canvas1, m_canvas2;  // shown when the download starts
  Ref<Object> m_objectBar, m_objectDLText, m_objectINText, m_objectTPText;
  Ref<TalkWindow> m_objectWindow;
  FIELDS(count, uipoint, m_canvas1, m_canvas2, m_objectBar, m_objectDLText, m_objectINText, m_objectTPText,
         m_objectWindow)

 protected:
  void started() override;
  void frame() override;

 private:
  Step<> onMovie();
  Step<> saveSteps();
  void begin();
  void onStart();
  Step<> Initialize(std::string request_version);
  Step<> AssetBundleDownolad();
  Step<> LoadMasterFromServer();
  Step<> FinalizeDownload();
  Step<> loadItemPictures();
  void DownloadFinish();

  void setScenario();
  int countTipsScenario() const;
  void showProgress(int finished, int total);
  void setDownLoadBar(float value);
  void fail();  // shows an error dialog, then the title
  void leave();
  Step<> DownloadError();

  bool m_bStartDownLoad = false, m_bDownLoadEnd = false, m_bDownLoadSceneEnd = false, m_bInitGame = false;
  bool scenarioSet_ = false, nothingToRead_ = false, failed_ = false, answered_ = false;
  int m_tutorialStep = 0;
  std::shared_ptr<Net::Api::SaveSteps> saveCall_;
  bool initialMasterUpdateIsDone = false;
  std::optional<std::string> crcText_;  // the downloaded list of checksums; empty when the download failed
  int m_loadCount = 0;
  std::string activeScene;
};

}  // namespace Orvane
