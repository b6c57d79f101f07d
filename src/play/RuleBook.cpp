/*
 * Holds the DESCRIBED line of RuleBook, whose default methods sit inline.
 */
#include "play/RuleBook.h"

DESCRIBED(RuleBook)
