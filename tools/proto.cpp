/*
 * Prints record definitions: the whole set without arguments, else the named classes under a
 * proto2 syntax line. The names are looked up before anything is printed, so an unknown one leaves
 * standard output empty and exits with 2.
 */
#include "CommandLine.h"
#include "content/Messages.h"
#include "engine/data/Fields.h"
#include "records/ProtoText.h"

#include <cstdio>

constexpr const char* use =
    R"(proto             the definition of every record, for other programs that read the game's files
proto CLASS...    those of classes that content makes, to keep or send them as records)";

int main(int count, char** words) {
    if (TellsUse(count, words, use)) return 0;
    if (count == 1) return std::fputs(ProtoText().c_str(), stdout) < 0;
    std::vector<const ClassInfo*> classes;
    for (int i = 1; i < count; i++) {
        const ClassInfo* info = ClassInfo::Find(std::string_view(words[i]));
        if (!info || !info->make) return std::fprintf(stderr, "content makes no %s\n", words[i]), 2;
        classes.push_back(info);
    }
    std::printf("syntax = \"proto2\";\n\n%s", GetMessagesDescription(classes).c_str());
}
