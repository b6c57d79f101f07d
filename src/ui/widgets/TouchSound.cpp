#include "ui/widgets/TouchSound.h"

#include "ui/tools/UISounds.h"

DESCRIBED(TouchSound)

void TouchSound::OnClick() { UISounds::Play(sound, volume); }
