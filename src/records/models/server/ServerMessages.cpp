/*
 * Supplies the record tables for two kinds of messages, those in MessageList and the
 * KoruServerMessage, and for a plain status answer. The two kinds share no records, and only the
 * second marks fields as required.
 */
#include "records/models/server/ServerMessages.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

// Number 3 is skipped, and the send date appears twice: as a number under 5 and as text under 16.
RECORD(MessageDetails::MessagePoint, FIELD(1, message_id), FIELD(2, sender), FIELD(4, player_id),
       FIELD(5, send_date_old), FIELD(6, app), FIELD(7, is_read), FIELD(8, message_body),
       FIELD(9, external_id), FIELD(10, external_id_type), FIELD(11, external_index), FIELD(12, attachments),
       FIELD(13, title), FIELD(14, sender_img), FIELD(15, rank_obj), FIELD(16, send_date));
// Starts at 2; there is no field with number 1.
RECORD(MessageDetails::MessageBody, FIELD(2, data), FIELD(3, message));
RECORD(MessageDetails::MessageAttachment, FIELD(1, attachment));
// Has no fields, since the type only encloses the three records above.
RECORD(MessageDetails);
RECORD(MessageList, FIELD(1, messages));
RECORD(ServerMessages::KoruServerMessage::Sender, FIELD(1, name).Required(), FIELD(2, FBId));
RECORD(ServerMessages::KoruServerMessage::Attachment::Params, FIELD(1, stringArg), FIELD(2, intArg),
       FIELD(3, floatArg), FIELD(4, boolArg));
RECORD(ServerMessages::KoruServerMessage::Attachment, FIELD(1, functionKey).Required(), FIELD(2, args));
RECORD(ServerMessages::KoruServerMessage, FIELD(1, title).Required(), FIELD(2, message).Required(),
       FIELD(3, type).Required(), FIELD(4, sender), FIELD(5, imageUrl), FIELD(6, attachments),
       FIELD(7, requestId).Required());
RECORD(ServerMessages, FIELD(1, messages));
RECORD(StatusMessage, FIELD(1, success).Required(), FIELD(2, message));
