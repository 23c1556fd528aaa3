#pragma once

#include <QApplication>

/// The application object. Its names decide where the user's files lie.
class TGApplication : public QApplication
{
public:
    static constexpr const char* kName = "Tessagram";
    static constexpr const char* kVersion = "10.0";

    TGApplication(int& argc, char** argv);
};
