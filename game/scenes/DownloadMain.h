#pragma once
#include <optional>
#include <string>

#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/core/AssetBundleManager.h"
#include "game/ui/dialogs/TalkWindow.h"

namespace Orvane {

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

 private:
  Step<> visit();
  Step<bool> saveSteps();
  void onStart();
  Step<bool> AssetBundleDownolad();
  Step<> LoadMasterFromServer();
  Step<> loadItemPictures();
  void DownloadFinish(bool isNew);

  bool setScenario(bool isNew);
  int countTipsScenario() const;
  void showProgress(int finished, int total);
  void setDownLoadBar(float value);
  void fail();  // shows an error dialog, then the title
  void leave();
  Step<> DownloadError();

  Routine visit_, tables_;
};

}  // namespace Orvane
