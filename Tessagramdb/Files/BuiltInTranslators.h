#pragma once

#include "BMUtilities/FourCharCode.h"
#include "Tessagramdb/External/TGFileTranslator.h"

/// Registers the program's own formats. Call this once, before any plug-in adds one.
void InitFileTranslators();

/// The translators for drawings and symbol libraries in the current format.
std::shared_ptr<TGFileTranslatorBase> TessagramTranslator();
std::shared_ptr<TGFileTranslatorBase> SymbolTranslator();
/// The item in the file dialogs that stands for all formats that can be read.
std::shared_ptr<TGFileTranslatorBase> AllImportable();

// The functions below throw std::runtime_error with a text for the user. An empty text means that the user
// has already been told.

void OpenFileTX10(TGPtr<TGDB> db, QIODevice& file);
void OpenFileTX10(TGPtr<TGDB> db, const QByteArray& data);
QByteArray WriteTX10File(TGPtr<TGDB> db);
QByteArray WriteTX9File(TGPtr<TGDB> db);

/// Read and write the symbols of a drawing, and the attribute tables that they were created with.
void OpenSymbolLibrary(TGPtr<TGDB> db, QIODevice& file);
QByteArray WriteSymbolLibrary(TGPtr<TGDB> db, qint64 streamVersion);
/// Symbol libraries start with this type, as drawings start with 'Tg%4'.
constexpr quint32 kSymbolLibraryType = FourCharCode("Tg%L");

/// Adds a placed PDF to the current layer.
void OpenPDF(TGPtr<TGDB> db, const QByteArray& data);
/// The same, after Ghostscript has converted the file to a PDF.
void OpenPostscript(TGPtr<TGDB> db, const QByteArray& data);

/// Returns a picture of the whole drawing with its visible layers, in a format that QImage can write.
QByteArray WritePicture(TGPtr<TGDB> db, const char* format);
/// Returns the same as a PDF with one page of the drawing's size. Lines and texts are not converted to
/// pixels.
QByteArray WritePDF(TGPtr<TGDB> db);
