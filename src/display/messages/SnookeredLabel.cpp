#include "display/messages/SnookeredLabel.h"

#include "ui/tools/UITools.h"

DESCRIBED(SnookeredLabel)

void SnookeredLabel::Show(const std::string& text) {
    UITools::ChangeText(label, text);
    Owner().SetActive(true);
}
