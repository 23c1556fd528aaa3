#pragma once

#include <QByteArray>

/// The pages of a PostScript file as a PDF; null when they cannot be had. The file is a program from outside:
/// it runs in an interpreter that may neither touch other files nor start programs, and not for long.
QByteArray PostscriptToPDF(const QByteArray& postscript);
