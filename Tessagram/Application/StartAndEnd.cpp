#include "Tessagram/Application/StartAndEnd.h"

#include "BMUtilities/AbortThread.h"
#include "BMUtilities/Alerts.h"
#include "Platform/Defaults.h"
#include "Platform/Input/InputState.h"
#include "Platform/NotificationCenter.h"
#include "Platform/TemporaryFolder.h"
#include "Platform/Termination.h"
#include "Platform/UserFile.h"
#include "Platform/X11Windows.h"
#include "QuorCommon/TGLog.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/KeyDispatch.h"
#include "Tessagram/Application/LaterStarts.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Application/TGApplicationDelegate.h"
#include "Tessagram/Controls/Gradients/GradientLibrary.h"
#include "Tessagram/Documents/Files/CloseDocuments.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/RecentFiles.h"
#include "Tessagram/Inspectors/TGFloatingInspectorManager.h"
#include "Tessagram/Pickboard/FurtherPalettes.h"
#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagram/Tools/PlugInToolBridge.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/External/PlugIns.h"
#include "Tessagramdb/External/TGExternal.h"
#include "Tessagramdb/LibraryStart.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QApplication>
#include <QDir>
#include <QSessionManager>
#include <QTimer>

#include <clocale>
#include <utility>

namespace {

struct Step
{
    const char* name;
    void (*run)();
};

/// Qt sets the user's locale, and libraries such as qpdf would then misread 0.5 where the decimal sign is a
/// comma. What the user types and sees follows QLocale, which this doesn't change.
void ReadNumbersOfFilesWithPeriods()
{
    std::setlocale(LC_NUMERIC, "C");
}

void MakeFolderForGeneratedImages()
{
    const QString folder = Platform::TemporaryFolder("Tessagram");
    if (folder.isNull() || !QDir(folder).mkpath("GeneratedImages"))
        TGLogError("There is no folder for generated images.");
}

void AddApplicationAsExternal()
{
    constexpr TGUUID kIdentifier = TGUUID::Literal("5b1f0c52-6a0e-4a38-9f6d-2f1f3a7c9d10");
    TGExternal::Add(std::make_shared<TGExternal>(Platform::Bundle(u":/Tessagram"_qs), kIdentifier,
                                                 kTessagramVendorID, u"Tessagram"_qs, u"Tessagram"_qs));
}

void AnswerTheLibrary()
{
    TGDBDelegate::SetCurrent(&TGApplicationDelegate::Instance());
    OfferToolsToPlugIns();
    SetTraceCanvasEvents(false, false);
}

/// If one of them causes trouble, hold Ctrl and Alt at the start to keep them closed.
void OpenFloatingInspectors()
{
    if (!QGuiApplication::queryKeyboardModifiers().testFlags(Qt::ControlModifier | Qt::AltModifier))
        TGFloatingInspectorManager::sharedManager().loadWindows();
}

void FollowWindowsAndPreferences()
{
    TGApplicationDelegate::Instance().observe();
}

QStringList gFirstFiles;

void TellOfUnusableFiles()
{
    using enum Platform::UserFile::Unusable;
    for (const auto& [why, sentence] :
         {std::pair(damaged, u"Some of your settings could not be read."_qs),
          std::pair(ofAnotherVersion, u"Some of your settings belong to another version of Tessagram."_qs)}) {
        const QStringList kept = Platform::UserFile::TakeFilesSetAside(why);
        if (!kept.isEmpty())
            Error(
                LocalizedText(sentence),
                LocalizedText(u"The standard settings are used instead. Your files have been kept as %1."_qs)
                    .arg(kept.join(u", "_qs)));
    }
}

void SavePreferences()
{
    Platform::Error error;
    if (!Platform::Defaults::Standard().Save(&error))
        TGLogError("Preferences were not saved: %s", qUtf8Printable(error.text));
}

// In this order, since each step may depend on the steps above it. A step that fails reports that itself, and
// the following steps still run.
constexpr Step kStartSteps[] = {
    {"numbers in files", ReadNumbersOfFilesWithPeriods},
    {"folder for generated images", MakeFolderForGeneratedImages},
    {"answers to the drawing library", AnswerTheLibrary},
    {"application as an external", AddApplicationAsExternal},
    {"drawing surface", InitStrokeworks},
    {"drawing library", ITGApplication},
    {"palette", OpenPickboard},
    {"main menu", MakeMainMenu},
    {"plug-ins", [] { LoadPlugIns(); }},
    {"tools of plug-ins in the palette", ResizePalettes},
    {"further palettes", OpenFurtherPalettes},
    {"tools in the palettes' rows", RestoreToolsInRows},
    {"key commands", TGKeyCommand::LoadKeyCmmds},
    {"key dispatch", StartKeyDispatch},
    {"tool settings", TGPickboard::RestoreToolSettings},
    {"floating inspectors", OpenFloatingInspectors},
    {"windows and preferences", FollowWindowsAndPreferences},
    {"first documents", [] { OpenForStart(gFirstFiles); }},
    {"plug-ins hear of the launch", TellPlugInsOfLaunch},
    {"unusable files of the user", TellOfUnusableFiles},
};

constexpr Step kSaveSteps[] = {
    {"places of palettes", SavePaletteFrames},
    {"tools in the palettes' rows", SaveToolsInRows},
    {"tool settings", TGPickboard::SaveToolSettings},
    {"gradients", SaveGradients},
    {"preferences", SavePreferences},
    {"attribute tables", TGUserDefaults::WritePreferences},
};

template <size_t Count>
void Run(const Step (&steps)[Count])
{
    for (const Step& step : steps) {
        const StTimer timer;
        step.run();
        timer.LogElapsedTime_(step.name);
    }
}

bool gIsToQuit = false;

/// Quits like the menu command, which asks about unsaved changes. Waits while a mouse button is held or such
/// a question is already open.
void QuitAsSoonAsPossible()
{
    constexpr std::chrono::milliseconds kLookAgain(100);
    if (Platform::InputState::HeldButtons() != Qt::NoButton || IsAskingAboutChanges()) {
        QTimer::singleShot(kLookAgain, qApp, QuitAsSoonAsPossible);
        return;
    }
    PerformCommand(cmdQuit);
    gIsToQuit = false;
}

void QuitAtTheSystemsWish()
{
    if (!std::exchange(gIsToQuit, true)) // the system may ask several times
        QuitAsSoonAsPossible();
}

/// GNOME asks twice: before its own dialog, and after the user has confirmed that. The second time, canceling
/// comes too late: systemd ends the session all the same. So the first request is canceled. After answering
/// the questions, the user logs out again.
void AnswerGNOME(QSessionManager& session)
{
    if (!HasUnsavedWork())
        return Platform::SetReasonAgainstLogout({});
    // Only at the first request does allowsInteraction() run the event loop, to wait for GNOME's answer.
    bool isFirst = false;
    const auto noteFirst = [&isFirst] { isFirst = true; };
    QObject context;
    QMetaObject::invokeMethod(&context, noteFirst, Qt::QueuedConnection);
    if (session.allowsInteraction()) {
        session.cancel();
        // GNOME hears of it after this event.
        QTimer::singleShot(0, qApp, [] {
            if (IsAskingAboutChanges())
                Platform::BringToFrontForUser(*QApplication::activeModalWidget());
            else
                QuitAtTheSystemsWish();
        });
    } else if (!isFirst) { // otherwise, the user has canceled the logout meanwhile
        PrepareToQuit(false);
    }
}

/// Handles the Quit event at the end of a session. By then, the user has already been asked about unsaved
/// changes.
class SessionEnd : public QObject
{
public:
    using QObject::QObject;

protected:
    bool eventFilter(QObject*, QEvent* event) override
    {
        if (event->type() != QEvent::Quit || IsQuitting())
            return false;
        QuitPrepared();
        return true;
    }
};

} // namespace

void StartTessagram(const QStringList& files)
{
    gFirstFiles = files;
    auto& center = Platform::NotificationCenter::Default();
    static const auto saving =
        center.Observe(kSaveSettingsNotification, [](const auto&) { Run(kSaveSteps); });
    QObject::connect(qApp, &QCoreApplication::aboutToQuit, qApp, [&center] {
        TGFloatingInspectorManager::sharedManager().unloadWindows();
        center.Post(kSaveSettingsNotification);
    });
    Run(kStartSteps);
}

void EndWithTheSession()
{
    Platform::OnTermination(QuitAtTheSystemsWish);
    qApp->installEventFilter(new SessionEnd(qApp));
    QObject::connect(qApp, &QGuiApplication::commitDataRequest, qApp, [](QSessionManager& session) {
        if (Platform::IsOnGNOME())
            return AnswerGNOME(session);
        if (!session.allowsInteraction())
            return;
        const bool isAsking = IsAskingAboutChanges();
        if (isAsking)
            Platform::BringToFrontForUser(*QApplication::activeModalWidget());
        if (isAsking || !PrepareToQuit())
            session.cancel(); // and no release(), which counts as consent
        else
            session.release();
    });
    // The next session begins with the same drawings, except those that a new start of the system deletes.
    QObject::connect(qApp, &QGuiApplication::saveStateRequest, qApp, [](QSessionManager& session) {
        QStringList files = OpenFiles();
        files.removeIf(IsTemporary);
        session.setRestartCommand(session.restartCommand() + files);
    });
}
