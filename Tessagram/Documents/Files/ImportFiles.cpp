/*
 * Brings the content of files into a drawing in two ways. PlaceFile() reads into the place
 * clipboard and switches to the place tool, while ImportFile() reads into a temporary database and
 * copies the objects into the document. Both set the default scale first and then go through
 * ReadInto(), which finds a translator if none is given and reports errors. Dialogs and messages
 * may outlast the document, so it is checked again after them.
 */
#include "Tessagram/Documents/Files/ImportFiles.h"

#include "BMUtilities/ApplicationFiles.h"
#include "Kitextras/Files.h"
#include "Tessagram/Documents/Files/FilePanels.h"
#include "Tessagram/Documents/References/ReferenceCommands.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Lists/CopyObjects.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QImageReader>
#include <QUrl>

const QStringList kNativeExtensions{"tx10", "tx9", "tx8"};

namespace {

/// Moves the import to the front of both lists.
void RememberImport(const QString& path, const QString& translator)
{
    QVariantList files = TGUserDefaults::RecentImportFiles();
    QVariantList names = TGUserDefaults::RecentImportTranslatorNames();
    // Gives both lists the same length, so that removing an index from both keeps each path with
    // its translator.
    names.resize(files.size());
    // Removes every earlier entry for the path. With the files a and b, importing b again gives b,
    // a, and the names move along.
    for (qsizetype known = files.indexOf(path); known >= 0; known = files.indexOf(path)) {
        files.removeAt(known);
        names.removeAt(known);
    }
    files.prepend(path);
    names.prepend(translator);
    TGUserDefaults::SetRecentImportFiles(files);
    TGUserDefaults::SetRecentImportTranslatorNames(names);
}

/// Returns an empty path if the user cancels. Also lists files with the extensions in `others`.
QString ChooseReadableFile(const char* title, const QStringList& others = {})
{
    Translators readers = Chosen([](const TGFileTranslatorBase& translator) { return translator.Reads(); });
    // A new format with the same name takes the place of the shared one in the list, which itself
    // must not change. It only serves the dialog: the callers get the path and find the translator
    // themselves.
    const TGFileTranslator::Format listed{.name = AllImportable()->Name(),
                                          .extensions = AllImportable()->Extensions() + others};
    std::ranges::replace(readers, AllImportable(), Translator(std::make_shared<TGFileTranslator>(listed)));
    // Cancelling returns no paths, and value(0) then gives an empty string.
    return RunPanel(title, QFileDialog::AcceptOpen, readers).paths.value(0);
}

/// Gives the target the scale of the open drawing, for files without a scale of their own.
void TakeScale(TGPtr<TGDB> into, TGPtr<TGDB> from)
{
    // Has to run before the file is read, since it only provides the default.
    into->SetDefaultDrawingScale(from->EffectiveScale());
}

/// Sets `translator` if it is null, and tells the user about errors.
bool ReadInto(TGPtr<TGDB> db, const QString& path, std::shared_ptr<TGFileTranslatorBase>& translator,
              const char* failure)
{
    const QString name = QFileInfo(path).fileName();
    const QUrl url = QUrl::fromLocalFile(path);
    // The translator is passed by reference, so that the caller knows afterwards which one was
    // used.
    if (!translator)
        translator = TranslatorFor(path);
    if (!translator) {
        Tell(failure, name, WhyNotReadable(path));
        return false;
    }
    Platform::Error error;
    if (!ReadFileWithXTNLTranslator(translator, db, url, {}, &error)) {
        // The database may hold part of the file by now. The callers clear or discard it.
        Tell(failure, name, error);
        return false;
    }
    FollowWaysToReferences(db, path);
    return true;
}

} // namespace

Translator TranslatorFor(const QString& path)
{
    // The fallback below goes by the extension alone, so it is used only if no translator accepts
    // the file.
    if (const Translator accepting = FindTranslator(QUrl::fromLocalFile(path)))
        return accepting;
    const Translators own = Chosen([&](const TGFileTranslatorBase& translator) {
        return translator.Reads() && translator.Writes() &&
               translator.Extensions().contains(QFileInfo(path).suffix(), Qt::CaseInsensitive);
    });
    return own.empty() ? nullptr : own.front();
}

Platform::Error WhyNotReadable(const QString& path)
{
    QFile file(path);
    // Comes first because the format of a file that can't be opened can't be determined either,
    // and the last message would then give the wrong reason.
    if (QString problem; !OpenToRead(file, &problem))
        return {kTessagramErrors, -1, problem};
    if (!QImageReader::imageFormat(path).isEmpty())
        return {kTessagramErrors, 0,
                LocalizedText("It is a picture. To add it, copy the file and paste it into the drawing.")};
    return {kTessagramErrors, 0, LocalizedText("Tessagram cannot read files of this kind.")};
}

QString ChooseDrawingFile(const char* title)
{
    const TGFileTranslator::Format drawings{.name = LocalizedText("Drawings"),
                                            .extensions = kNativeExtensions};
    // This translator only lends its name and extensions to the filter. It never reads the file,
    // as just the path is returned.
    return RunPanel(title, QFileDialog::AcceptOpen, {std::make_shared<TGFileTranslator>(drawings)})
        .paths.value(0);
}

void doPlace()
{
    // Pictures are listed because choosing one tells how to add it.
    const QStringList pictures{"jpg", "jpeg", "png", "tif", "tiff", "gif", "bmp", "webp", "svg"};
    // If no translator accepts a chosen picture, ReadInto() shows the advice from
    // WhyNotReadable().
    if (const QString path = ChooseReadableFile("Place", pictures); !path.isEmpty())
        PlaceFile(path);
}

bool PlaceFile(const QString& path)
{
    std::shared_ptr<TGFileTranslatorBase> translator;
    const TGPtr<TGDB> placed = TGPlaceClipboard();
    if (CurrentTool() == TGPlaceToolRef())
        ResetPalette(false); // the current tool still shows the previous file
    // What was placed before is lost from here on, even if reading the new file fails.
    placed->Clear();
    TakeScale(placed, ActiveDrawingWindow());
    if (!ReadInto(placed, path, translator, "“%1” cannot be placed.")) {
        // Leaves nothing half read for the place tool.
        placed->Clear();
        return false;
    }
    placed->SelectAll();
    // Comes last, so that the tool starts with the complete content selected.
    SetCurrentTool(TGPlaceToolRef());
    return true;
}

void ChooseAndImport(TGDrawingDocument& document)
{
    const TGPtr<TGDBDocument> self(&document);
    const QString path = ChooseReadableFile("Import");
    // The document may have been closed while the dialog was open, and the reference would then be
    // invalid.
    if (!path.isEmpty() && self)
        ImportFile(document, path, nullptr);
}

bool ImportFile(TGDrawingDocument& document, const QString& path,
                std::shared_ptr<TGFileTranslatorBase> translator)
{
    // Some translators replace everything in a drawing, so read into a temporary one, and copy the objects.
    const TGPtr<TGDBDocument> self(&document);
    TGDB imported;
    TakeScale(&imported, document.DB());
    // The document is tested after reading, as a message or question may have let the user close
    // it. From here on, `translator` isn't null.
    if (!ReadInto(&imported, path, translator, "“%1” cannot be imported.") || !self)
        return false;
    for (TGObjectIterator unseen(&imported, false, &TGObject::AllObjectTest, InvisibleLayers); unseen.Next();)
        unseen.Object()->SetHidden(true); // their layer, which hides them, may not be copied
    // Copies from all layers, including the invisible ones whose objects were just hidden.
    CopySrcToDst(&imported, document.DB(), &TGObject::AllObjectTest, AllLayers);
    // A library can have symbols without any instance in its drawing, which the copying above
    // would miss. An instance of each is copied so that the document gets them all.
    if (translator->DocumentKind() == TGDBDocument::Kind::symbolLibrary) {
        const StAddSymbolsToList missing(document.DB()); // copying an instance adds its symbol
        for (const TGObject& symbol : imported.SymbolList())
            symbol.Copy();
    }
    // Reached only by successful imports. The name lets the menu of recent imports find the same
    // translator again.
    RememberImport(path, translator->Name());
    return true;
}
