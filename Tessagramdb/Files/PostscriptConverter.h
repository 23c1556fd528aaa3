#pragma once

#include <QByteArray>

/// Converts the pages of a PostScript file to a PDF; returns null if this fails. The file is an untrusted
/// program: it runs in an interpreter with a time limit that may neither access other files nor start
/// programs.
QByteArray PostscriptToPDF(const QByteArray& postscript);
