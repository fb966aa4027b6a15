#pragma once
#include <string>

#include "game/base/Engine.h"

// The list of things to know before an account is moved.
class DataMigrationNotesDialog : public Component {
 public:
  Template contentItemPrefab;  // a line: a text, and a mark before it
  Ref<Object> content;
  FIELDS(contentItemPrefab, content)

  void SetContentItem(const std::string& notes_text, bool marker_flag);
};
