/*
 * Supplies the record tables for player ids, cached answers and amounts of currency; secret,
 * unlike pid, is not marked required.
 */
#include "records/models/server/RequestCache.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

RECORD(Pid, FIELD(1, pid).Required(), FIELD(2, secret));
RECORD(RequestsBackendStorage, FIELD(1, lastKnownPid));
RECORD(RequestCache::Request, FIELD(1, key), FIELD(2, bytesString), FIELD(3, ticksToExpire));
RECORD(RequestCache, FIELD(1, requests));
RECORD(CurrencyExchange, FIELD(1, currency).Required(), FIELD(2, amount).Required());
