#pragma once

#include "Tessagramdb/Forms/BMDialogBase.h"

// Small dialogs about the program itself.

/// Asks which of the user's settings are to be reset. It resets nothing.
class TGResetTessagramDialog : public BMDialogBase
{
public:
    TGResetTessagramDialog();

    /// Begins with every box on. True when the user confirmed.
    bool DoResetTessagramControl();

private:
    bool mCustomToolPal = true;
    bool mGradientTemplates = true;
    bool mKeyCommand = true;
    bool mPreferences = true;
};

/// Tells how the program is started without the user's own settings.
class SafeModeInstructionDialog : public BMDialogBase
{
public:
    SafeModeInstructionDialog();

    void DoSafeModeInstruction() { runModal(); }
};
