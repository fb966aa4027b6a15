#pragma once
#include <string_view>

// Finds in a text what players must not post to others: ways to reach somebody, and markup.
struct InputFilter {
  enum FilterName { URL, POSTAL_CODE, TEL, ADDRESS, HTML, SURROGATE, ALL };

  static bool checkPostComment(std::string_view text) { return isCheck(text, ALL); }
  static bool isCheck(std::string_view text, FilterName filterName);

  // Whether the whole text is one. Digits and blanks may be wide ones.
  static bool isMatchUrl(std::string_view text);
  static bool isMatchPostalCode(std::string_view text);
  static bool isMatchTel(std::string_view text);
  static bool isMatchAddress(std::string_view text);  // for mail
  // Whether it holds a tag.
  static bool isMatchHtml(std::string_view text);
};
