#pragma once

#include "TessagramProTools/Help/HelpPicture.h"
#include "TessagramProTools/Help/HelpWindow.h"

/// What a help window holds.
struct HelpContent
{
    const char* windowName;
    const char* title;
    const char* purpose;
    /// Its numbered points are those of the steps.
    void (*picture)(HelpPicture&);
    std::vector<const char*> steps;
    /// What keys and options change.
    std::vector<const char*> keys;
};

const HelpContent& ContentOf(HelpPage page);
