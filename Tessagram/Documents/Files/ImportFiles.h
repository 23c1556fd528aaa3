#pragma once

#include <QString>
#include <QStringList>

#include <memory>

namespace Platform {
struct Error;
}
class TGDrawingDocument;
class TGFileTranslatorBase;

// These add the content of files to an open drawing, and tell the user about errors.

void doPlace();
/// Loads the file into the place tool, and makes that the current tool.
bool PlaceFile(const QString& path);

/// Lets the user choose a file, and adds its content to the drawing as one undo step.
void ChooseAndImport(TGDrawingDocument& document);
/// If `translator` is null, uses the one that accepts the file.
bool ImportFile(TGDrawingDocument& document, const QString& path,
                std::shared_ptr<TGFileTranslatorBase> translator);

/// Lets the user choose a file in one of the program's own formats. Returns an empty path if the user
/// cancels.
QString ChooseDrawingFile(const char* title);

/// The extensions of the program's own formats.
extern const QStringList kNativeExtensions;
/// The translator that accepts the file. For a damaged file with the extension of a drawing or a library, the
/// translator of that format, whose error says what is wrong. Null for other files.
std::shared_ptr<TGFileTranslatorBase> TranslatorFor(const QString& path);
/// The reason why a file has no translator.
Platform::Error WhyNotReadable(const QString& path);
