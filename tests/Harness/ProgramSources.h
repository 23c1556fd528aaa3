#pragma once

#include <QMap>
#include <QString>

/// The text of the program's source files by their paths, "Tessagram/Application/Commands.cpp"; for rules
/// that no running program can tell.
QMap<QString, QString> ProgramSources();
