#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Dialogs/HelpPicture.h"

/// The content of a tool's help window. It consists of constants, so that similar tools can share it.
struct ToolHelp
{
    const char* purpose = nullptr;
    /// The numbered points in the picture are those of the steps.
    void (*picture)(HelpPicture&) = nullptr;
    const char* steps[8] = {};
    /// What keys and options change.
    const char* keys[8] = {};

    bool IsEmpty() const { return !steps[0]; }
};

/// Explains what a tool does, with a picture and the steps of the gesture.
class HelpWindow : public FWDialog
{
public:
    HelpWindow(TGPtr<TGDB> db, const QString& title, const ToolHelp& help);
};
