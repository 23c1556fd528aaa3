/*
 * Binds the numbers of the file commands to the functions that run them or that fill their
 * submenus. The fill functions run on a menu and add one entry for each format, recent file or
 * stationery drawing. Each such entry captures copies of what it needs, because it runs long after
 * the fill function has returned. Entries that act on a document hold a guarded pointer and do
 * nothing once the document is gone. The work itself is done by the functions for opening,
 * importing, saving and closing.
 */
#include "Kitextras/Strings.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Application/MenuItems.h"
#include "Tessagram/Dialogs/StationeryDialog.h"
#include "Tessagram/Documents/DistinctName.h"
#include "Tessagram/Documents/Files/CloseDocuments.h"
#include "Tessagram/Documents/Files/ImportFiles.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/Files/SaveDocuments.h"
#include "Tessagram/Documents/RecentFiles.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/External/TGFileTranslator.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QMenu>

#include <QApplication>
#include <QDialog>
#include <QFileInfo>

namespace {

/// Closes the active options window before the drawing behind it.
void Close(TGDocument& document)
{
    // The cast gives null both when no window is active and when the active one isn't a dialog, so
    // in both cases the document's own window is closed.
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
                            // The pointer was made from a TGDocument, so the cast back to that
                            // type is valid.
                            if (self)
                                ExportDocument(static_cast<TGDocument&>(*self), translator);
                        });
        // Counts the formats that are left out too, so that a format has the same number for every
        // document. If the second of three can't export, the third still gets cmdTranslator + 2.
        ++command;
    }
}

void FillRecentImports(TGDrawingDocument& document, QMenu& menu)
{
    // The two lists belong together by index. If there are fewer names than files, value(i) gives
    // an empty name instead of reading past the end.
    const QStringList files = QVariant(TGUserDefaults::RecentImportFiles()).toStringList();
    const QVariantList names = TGUserDefaults::RecentImportTranslatorNames();
    for (qsizetype i = 0; i < files.size(); ++i) {
        AddMenuItem(
            menu, DistinctName(files[i], files), kRecentImportsSubmenu + 1 + i,
            [self = TGPtr<TGDBDocument>(&document), path = files[i], name = names.value(i).toString()] {
                if (self)
                    ImportFile(static_cast<TGDrawingDocument&>(*self), path, FindTranslatorWithName(name));
            });
    }
}

void FillRecentFiles(QMenu& menu)
{
    qint64 command = cmdRecentFile;
    // A QMenu shows no tool tips unless told to. Here they give the full path behind the shortened
    // name.
    menu.setToolTipsVisible(true);
    const QStringList files = RecentFiles();
    for (const QString& path : files)
        AddMenuItem(menu, DistinctName(path, files), command++, [path] {
            OpenDocuments({path});
        })->setToolTip(LiteralText(path));
    // Without recent files the menu stays empty, rather than offering to clear nothing.
    if (menu.isEmpty())
        return;
    menu.addSeparator();
    AddMenuItem(menu, LocalizedText(u"Clear Menu"_qs), cmdClearMRUMenu, ClearRecentFiles);
}

void ChooseStationery()
{
    StationeryDialog dialog;
    dialog.RunDialog();
    // A selection that is neither a file nor the blank drawing opens nothing.
    if (dialog.Selected() == StationeryDialog::kFile)
        openStationery(dialog.SelectedFile().toLocalFile());
    else if (dialog.Selected() == StationeryDialog::kBlank)
        NewDocument();
}

void FillStationery(QMenu& menu)
{
    // These entries and “Choose…” share one number, so the range in the table below starts and
    // ends with it. What tells them apart is the captured path.
    for (const QString& path : readableStationery())
        AddMenuItem(menu, WithoutExtension(QFileInfo(path).fileName()), cmdStationeryFile,
                    [path] { openStationery(path); });
    menu.addSeparator();
    AddMenuItem(menu, LocalizedText(u"Choose…"_qs), cmdStationeryFile, ChooseStationery);
    // Disabled because it is a hint and not a command. It also explains the menu when there is no
    // stationery yet.
    menu.addAction(LocalizedText(u"Drawings saved in %1 appear here"_qs).arg(StationeryFolder()))
        ->setEnabled(false);
}

// In `items`, the first and last number enclose those that the fill function gives to its entries,
// so both must change together. Recent imports are numbered from kRecentImportsSubmenu + 1, and
// must stay below cmdExport.
const Commands kCommands{
    {cmdNew, [] { NewDocument(); }},
    {cmdNewLibrary, [] { NewLibrary(); }},
    {.number = cmdNewSubMenu, .fill = FillStationery, .items = {cmdStationeryFile, cmdStationeryFile}},
    {cmdOpen, ChooseAndOpenDocuments},
    {.number = cmdOpenRecentSubmenu, .fill = FillRecentFiles, .items = {cmdClearMRUMenu, cmdLastRecentFile}},
    {cmdDuplicateFile, DuplicateDocument},
    {cmdClose, Close},
    {cmdCloseAll, [](TGDocument&) { CloseAllDocuments(); }},
    {.number = cmdSave, .run = [](TGDocument& document) { SaveDocument(document); }, .keepsEntry = true},
    {.number = cmdSaveAs, .run = [](TGDocument& document) { SaveDocumentAs(document); }, .keepsEntry = true},
    {.number = cmdSaveCopy, .run = [](TGDocument& document) { SaveCopy(document); }, .keepsEntry = true},
    {.number = cmdSavePDF, .run = [](TGDrawingDocument& document) { SavePDF(document); }, .keepsEntry = true},
    {cmdRevertToLastSaved, [](TGDocument& document) { RevertToSaved(document); },
     [](TGDocument& document) {
         // A document without a file has nothing to go back to. With one, reverting makes sense if
         // either the document or the file on disk has changed.
         return !document.filePath().isEmpty() && (document.isEdited() || document.isFileChanged());
     }},
    {cmdImport, ChooseAndImport},
    {cmdPlace, [](TGDrawingDocument&) { doPlace(); }},
    {.number = kRecentImportsSubmenu,
     .fill = FillRecentImports,
     .items = {kRecentImportsSubmenu + 1, cmdExport - 1}},
    {.number = cmdExport,
     .fill = FillExport,
     .items = {cmdTranslator, cmdLastTranslator},
     .keepsEntry = true},
    {cmdQuit, Quit},
};

} // namespace
