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

    // What stayed ticked.
    bool ResetsTools() const { return mCustomToolPal; }
    bool ResetsGradients() const { return mGradientTemplates; }
    bool ResetsKeyCommands() const { return mKeyCommand; }
    bool ResetsPreferences() const { return mPreferences; }
    bool ResetsAnything() const
    {
        return mCustomToolPal || mGradientTemplates || mKeyCommand || mPreferences;
    }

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
