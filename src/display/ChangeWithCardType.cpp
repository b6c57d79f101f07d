/*
 * Fills the style name's template with the card type's text and applies that style to the item.
 */
#include "display/ChangeWithCardType.h"

#include "engine/text/Format.h"
#include "ui/tools/UITools.h"

void ChangeWithCardType::Apply(CollectableCardType type) const {
    UITools::ChangeStyle(styledItem, Text::Format(nameTemplate, EnumText(type)));
}
