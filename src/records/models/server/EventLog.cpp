/*
 * Supplies the record tables for waiting analytics events and the fieldless AnalyticsDAO.
 */
#include "records/models/server/EventLog.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

RECORD(EventLog::Event, FIELD(1, time), FIELD(2, dataJSON));
RECORD(EventLog, FIELD(1, events), FIELD(2, sessionNum));
RECORD(AnalyticsDAO);
