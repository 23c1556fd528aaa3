/*
 * Runs the file dialogs for opening and saving, and returns the chosen paths with the format.
 * RunPanel() turns the translators into name filters, and finds the translator again from the
 * position of the selected filter. For saving, it shows the dialog again until CompleteName()
 * accepts the name. Qt keeps sidebar and folder settings that all programs share, so the panel's
 * additions are taken back when it closes. Callers then use FormatOf() to settle the format and
 * Tell() to report what went wrong.
 */
#include "Tessagram/Documents/Files/FilePanels.h"

#include "BMUtilities/Alerts.h"
#include "Platform/Input/InputState.h"
#include "Platform/MainWindow.h"
#include "Tessagram/Documents/RecentFiles.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Forms/ScrollingPage.h"
#include "Tessagramdb/LocalizedText.h"

#include <QDir>
#include <QFileIconProvider>
#include <QFileSystemModel>
#include <QHeaderView>
#include <QLineEdit>
#include <QListView>
#include <QPointer>
#include <QSettings>
#include <QStandardPaths>
#include <QTreeView>
#include <QValidator>

#include <algorithm>

namespace {

/// For saving, the text also says what the format loses.
QString NameFilter(const Translator& translator, QFileDialog::AcceptMode mode = QFileDialog::AcceptOpen)
{
    // The extension “*” already is a pattern, and others get “*.” in front. A format with the
    // extensions “tif” and “tiff” ends in “(*.tif *.tiff)”, where Qt looks for the patterns.
    QStringList patterns;
    for (const QString& extension : translator->Extensions())
        patterns.append(extension == u"*" ? extension : QStringLiteral("*.") + extension);
    QString name = translator->Name();
    if (const QString loss = translator->Loss(); mode == QFileDialog::AcceptSave && !loss.isEmpty())
        name += u", "_qs + LocalizedText(loss);
    return QStringLiteral("%1 (%2)").arg(name, patterns.join(u' '));
}

constexpr QSize kPanelSize(760, 520);

/// Shows the names of the program's formats as file types, which the system doesn't know.
class FormatNames : public QFileIconProvider
{
public:
    QString type(const QFileInfo& file) const override
    {
        const auto& all = FileTranslators();
        // AllImportable() is passed over because its list covers other formats, and files would
        // then show its collective name instead of their own.
        const auto format = std::find_if(all.begin(), all.end(), [&](const Translator& translator) {
            return translator != AllImportable() &&
                   translator->Extensions().contains(file.suffix(), Qt::CaseInsensitive);
        });
        return file.isDir() || format == all.end() ? QFileIconProvider::type(file) : (*format)->Name();
    }
};

/// Changes a typed or pasted name so that it means one file. USB drives and shares also refuse what is
/// replaced.
class SingleName : public QValidator
{
public:
    using QValidator::QValidator;

    // Corrects the name in place and accepts whatever results, so typing is never blocked.
    State validate(QString& name, int&) const override
    {
        name.replace(u'"', u'″'); // Qt takes straight quotation marks for the limits of several names
        // Only names with control characters are simplified, so that spaces typed on purpose
        // survive. “Plan”, a line break and “A” become “Plan A”.
        if (std::ranges::any_of(name, [](QChar each) { return each < u' '; }))
            name = name.simplified(); // copied lines or cells
        return Acceptable;
    }
};

/// The user's folders, and the disks that the desktop has connected.
QList<QUrl> UsualPlaces()
{
    QStringList folders;
    for (const auto place : {QStandardPaths::DesktopLocation, QStandardPaths::DocumentsLocation,
                             QStandardPaths::DownloadLocation, QStandardPaths::PicturesLocation})
        folders.append(QDir::cleanPath(QStandardPaths::writableLocation(place)));
    // The function owns copies of the folders and of the user's name, so it doesn't depend on
    // local variables here.
    const QStringList found = LookInTime([folders, user = qEnvironmentVariable("USER")]() mutable {
        // Disks appear in a folder named after the user, below one of these two. A missing folder
        // just lists nothing.
        for (const QString& disks : {u"/media/"_qs, u"/run/media/"_qs})
            for (const QFileInfo& disk : QDir(disks + user).entryInfoList(QDir::Dirs | QDir::NoDotAndDotDot))
                folders.append(disk.filePath());
        // Also drops standard folders that don't exist.
        folders.removeIf([](const QString& folder) { return !QFileInfo(folder).isDir(); });
        return folders;
    });
    QList<QUrl> places;
    std::ranges::transform(found, std::back_inserter(places), &QUrl::fromLocalFile);
    return places;
}

/// Shows the usual places in its sidebar. Qt saves the sidebar for all programs when the dialog is deleted,
/// so they are removed before that.
class Panel : public QFileDialog
{
public:
    explicit Panel(const char* title)
        : QFileDialog(Platform::MainWindow::Current(), LocalizedText(title), FolderForDialogs()),
          mAdded(UsualPlaces())
    {
        const QList<QUrl> own = sidebarUrls();
        // Keeps just the places that the user doesn't have yet. The destructor removes all of
        // mAdded, and would otherwise delete the user's own entries.
        mAdded.removeIf([&](const QUrl& place) { return own.contains(place); });
        setSidebarUrls(own + mAdded);
        // Makes the names readable without letting a long one take over the dialog. A column of
        // 150 with a frame of 1 gives 152, and one of 230 gives 200.
        constexpr int kWidest = 200;
        if (auto* const sidebar = findChild<QListView*>(u"sidebar"_qs))
            sidebar->setMinimumWidth(
                std::min(sidebar->sizeHintForColumn(0) + 2 * sidebar->frameWidth(), kWidest));
    }
    ~Panel() override
    {
        // Reads the sidebar again instead of restoring the list from the start, so that changes
        // made by the user in this dialog are kept.
        QList<QUrl> own = sidebarUrls();
        own.removeIf([this](const QUrl& place) { return mAdded.contains(place); });
        setSidebarUrls(own);
    }

private:
    QList<QUrl> mAdded;
};

/// After a click into a folder, people type the name. After a key, they may go on to a folder inside. The
/// dialog itself doesn't report a folder that is entered by a button.
void SelectNameAfterClicks(const QFileDialog& panel, QLineEdit& name)
{
    // The name field is also the context of the connection, so Qt ends it together with the field,
    // and the captured reference isn't used afterwards.
    QObject::connect(panel.findChild<QFileSystemModel*>(), &QFileSystemModel::rootPathChanged, &name,
                     [&name] {
                         if (!Platform::InputState::CurrentEvent().IsMouse())
                             return;
                         name.setFocus();
                         name.selectAll();
                     });
}

bool HasExtensionOf(const QString& path, const Translator& translator)
{
    // Takes what follows the last dot, in any case: “Plan.v2.TX10” has the extension “tx10”.
    return translator->Extensions().contains(QFileInfo(path).suffix(), Qt::CaseInsensitive);
}

// Checks a name for saving, and adds the extension if needed. Returns false after telling the user
// what is wrong, or if an existing file is to be kept; RunPanel() then shows the dialog again.
bool CompleteName(QString& path, const Translator& format, const Translators& translators)
{
    // Typing “1/2 plan” means a file “2 plan” in a folder “1”, which usually doesn't exist.
    if (const QDir folder = QFileInfo(path).dir(); !folder.exists()) {
        Error(LocalizedText("There is no folder “%1”.").arg(folder.dirName()),
              LocalizedText("“/” separates folders, and can't be part of a name."));
        return false;
    }
    if (QFileInfo(path).fileName().startsWith(u'.')) {
        Error(LocalizedText("A file whose name begins with a dot would be hidden."),
              LocalizedText("Choose another name."));
        return false;
    }
    const auto hasExtension = [&](const Translator& each) { return HasExtensionOf(path, each); };
    // The extension of any offered format will do, since FormatOf() follows it. Otherwise the
    // first one of the chosen format is added: “Plan.v2” becomes “Plan.v2.tx10”.
    return std::ranges::any_of(translators, hasExtension) || AddExtension(path, format->Extensions().front());
}

} // namespace

bool AddExtension(QString& path, const QString& extension)
{
    // The path keeps the extension even if the user declines, so callers must discard it when this
    // returns false.
    path += u'.' + extension;
    return !QFileInfo::exists(path) ||
           TGStandardAlert2(0, LocalizedText("“%1” already exists.").arg(QFileInfo(path).fileName()),
                            LocalizedText("Do you want to replace it?"), LocalizedText("Replace"),
                            LocalizedText("Cancel"), 2);
}

Translators Chosen(const std::function<bool(const TGFileTranslatorBase&)>& test)
{
    Translators chosen;
    // Keeps the order of FileTranslators(), which decides the order of the filters and which
    // translator comes first.
    std::copy_if(FileTranslators().begin(), FileTranslators().end(), std::back_inserter(chosen),
                 [&](const Translator& translator) { return test(*translator); });
    return chosen;
}

// Returns no paths if the user cancels or the panel is deleted while it is open. `translators`
// must not be empty, as the first one serves as the default.
PanelResult RunPanel(const char* title, QFileDialog::AcceptMode mode, const Translators& translators,
                     const QString& file, bool several)
{
    // Qt doesn't take ownership of an icon provider, so this one must outlive the dialog.
    static FormatNames formatNames;
    QStringList filters;
    std::transform(translators.begin(), translators.end(), std::back_inserter(filters),
                   [mode](const Translator& translator) { return NameFilter(translator, mode); });
    const auto translatorFor = [&](const QString& filter) {
        // An unknown filter has the index -1, which becomes 0, the first format.
        return translators[std::max<qsizetype>(filters.indexOf(filter), 0)];
    };

    // The dialog would first look into the folder that any program showed last, which may be on a share that
    // doesn't answer.
    QSettings ofAllPrograms(QSettings::UserScope, u"QtProject"_qs);
    ofAllPrograms.remove(u"FileDialog/lastVisited"_qs);
    const QString kSidebarWidth = u"FileDialog/sidebarWidth"_qs;
    const QVariant widthBefore = ofAllPrograms.value(kSidebarWidth);
    // The main window is the parent and may be closed while the dialog runs, which deletes the
    // dialog too. The guarded pointer then becomes null.
    const QPointer<QFileDialog> panel = new Panel(title);
    panel->setAcceptMode(mode);
    panel->setIconProvider(&formatNames);
    panel->setOption(QFileDialog::HideNameFilterDetails, mode == QFileDialog::AcceptOpen);
    panel->setNameFilters(filters);
    if (mode == QFileDialog::AcceptSave) {
        auto* const name = panel->findChild<QLineEdit*>();
        name->setValidator(new SingleName(panel));
        SelectNameAfterClicks(*panel, *name);
        // Captures local variables by reference. That works because the panel, and with it the
        // connection, is deleted before this function returns.
        const auto takeSuffix = [&](const QString& filter) {
            panel->setDefaultSuffix(translatorFor(filter)->Extensions().front());
        };
        QObject::connect(panel, &QFileDialog::filterSelected, panel, takeSuffix);
        // The signal only reports later changes, so the suffix of the first filter is set here.
        takeSuffix(filters.front());
        // A plain name is taken to be in the dialog's folder, while an absolute path keeps its
        // own.
        const QFileInfo wanted(panel->directory(), file);
        constexpr std::chrono::seconds kLongestWait(3); // a server that is only slow is still the right place
        const QDir folder = FolderOrHome(wanted.path(), QFile::WriteUser, kLongestWait);
        panel->selectFile(folder.filePath(wanted.fileName()));
    } else {
        panel->setFileMode(several ? QFileDialog::ExistingFiles : QFileDialog::ExistingFile);
        panel->selectNameFilter(NameFilter(AllImportable()));
    }
    // Limits width and height separately: with room for 700 by 900, the panel gets 700 by 520.
    panel->resize(kPanelSize.boundedTo(RoomForWindow(*panel)));
    if (auto* const list = panel->findChild<QTreeView*>())
        list->header()->setSectionResizeMode(QHeaderView::ResizeToContents);
    PanelResult result;
    // The pointer is tested after exec() because the panel may have been deleted meanwhile.
    while (panel->exec() == QDialog::Accepted && panel) {
        result = {panel->selectedFiles(), translatorFor(panel->selectedNameFilter())};
        if (mode == QFileDialog::AcceptOpen ||
            CompleteName(result.paths.front(), result.translator, translators))
            break;
        // Forgets the refused name, so that cancelling the next round returns nothing.
        result = {};
    }
    // Qt writes its settings while the dialog is deleted, so the width can only be put back
    // afterwards. If there was none before, it is just removed.
    delete panel;
    ofAllPrograms.remove(kSidebarWidth);
    if (widthBefore.isValid())
        ofAllPrograms.setValue(kSidebarWidth, widthBefore);
    if (!result.paths.isEmpty())
        NoteFolderOfDialog(QFileInfo(result.paths.front()).path());
    return result;
}

Translator FormatOf(const QString& path, const PanelResult& chosen, const Translators& translators)
{
    // The chosen format comes first because several formats may share an extension. Only if it
    // doesn't fit does another one win: with PDF chosen, “Plan.tx10” is saved in the format of
    // “tx10”. An extension that no format knows leaves the choice as it is.
    if (HasExtensionOf(path, chosen.translator))
        return chosen.translator;
    const auto meant = std::ranges::find_if(
        translators, [&](const Translator& translator) { return HasExtensionOf(path, translator); });
    return meant == translators.end() ? chosen.translator : *meant;
}

void Tell(const char* message, const QString& name, const Platform::Error& error)
{
    // `message` is the untranslated text with a “%1” for the name, as it is looked up here.
    if (error)
        TGStandardAlert1(0, LocalizedText(message).arg(name), error.text, LocalizedText("OK"));
}
