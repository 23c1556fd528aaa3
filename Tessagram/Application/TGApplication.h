#pragma once

#include <QApplication>

/// The application object. Its names decide where the user's files lie.
class TGApplication : public QApplication
{
public:
    TGApplication(int& argc, char** argv);
};
