#pragma once

#include <QStringList>

/// Handles --help and --version on standard output. Returns false if neither is given. Needs no application
/// object, and so no display.
bool AnswerCommandLine(int argc, char** argv);

/// The arguments of the running application, without the options that Qt handles itself.
struct CommandLine
{
    CommandLine();

    QStringList files;
    QString problem; // why an option is invalid; otherwise empty
};
