#pragma once

#include <QString>

#include <memory>

class TGDocument;
class TGFileTranslatorBase;

// These tell the user about errors. Each call can run dialogs, during which any document may be closed.

/// Returns false if the drawing was not saved, for any reason. The old file is then unchanged.
bool SaveDocument(TGDocument& document);
/// The panel suggests the document's own file, unless another one is given.
bool SaveDocumentAs(TGDocument& document, const QString& suggested = {});
/// Saves a copy in the document's own format. The document keeps its own file.
bool SaveCopy(TGDocument& document);
/// Saves the whole drawing on one page of its size.
bool SavePDF(TGDocument& document);

/// The path to suggest for a file of this name: beside the document's own file. Only the name if that has
/// none. In the home folder for attachments: mail programs open them as read-only files in the temporary
/// folder, which is emptied when they quit or when the system starts.
QString BesideFile(const TGDocument& document, const QString& name);

bool CanExport(const TGDocument& document, const TGFileTranslatorBase& translator);
/// Saves a copy in another format. The document keeps its own file.
bool ExportDocument(TGDocument& document, std::shared_ptr<TGFileTranslatorBase> translator);

/// Opens an untitled copy of the document in its current state.
void DuplicateDocument(TGDocument& document);
