#include "records/ProtoText.h"

#include <cstdio>

int main() { std::fputs(ProtoText().c_str(), stdout); }
