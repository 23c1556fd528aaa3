#pragma once

#include "Platform/Input/Event.h"

#include <QApplication>

/// The application object. The folders of the user's files are named after kName.
class TGApplication : public QApplication
{
public:
    static constexpr const char* kName = "Tessagram";
    static constexpr const char* kVersion = "10.0";

    TGApplication(int& argc, char** argv);

    /// Handles a key that no window has used: tools, menu commands, and commands that need no window. Of the
    /// matching key commands, runs the first that is enabled.
    static bool performKeyEquivalent(const Platform::Event& event);
};
