#pragma once

#include <memory>

class TGDocument;
class TGFileTranslatorBase;

// What goes wrong is told to the user here. Each call can run dialogs, during which any document may close.

/// False when the drawing is not saved, for whatever reason; the old file is as it was then.
bool SaveDocument(TGDocument& document);
bool SaveDocumentAs(TGDocument& document);
/// In its own format; the document stays with its own file.
bool SaveCopy(TGDocument& document);
/// The whole sheet on one page of its size.
bool SavePDF(TGDocument& document);

bool CanExport(const TGDocument& document, const TGFileTranslatorBase& translator);
/// Saves a copy in another format; the document stays with its own file.
bool ExportDocument(TGDocument& document, std::shared_ptr<TGFileTranslatorBase> translator);

/// An untitled copy of the document as it is now.
void DuplicateDocument(TGDocument& document);
