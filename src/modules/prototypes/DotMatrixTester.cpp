#include "modules/prototypes/DotMatrixTester.h"

#include "engine/Engine.h"
#include "modules/parts/KeypadButton.h"
#include "modules/prototypes/DotMatrixDisplay.h"

namespace game {

ENGINE_REGISTER(DotMatrixTester);

void DotMatrixTester::OnStarted() {
    BombComponent::OnStarted();
    PowerButton->OnPush.Add(Display.Get(), &DotMatrixDisplay::DebugToggleOnOff);
    ScrollButton->OnPush.Add(Display.Get(), &DotMatrixDisplay::DebugToggleScroll);
    TextButton->OnPush.Add(Display.Get(), &DotMatrixDisplay::DebugText);
}

}  // namespace game
