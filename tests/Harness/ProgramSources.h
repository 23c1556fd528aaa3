#pragma once

#include <QMap>
#include <QString>

/// The program's source files by path, such as "Tessagram/Application/Commands.cpp". For tests of rules that
/// can only be checked in the source code.
QMap<QString, QString> ProgramSources();
