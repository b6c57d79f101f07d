#pragma once

#include <string>
#include <string_view>

// A text from another device, fit for our labels: not longer than so many characters, in one line, and shown
// letter by letter, whatever colours or symbols it asks for.
std::string ForeignText(std::string_view text, size_t longest);

// The address of a picture from there: "" unless it is on the web.
std::string ForeignPictureUrl(const std::string& url);
