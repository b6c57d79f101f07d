#include "engine/text/Compare.h"

#include <memory>
#include <unicode/coll.h>

namespace Text {

int Compare(std::string_view a, std::string_view b) {
    static const std::unique_ptr<icu::Collator> collator = [] {
        UErrorCode error = U_ZERO_ERROR;
        return std::unique_ptr<icu::Collator>(icu::Collator::createInstance(icu::Locale::getUS(), error));
    }();
    if (!collator) return a.compare(b);
    UErrorCode error = U_ZERO_ERROR;
    return collator->compareUTF8(icu::StringPiece(a.data(), static_cast<int32_t>(a.size())),
                                 icu::StringPiece(b.data(), static_cast<int32_t>(b.size())), error);
}

} // namespace Text
