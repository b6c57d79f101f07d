#pragma once

class L10NString;

// Says that something needs a newer game, and leads to where it is.
void OfferUpdate(const L10NString& header, const L10NString& text, const L10NString& yes, const L10NString& no);
