#include "ai/SearchTable.h"

DESCRIBED(SearchingSeat)
