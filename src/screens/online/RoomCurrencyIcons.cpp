#include "screens/online/RoomCurrencyIcons.h"

#include "engine/core/Scene.h"
#include "engine/widgets/SpriteEmitter.h"
#include "multiplayer/MultiplayerRooms.h"
#include "play/PoolGameParams.h"
#include "play/PoolStarter.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/CurrencySprite.h"
#include "ui/widgets/UISprite.h"

DESCRIBED(RoomCurrencyIcons)

void RoomCurrencyIcons::OnEnabled() {
    const PoolStarter* hall = isOfMatch ? GetScene().Find<PoolStarter>() : nullptr;
    const bool isOfRoom = !hall || hall->gameParams->multiplayerParams.roomInfo;
    const char* picture = CurrencySprite(isOfRoom ? MultiplayerRooms::instance()->multiplayerCurrencyType
                                                  : CurrencyType::coins);
    for (const Ref<UISprite>& icon : icons)
        UITools::ChangeSprite(icon, picture);
    for (const Ref<SpriteEmitter>& each : flying)
        if (each) each->sprite = picture;
}
