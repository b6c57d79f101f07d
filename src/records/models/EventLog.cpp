/*
 * Pairs the event log's members with their field numbers.
 */
#include "records/models/EventLog.h"

#include "records/RecordType.h"

RECORD(ProtoModels::EventLog::Event, FIELD(1, time), FIELD(2, dataJSON));
RECORD(ProtoModels::EventLog, FIELD(1, events), FIELD(2, sessionNum));
// There are no fields to pair, yet the declared recordType still needs a definition.
RECORD(ProtoModels::AnalyticsDAO);
