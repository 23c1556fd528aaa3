#pragma once

#include "BMUtilities/FourCharCode.h"
#include "Tessagramdb/External/TGFileTranslator.h"

/// Registers the program's own formats. Called once, before any plug-in adds one.
void InitFileTranslators();

/// Of drawings and symbol libraries in the current format.
std::shared_ptr<TGFileTranslatorBase> TessagramTranslator();
std::shared_ptr<TGFileTranslatorBase> SymbolTranslator();
/// The choice of the file panels that stands for all formats that can be read.
std::shared_ptr<TGFileTranslatorBase> AllImportable();

// The functions below throw std::runtime_error with a text for the user; an empty text means that the user
// has been told already.

void OpenFileTX10(TGPtr<TGDB> db, QIODevice& file);
void OpenFileTX10(TGPtr<TGDB> db, const QByteArray& data);
QByteArray WriteTX10File(TGPtr<TGDB> db);
QByteArray WriteTX9File(TGPtr<TGDB> db);

/// A drawing's symbols, and the tables of attributes that they were made with.
void OpenSymbolLibrary(TGPtr<TGDB> db, QIODevice& file);
QByteArray WriteSymbolLibrary(TGPtr<TGDB> db, qint64 streamVersion);
/// Their files begin with it, as those of drawings begin with 'Tg%4'.
constexpr quint32 kSymbolLibraryType = FourCharCode("Tg%L");

/// Becomes a placed PDF on the current layer.
void OpenPDF(TGPtr<TGDB> db, const QByteArray& data);
/// The same; the PDF is made by Ghostscript.
void OpenPostscript(TGPtr<TGDB> db, const QByteArray& data);

/// The whole sheet with its visible layers, in a format that QImage can write.
QByteArray WritePicture(TGPtr<TGDB> db, const char* format);
/// The same as one page of the sheet's size, with lines as lines and text as text.
QByteArray WritePDF(TGPtr<TGDB> db);
