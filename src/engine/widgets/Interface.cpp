#include "engine/widgets/Interface.h"

#include "engine/widgets/Layout.h"

Interface::Interface(Application& application) : application(application) { application.AddPart(*this); }
Interface::~Interface() { application.RemovePart(*this); }
void Interface::OnLayout() { Layout::Run(); }
