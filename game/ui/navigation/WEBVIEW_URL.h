#pragma once

namespace Orvane {

// The pages of the game's web server.
enum class WEBVIEW_URL : int {
  INFORMATION,
  LICENSE,
  HELP,
  TERMS_OF_USE,
  PRIVACY_POLICY,
  SCT_LAW,
  FSM_LAW,
  MENU,
  NONE,
};

}  // namespace Orvane
