#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Application/MenuItems.h"
#include "Tessagram/Documents/DocumentFiles.h"
#include "Tessagramdb/External/TGFileTranslator.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QApplication>
#include <QDialog>
#include <QFileInfo>

namespace {

/// An options window that has the keyboard goes before the drawing behind it.
void Close(TGDocument& document)
{
    QWidget* const options = qobject_cast<QDialog*>(QApplication::activeWindow());
    (options ? options : document.Window())->close();
}

void FillExport(TGDocument& document, QMenu& menu)
{
    qint64 command = cmdTranslator;
    for (const auto& translator : FileTranslators()) {
        if (CanExport(document, *translator))
            AddMenuItem(menu, translator->Name() + u'…', command,
                        [self = TGPtr<TGDBDocument>(&document), translator] {
                            if (self)
                                ExportDocument(static_cast<TGDocument&>(*self), translator);
                        });
        ++command;
    }
}

void FillRecentImports(TGDrawingDocument& document, QMenu& menu)
{
    const QVariantList files = TGUserDefaults::RecentImportFiles();
    const QVariantList names = TGUserDefaults::RecentImportTranslatorNames();
    for (qsizetype i = 0; i < files.size(); ++i) {
        const QString path = files[i].toString();
        AddMenuItem(menu, QFileInfo(path).fileName(), kRecentImportsSubmenu + 1 + i,
                    [self = TGPtr<TGDBDocument>(&document), path, name = names.value(i).toString()] {
                        if (self)
                            ImportFile(static_cast<TGDrawingDocument&>(*self), path,
                                       FindTranslatorWithName(name));
                    });
    }
}

void FillStationery(QMenu& menu)
{
    for (const QString& path : readableStationery())
        AddMenuItem(menu, QFileInfo(path).completeBaseName(), cmdStationeryFile,
                    [path] { openStationery(path); });
}

const Commands kCommands{
    {cmdNew, [] { NewDocument(); }},
    {cmdNewLibrary, [] { NewLibrary(); }},
    {.number = cmdNewSubMenu, .fill = FillStationery},
    {cmdOpen, ChooseAndOpenDocuments},
    {cmdClose, Close},
    {cmdSave, [](TGDocument& document) { SaveDocument(document); }},
    {cmdSaveAs, [](TGDocument& document) { SaveDocumentAs(document); }},
    {cmdImport, ChooseAndImport},
    {cmdPlace, [](TGDrawingDocument&) { doPlace(); }},
    {.number = kRecentImportsSubmenu,
     .fill = FillRecentImports,
     .items = {kRecentImportsSubmenu + 1, cmdExport - 1}},
    {.number = cmdExport, .fill = FillExport, .items = {cmdTranslator, cmdLastTranslator}},
    {cmdQuit, Quit},
};

} // namespace
