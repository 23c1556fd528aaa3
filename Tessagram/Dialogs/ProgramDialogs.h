#pragma once

#include "Tessagramdb/Forms/BMDialogBase.h"

// Small dialogs about the program itself.

/// Asks which of the user's settings to reset. The caller must reset them.
class TGResetTessagramDialog : public BMDialogBase
{
public:
    TGResetTessagramDialog();

    /// Checks all boxes first. Returns true if the user confirms.
    bool DoResetTessagramControl();

    // The boxes that were checked.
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

/// Tells how to start the program without the user's own settings.
class SafeModeInstructionDialog : public BMDialogBase
{
public:
    SafeModeInstructionDialog();

    void DoSafeModeInstruction() { runModal(); }
};
