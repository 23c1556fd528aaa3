/*
 * Finds plug-in libraries on disk, checks what they export and lets them register what they bring.
 * LoadPlugIns() passes two folders to its overload, which hands the sorted files one by one to
 * loadXTNLWithURL(). That checks the version and the UUIDs, builds a TGExternal, runs the
 * plug-in's initialization with it as the current external, and only then adds it to the list of
 * externals. Launch entries found on the way wait in LaunchNotices() until TellPlugInsOfLaunch()
 * calls them, so that call must come after loading.
 */
#include "Tessagramdb/External/PlugIns.h"

#include "BMUtilities/Alerts.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/External/TGExternal.h"
#include "Tessagramdb/LocalizedText.h"

#include <QCoreApplication>
#include <QDir>
#include <QDirIterator>
#include <QFileInfo>
#include <QLibrary>
#include <QUrl>

#include <algorithm>
#include <stdexcept>
#include <string>

namespace {

constexpr int kInterfaceVersion = 1;

// The names under which g++ exports the functions.
constexpr const char* kVersion = "_Z11XTNLVersionv";
// B5cxx11 is the tag that g++ adds to functions returning the newer std::string. A plug-in built
// with the older string layout is therefore not found under this name.
constexpr const char* kIdentifier = "_Z14XTNLIdentifierB5cxx11v";
constexpr const char* kVendorID = "_Z12XTNLVendorIDB5cxx11v";
constexpr const char* kVendorName = "_Z14XTNLVendorNameB5cxx11v";
constexpr const char* kInitializeParam = "_Z19XTNLInitializeParamP10TGExternal";
constexpr const char* kInitialize = "_Z14XTNLInitializev";
constexpr const char* kDidFinishLaunching = "_Z34XTNLDidFinishLaunchingNotificationv";

using IntEntry = int (*)();
using LongEntry = long (*)();
using TextEntry = std::string (*)();
using InitializeEntry = long (*)(TGExternal*);

struct LaunchNotice
{
    std::shared_ptr<TGExternal> owner;
    LongEntry notify;
};

std::vector<LaunchNotice>& LaunchNotices()
{
    static std::vector<LaunchNotice> notices;
    return notices;
}

// Gives null if the library lacks the symbol. The cast checks nothing, so Entry must match the
// signature of the exported function.
template <typename Entry>
Entry Find(QLibrary& library, const char* name)
{
    return reinterpret_cast<Entry>(library.resolve(name));
}

template <typename Entry>
Entry Need(QLibrary& library, const char* name, const char* problem)
{
    const Entry entry = Find<Entry>(library, name);
    if (!entry)
        throw std::invalid_argument(problem);
    return entry;
}

// Text that yields the zero UUID is refused. VendorOf() uses that value for null, so a plug-in
// cannot share its vendor with a null owner.
TGUUID NeedUUID(TextEntry entry, const char* problem)
{
    const TGUUID id(QString::fromStdString(entry()));
    if (id == TGUUID::Zero())
        throw std::invalid_argument(problem);
    return id;
}

void WarnOfOldEntry(const QString& path)
{
    const auto filled = [](const char* text, const QString& value) {
        // The value goes in after the translation, so that LocalizedText() receives the fixed text
        // with its placeholder.
        return LocalizedText(QString::fromLatin1(text)).replace(QLatin1String("%@"), value);
    };
    Error(filled("The XTNLInitialize() XTNL entry is no longer supported.  The plugin %@ must be updated to "
                 "use XTNLInitializeParam(TGExternal*) for its initialization.",
                 QFileInfo(path).completeBaseName()),
          filled("Plugin path: %@", path));
}

} // namespace

void loadXTNLWithURL(const QUrl& file)
{
    const QString path = file.toLocalFile();
    QLibrary library(path);
    // The function pointers found below outlive this local QLibrary, since launch entries are
    // called much later. The code must stay in memory for them.
    library.setLoadHints(QLibrary::PreventUnloadHint);
    if (!library.load())
        throw std::invalid_argument(library.errorString().toStdString());

    // Comes before the other entries are called, since another interface version could define them
    // differently.
    if (Need<IntEntry>(library, kVersion, "XTNL doesn't have a visible XTNLVersion()")() != kInterfaceVersion)
        throw std::invalid_argument("XTNL version should be kXTNLNSBundleVersion_v1_0.");
    const TGUUID identifier =
        NeedUUID(Need<TextEntry>(library, kIdentifier, "XTNL doesn't have a visible XTNLIdentifier()"),
                 "Can't get XTNLIdentifier.");
    const auto initialize = Find<InitializeEntry>(library, kInitializeParam);
    const auto oldInitialize = Find<LongEntry>(library, kInitialize);
    if (!initialize && !oldInitialize)
        throw std::invalid_argument("Couldn't find XTNLInitialize() or XTNLInitializeParam(TGExternal*)");
    if (!initialize)
        WarnOfOldEntry(path);
    const TGUUID vendorID =
        NeedUUID(Need<TextEntry>(library, kVendorID, "XTNL doesn't have a visible GetVendorID()"),
                 "Can't load XTNL vendor ID.  Vendor ID is not a valid UUID.");
    // Optional: without it the name stays empty, and TGExternal puts "Unknown" in its place.
    const auto vendorName = Find<TextEntry>(library, kVendorName);

    const QString name = QFileInfo(path).completeBaseName();
    const auto external =
        std::make_shared<TGExternal>(Platform::Bundle(QStringLiteral(":/") + name), identifier, vendorID,
                                     vendorName ? QString::fromStdString(vendorName()) : QString(), name);
    {
        // What the plug-in registers during this call takes the current external as its owner. The
        // block ends that state before the external is added.
        const StExternalState current(external);
        // If a plug-in exports both entries, the newer one is used.
        initialize ? initialize(external.get()) : oldInitialize();
    }
    // Reached only if initialization did not throw, so a plug-in that fails there is not listed
    // and gets no launch notice.
    TGExternal::Add(external);
    if (const auto notify = Find<LongEntry>(library, kDidFinishLaunching))
        LaunchNotices().push_back({external, notify});
}

void LoadPlugIns(const QString& folder, bool withSubfolders)
{
    QDirIterator entries(folder, {QStringLiteral("*.so")}, QDir::Files,
                         withSubfolders ? QDirIterator::Subdirectories : QDirIterator::NoIteratorFlags);
    QStringList paths;
    while (entries.hasNext())
        paths.append(entries.next());
    // QDirIterator promises no order. Only file names are compared, not folders, so "b/Arc.so"
    // loads before "a/Door.so".
    std::sort(paths.begin(), paths.end(), [](const QString& a, const QString& b) {
        return QFileInfo(a).fileName() < QFileInfo(b).fileName();
    });
    for (const QString& path : paths) {
        // Caught for each file, so that one bad plug-in does not keep the following ones from
        // loading.
        try {
            loadXTNLWithURL(QUrl::fromLocalFile(path));
        } catch (const std::exception& problem) {
            TGLogError("The plug-in %s is left out: %s", qUtf8Printable(path), problem.what());
        }
    }
}

void LoadPlugIns()
{
    const QDir program(QCoreApplication::applicationDirPath());
    // For a program in /opt/app/bin this means /opt/app/PlugIns, and the next line
    // /opt/app/bin/PlugIns with its subfolders.
    LoadPlugIns(program.filePath(QStringLiteral("../PlugIns")), false);
    LoadPlugIns(program.filePath(QStringLiteral("PlugIns")), true);
}

void TellPlugInsOfLaunch()
{
    for (const LaunchNotice& notice : LaunchNotices()) {
        const StExternalState current(notice.owner);
        notice.notify();
    }
}
