#include "engine/widgets/Interface.h"

#include "engine/widgets/Layout.h"
#include "engine/widgets/Pointer.h"

Interface::Interface(Application& application, const Input& input) : application(application), input(input) {
    application.AddPart(*this);
}

Interface::~Interface() { application.RemovePart(*this); }
void Interface::OnInput() { Pointer::Update(input); }
void Interface::OnLayout() { Layout::Run(); }
