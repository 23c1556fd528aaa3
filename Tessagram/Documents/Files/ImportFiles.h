#pragma once

#include <QString>
#include <QStringList>

#include <memory>

namespace Platform {
struct Error;
}
class TGDrawingDocument;
class TGFileTranslatorBase;

// What files hold comes into a drawing that is open. What goes wrong is told to the user here.

void doPlace();
/// Gives the file's contents to the place tool, and makes that current.
bool PlaceFile(const QString& path);

/// Adds what a file holds to the drawing, in one undo step.
void ChooseAndImport(TGDrawingDocument& document);
/// With a translator of before, or the one that accepts the file.
bool ImportFile(TGDrawingDocument& document, const QString& path,
                std::shared_ptr<TGFileTranslatorBase> translator);

/// One in the program's own formats; empty when the user cancels.
QString ChooseDrawingFile(const char* title);

/// The endings of the program's own formats.
extern const QStringList kNativeExtensions;
/// The one that accepts the file; else, for the ending of a drawing or a library, theirs, which says what is
/// wrong with it. Null for other files.
std::shared_ptr<TGFileTranslatorBase> TranslatorFor(const QString& path);
/// For a file without a translator.
Platform::Error WhyNotReadable(const QString& path);
