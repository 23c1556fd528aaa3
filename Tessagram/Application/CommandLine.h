#pragma once

#include <QStringList>

/// Answers --help or --version on standard output; false when neither is asked for. It needs no application
/// object, and so no display.
bool AnswerCommandLine(int argc, char** argv);

/// What is asked of the running application, which has taken out the toolkit's own options.
struct CommandLine
{
    CommandLine();

    QStringList files;
    QString problem; // an option that is not known, in words; else empty
};
