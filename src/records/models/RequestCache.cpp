/*
 * Gives the request and currency records their field numbers. Of all the members, just pid,
 * currency and amount are marked as required.
 */
#include "records/models/RequestCache.h"

#include "records/RecordType.h"

RECORD(ProtoModels::Pid, FIELD(1, pid).Required());
RECORD(ProtoModels::RequestsBackendStorage, FIELD(1, lastKnownPid));
RECORD(ProtoModels::RequestCache::Request, FIELD(1, key), FIELD(2, bytesString), FIELD(3, ticksToExpire));
RECORD(ProtoModels::RequestCache, FIELD(1, requests));
RECORD(ProtoModels::CurrencyExchange, FIELD(1, currency).Required(), FIELD(2, amount).Required());
