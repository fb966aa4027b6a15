#pragma once
#include <string>

#include "game/base/Engine.h"

// The list of notes that players should read before they move an account.
class DataMigrationNotesDialog : public Component {
 public:
  Template contentItemPrefab;  // a line with a text and a mark in front
  Ref<Object> content;
  FIELDS(contentItemPrefab, content)

  void SetContentItem(const std::string& notes_text, bool marker_flag);
};
