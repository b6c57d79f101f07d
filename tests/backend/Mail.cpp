/*
 * Serves the two mailboxes of a player: gifts from the house and letters, along with the comments
 * for him. Each box is filled on the first request for it, and a marker of its own in the store
 * records that this was done. Gifts are removed once they are read, while letters stay and are
 * flagged instead. The key in the store is also the id inside the record, because the game sends
 * that id back to name the message.
 */
#include "backend/TestBackend.h"

#include "engine/text/Dates.h"
#include "records/models/server/ServerMessages.h"

using namespace ProtoModels;
using Gift = ServerMessages::KoruServerMessage;
using AppMessage = MessageDetails::MessagePoint;

namespace {

// A gift of energy, coins and cash.
Gift Welcome(const std::string& id) {
    Gift gift;
    gift.title = "A present for you";
    gift.message = "Welcome to the club. The first evening is on us.";
    gift.type = "gift";
    gift.requestId = id;
    gift.sender = std::make_shared<Gift::Sender>();
    gift.sender->name = "The house";
    auto& attachment = gift.attachments.AddNew();
    attachment.functionKey = "AcceptGift";
    // The arguments go by position: energy, coins, cash.
    for (const int amount : {5, 100, 2})
        attachment.args.AddNew().intArg = amount;
    return gift;
}

// A letter with a prize attached. insertMessage starts from the same letter and replaces what
// differs, so the body must be created here.
AppMessage Letter(int64_t id, int64_t now) {
    Lead::Leaderboard::Prize prize;
    prize.prize_rank = 3;
    prize.prize_coins = 50;
    prize.name = "Top 5%";
    AppMessage letter;
    letter.message_id = id;
    letter.title = "Last week's competition";
    letter.send_date = Text::Date(FromUnixSeconds(now), "yyyy-MM-dd");
    letter.message_body = std::make_shared<MessageDetails::MessageBody>();
    letter.message_body->data = "You played well. Here is your prize.";
    letter.attachments = std::make_shared<MessageDetails::MessageAttachment>();
    // The prize is packed as text inside the attachment, so the letter itself knows nothing of its
    // fields.
    letter.attachments->attachment = ProtoIO::SerializeToByte64(prize);
    return letter;
}

} // namespace

void TestBackend::OnMail() {
    // Both lists begin with something for everybody.
    On("messages/getMessages", [this](const Question& question) {
        const std::string pid = question["pid"], kind = "gift/" + pid;
        // The marker is separate from the gift because markAsRead removes the gift. If the gift
        // itself were looked for, it would come back after being accepted. The gift is written
        // first, so a write that throws leaves no marker and the next request tries again.
        if (!store.Get("welcomed", pid)) {
            store.Write(kind, "welcome", Welcome("welcome"));
            store.Put("welcomed", pid, "");
        }
        ServerMessages messages;
        for (const auto& [id, gift] : store.ReadAll<Gift>(kind))
            messages.messages.Add(gift);
        return Store::ToText(messages);
    });
    On("messages/markAsRead", [this](const Question& question) {
        StatusMessage answer;
        // requestIds is taken whole as one key, "welcome" for the first gift. Removing it a second
        // time finds nothing, which is reported as already read.
        answer.success = store.Remove("gift/" + question["pid"], question["requestIds"]);
        if (!answer.success) answer.message = "already_read";
        return Store::ToText(answer);
    });

    On("getMessage", [this](const Question& question) {
        const std::string pid = question["playerID"], kind = "letter/" + pid;
        if (!store.Get("written", pid)) {
            // One counter numbers the letters of all players, here and in insertMessage, so two
            // letters don't share an id even across mailboxes.
            const int64_t id = store.NextNumber("letter");
            store.Write(kind, std::to_string(id), Letter(id, now()));
            store.Put("written", pid, "");
        }
        MessageList messages;
        for (const auto& [id, letter] : store.ReadAll<AppMessage>(kind))
            messages.messages.Add(letter);
        return Store::ToText(messages);
    });
    On("insertMessage", [this](const Question& question) {
        const int64_t id = store.NextNumber("letter");
        AppMessage letter = Letter(id, now());
        letter.title = "A letter to yourself";
        letter.message_body->data = question["message_body"];
        // The sample's prize must not go along with a letter the player wrote himself.
        letter.attachments = nullptr;
        store.Write("letter/" + question["player_id"], std::to_string(id), letter);
        StatusMessage answer;
        answer.success = true;
        return Store::ToText(answer);
    });
    On("updateMessage", [this](const Question& question) {
        const std::string kind = "letter/" + question["pid"];
        const auto letter = store.Read<AppMessage>(kind, question["message_id"]);
        StatusMessage answer;
        // A letter that does not exist and one that was read before get the same answer. The check
        // for existence comes first, since the second half looks into the letter.
        answer.success = letter && !letter->is_read;
        if (answer.success) {
            letter->is_read = true;
            store.Write(kind, question["message_id"], *letter);
        } else
            answer.message = "already_read";
        return Store::ToText(answer);
    });
    On("messageforevent", [this](const Question& question) {
        MessageList messages;
        for (const auto& [id, comment] : store.ReadAll<AppMessage>("comment/" + question["playerId"]))
            messages.messages.Add(comment);
        return Store::ToText(messages);
    });
}
