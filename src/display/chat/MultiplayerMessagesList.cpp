#include "display/chat/MultiplayerMessagesList.h"

#include "base/MathEx.h"
#include "display/OlderMenus.h"
#include "display/TableMarker.h"
#include "display/chat/MessageMenu.h"
#include "engine/core/Operations.h"
#include "engine/widgets/ScrollView.h"
#include "foundation/core/RealTime.h"
#include "foundation/localisation/L10NString.h"
#include "multiplayer/ChatPacksConfig.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UISprite.h"

#include <algorithm>
#include <cmath>
#include <functional>

DESCRIBED(MultiplayerMessagesListItem)
DESCRIBED(MultiplayerMessagesList)

void MultiplayerMessagesListItem::ListOperations(OperationList& list) {
    list.Add("ClickEvent", &MultiplayerMessagesListItem::ClickEvent);
}

void MultiplayerMessagesListItem::Init(const std::string& text, MultiplayerMessagesList& list) {
    message = text;
    owner = &list;
    if (MultiplayerMessage::IsEmoji(text))
        UITools::ChangeSprite(emojiSprite, text);
    else
        Loc::ChangeText(label, L10N(text));
}

void MultiplayerMessagesListItem::ClickEvent() {
    if (owner) owner->Send(message);
}

void MultiplayerMessagesList::ListOperations(OperationList& list) {
    list.Add("Show", &MultiplayerMessagesList::Show);
    list.Add("Hide", &MultiplayerMessagesList::Hide);
}

void MultiplayerMessagesList::Init(std::function<void(const std::string&)> newOnMessage) {
    onMessage = std::move(newOnMessage);
    rest = 0;
    Owner().SetActive(true);
    UITools::SetFill(fillSprite, 0);
    UITools::SetAlpha(button, 1);
    Hide();
}

void MultiplayerMessagesList::HideCompletely() {
    Hide();
    Owner().SetActive(false);
}

void MultiplayerMessagesList::Show() {
    if (rest > 0 || bigBubble->IsActive()) return Hide();
    if (*OlderMenus::areChosen && olderMenu) return olderMenu->OnOpen();
    Fill();
    bigBubble->SetActive(true);
    if (scrollView && messagesPool.usedCount() > 0)
        Start(UITools::DoAlignToTopOnScroll(messagesPool.UsedObjects().front()->Get<Widget>(), scrollView, 0,
                                            3));
}

void MultiplayerMessagesList::Hide() {
    UITools::SetActive(bigBubble, false);
    if (olderMenu) olderMenu->OnClose();
}

void MultiplayerMessagesList::Fill() {
    emojiPool.ClearPool(false);
    messagesPool.ClearPool(false);
    std::vector<MultiplayerMessage> offered = PredefinedMessages::instance()->onlineMessages;
    std::erase_if(offered, [](const MultiplayerMessage& message) { return !message.enabled; });
    std::ranges::stable_sort(offered, std::greater(),
                             [&](const MultiplayerMessage& message) { return message.RankAfter(situation); });
    const std::vector<std::string> bought = ChatPacksConfig::instance()->BoughtMessages();
    for (size_t i = 0; i < bought.size(); i++)
        offered.insert(offered.begin() + static_cast<std::ptrdiff_t>(i), {.text = bought[i]});
    // Half a row says that there are more to scroll to.
    constexpr int besides = 52, above = 108, margin = 12; // edges, the emojis, and what stays free
    constexpr float mostRows = 5.5f;                      // else it would cover the table
    const Rect room = TableMarker::Room(*back, nullptr);
    const float width = messagesPool.templateWidth(), height = messagesPool.templateHeight();
    const float roomForRows = MathEx::Max(1.0f, (-room.yMin() - above - margin) / height);
    int phrases = 0, emojis = 0;
    for (const MultiplayerMessage& message : offered) {
        const bool isEmoji = MultiplayerMessage::IsEmoji(message.text);
        UIElementPool& pool = isEmoji ? emojiPool : messagesPool;
        int& count = isEmoji ? emojis : phrases;
        const int rowLength = isEmoji ? count + 1 : columns;
        auto* item = pool.NextElement<MultiplayerMessagesListItem>();
        if (!item) continue;
        item->Init(message.text, *this);
        item->GetTransform().SetLocalPosition({static_cast<float>(count % rowLength) * pool.templateWidth(),
                                               -static_cast<float>(count / rowLength) * pool.templateHeight(),
                                               0});
        count++;
    }
    emojiPool.HideUnused();
    messagesPool.HideUnused();
    const auto rows = static_cast<float>((phrases + columns - 1) / columns);
    const float shown = rows <= MathEx::Min(mostRows, roomForRows)
                            ? rows
                            : MathEx::Min(mostRows, std::floor(roomForRows - 0.5f) + 0.5f);
    back->SetSize(static_cast<int>(width) * columns + besides, static_cast<int>(height * shown) + above);
    back->GetTransform().SetLocalPosition(
        {static_cast<float>(back->Width()) / 2, -static_cast<float>(back->Height()) / 2, 0});
}

void MultiplayerMessagesList::Send(const std::string& text) {
    Hide();
    if (rest > 0) return;
    rest = coolDownPeriod;
    if (onMessage) onMessage(text);
}

void MultiplayerMessagesList::OnFrame(float) {
    if (rest <= 0) return;
    rest = std::max(0.0f, rest - RealTime::deltaTime());
    UITools::SetFill(fillSprite, rest / coolDownPeriod);
    UITools::SetAlpha(button, rest > 0 ? 0.5f : 1);
}
