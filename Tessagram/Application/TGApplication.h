#pragma once

#include "Platform/Input/Event.h"

#include <QApplication>

/// The application object. Its names decide where the user's files lie.
class TGApplication : public QApplication
{
public:
    static constexpr const char* kName = "Tessagram";
    static constexpr const char* kVersion = "10.0";

    TGApplication(int& argc, char** argv);

    /// The last station of a key: tools, menu commands, and the commands that need no window. Of the key
    /// commands that match, the first that can be carried out is.
    static bool performKeyEquivalent(const Platform::Event& event);
};
