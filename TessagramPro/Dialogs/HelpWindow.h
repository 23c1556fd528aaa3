#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Dialogs/HelpPicture.h"

/// What a tool's help window says. Made of constants, so that tools that work alike can share one.
struct ToolHelp
{
    const char* purpose = nullptr;
    /// Its numbered points are those of the steps.
    void (*picture)(HelpPicture&) = nullptr;
    const char* steps[8] = {};
    /// What keys and options change.
    const char* keys[8] = {};

    bool IsEmpty() const { return !steps[0]; }
};

/// Says what a tool does, shows it in a picture, and gives the gesture in steps.
class HelpWindow : public FWDialog
{
public:
    HelpWindow(TGPtr<TGDB> db, const QString& title, const ToolHelp& help);
};
