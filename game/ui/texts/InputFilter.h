#pragma once
#include <string_view>

// Finds what players must not post to others: contact details and markup.
// The game does not use it at present.
struct InputFilter {
  enum FilterName { URL, POSTAL_CODE, TEL, ADDRESS, HTML, SURROGATE, ALL };

  static bool checkPostComment(std::string_view text) { return isCheck(text, ALL); }
  static bool isCheck(std::string_view text, FilterName filterName);

  // Whether the whole text is a URL, a postal code, and so on. Digits and spaces may be full-width.
  static bool isMatchUrl(std::string_view text);
  static bool isMatchPostalCode(std::string_view text);
  static bool isMatchTel(std::string_view text);
  static bool isMatchAddress(std::string_view text);  // a mail address
  // Whether the text contains an HTML tag.
  static bool isMatchHtml(std::string_view text);
};
