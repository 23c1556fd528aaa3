/*
 * Keeps the active drawing, the current tool and the display in step with windows, keys and
 * preferences, and answers requests about a drawing's view. observe() registers handlers for
 * notifications, which then drive everything else. A change of the main window leads through
 * FrontDrawingWindow() to setActiveDrawingWindow(), which waits for dialogs to end before it
 * switches. Key events go to FollowHeldKeys() as long as a canvas has the focus; a change of focus
 * drops held tools and snaps.
 */
#include "Tessagram/Application/TGApplicationDelegate.h"

#include "Platform/MainWindow.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Tools/ActiveTool.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Edit/EditHandler.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Snap/SnapKeys.h"
#include "Tessagramdb/Text/EditAdvancedText.h"

#include <QApplication>
#include <QColorDialog>

#include <algorithm>

namespace {

using Defaults = TGUserDefaults;

/// Changing one of these preferences repaints every drawing.
constexpr QLatin1String kDisplayPreferences[] = {
    Defaults::_QuickHandles_ChangeNotification,
    Defaults::_HollowHandles_ChangeNotification,
    Defaults::_GridInFront_ChangeNotification,
    Defaults::_PageBreaksInFront_ChangeNotification,
    Defaults::_GuideLinesInFront_ChangeNotification,
    Defaults::_ScalePoints_ChangeNotification,
    Defaults::_HiliteSelection_ChangeNotification,
    Defaults::_HiliteColor_ChangeNotification,
    Defaults::_BackgroundColor_ChangeNotification,
    Defaults::_SelectionHandleRadius_ChangeNotification,
    Defaults::_GuidelineColor_ChangeNotification,
    Defaults::_HideHatches_ChangeNotification,
    Defaults::_HideDimensions_ChangeNotification,
    Defaults::_HideShadows_ChangeNotification,
    Defaults::_HideTransparency_ChangeNotification,
    Defaults::_HideText_ChangeNotification,
    Defaults::_Greeking_ChangeNotification,
    Defaults::_InDarkModeUseDarkBackground_ChangeNotification,
    Defaults::_AllLayers_ChangeNotification,
};

void RedrawDrawingWindows(const Platform::Notification&)
{
    for (TGDBDocument* document : TGDBDocument::OpenDocuments()) {
        if (auto* const drawing = dynamic_cast<TGDrawingDocument*>(document))
            drawing->forceRedraw();
    }
}

/// The selection only includes objects on editable layers, which depend on this preference.
void ReadSelectionsAnew(const Platform::Notification&)
{
    for (TGDBDocument* document : TGDBDocument::OpenDocuments())
        document->DB()->InvalSelectionInfo();
}

/// Otherwise commands would change or delete hidden dimensions that are still selected.
void LetGoOfHiddenDimensions(const Platform::Notification&)
{
    // Showing dimensions again needs no work here: those deselected earlier stay deselected.
    if (!TGUserDefaults::HideDimensions())
        return;
    FinishTyping(); // the number being typed may belong to one of them
    for (TGDBDocument* document : TGDBDocument::OpenDocuments()) {
        const TGPtr<TGDB> db = document->DB();
        bool anyHidden = false;
        for (TGObjectIterator each(db, false, &TGObject::SelectedObjectTest, AllLayers); each.Next();) {
            if (IsShown(*each.Object()))
                continue;
            each.Object()->Deselect();
            anyHidden = true;
        }
        // Drawings that lost nothing from their selection are left alone.
        if (anyHidden)
            ShowNewSelection(db);
    }
}

/// Sets the standard colors of all color dialogs to the first colors of the active drawing's table.
void OfferColorsInPanels()
{
    // QColorDialog has 48 standard colors. A table of 30 colors fills fields 0 to 29, and white
    // replaces whatever an earlier drawing left in 30 to 47. Without a table, the loop doesn't run
    // and the fields stay as they are.
    constexpr size_t kFields = 48;
    const auto table = GColorTable();
    for (size_t i = 0; table && i < kFields; ++i)
        QColorDialog::setStandardColor(int(i), i < table->size() ? (*table)[i]->Color().ToQColor()
                                                                 : QColor(Qt::white));
}

TGDrawingCanvas* FocusedCanvas()
{
    return qobject_cast<TGDrawingCanvas*>(QApplication::focusWidget());
}

/// Keys for live tools and snaps work while they are held, even if the pointer doesn't move.
bool FollowHeldKeys(const Platform::Event& event)
{
    TGDrawingCanvas* const canvas = FocusedCanvas();
    if (!canvas || !canvas->db()) {
        LeaveLiveTool();
        return false;
    }
    // Only presses are held back. Releases still pass, so a tool or snap whose key was pressed
    // before the popup opened can end.
    if (event.type == Platform::Event::Type::KeyDown && QApplication::activePopupWidget())
        return false; // the key is a menu mnemonic
    // Both functions must see every event that gets this far, so they are called before their
    // results are combined. Inside the condition below, || would skip the second one.
    const bool isOtherTool = processCanvasLevelEvent(event);
    const bool isSnapKey = CheckEventForSnap(event);
    // A held snap key repeats without changing anything, so only its first press tracks again.
    if (isOtherTool || (isSnapKey && !event.repeat))
        canvas->trackAgain();
    return isSnapKey && event.IsKey();
}

} // namespace

// Created at the first call and never deleted, so its observers, timer and key monitor stay valid
// until the process ends.
TGApplicationDelegate& TGApplicationDelegate::Instance()
{
    static TGApplicationDelegate* const delegate = new TGApplicationDelegate;
    return *delegate;
}

// Call this once: each call appends to mObservers, so a second one would make the handlers run
// twice per notification.
void TGApplicationDelegate::observe()
{
    auto& center = Platform::NotificationCenter::Default();
    for (const QLatin1String name : kDisplayPreferences)
        mObservers.push_back(center.Observe(name, RedrawDrawingWindows));
    // This preference and the next are also in kDisplayPreferences, so each has two observers: one
    // repaints, the other corrects the selection.
    mObservers.push_back(center.Observe(Defaults::_AllLayers_ChangeNotification, ReadSelectionsAnew));
    mObservers.push_back(
        center.Observe(Defaults::_HideDimensions_ChangeNotification, LetGoOfHiddenDimensions));
    mObservers.push_back(
        center.Observe(QStringLiteral("TGInvalDrawingWindowsNotification"), RedrawDrawingWindows));

    // When another window is activated, it is already the main window by the time the previous one sends its
    // notification.
    const auto follow = [this](const Platform::Notification&) {
        // Asks for the front window anew instead of reading the notification. Both notifications
        // can thus share this handler, and the second one usually finds nothing left to change.
        setActiveDrawingWindow(FrontDrawingWindow());
    };
    mObservers.push_back(center.Observe(Platform::MainWindow::kDidResignMainNotification, follow));
    mObservers.push_back(center.Observe(Platform::MainWindow::kDidBecomeMainNotification, follow));
    // Runs only after setActiveDrawingWindow() has met a dialog. Its callback leads back there,
    // which starts it again until no dialog is open.
    mCatchUpTimer.setSingleShot(true);
    mCatchUpTimer.callOnTimeout([follow] { follow({}); });

    observeTools();
}

void TGApplicationDelegate::observeTools()
{
    auto& center = Platform::NotificationCenter::Default();
    // Here CurrentTool() must still be the old tool, which is put away. In the next handler it
    // must already be the new one.
    mObservers.push_back(center.Observe(QStringLiteral("TGToolWillChangeNotification"), [](const auto&) {
        TGDrawingToolBase::cancelToolInSession();
        if (const auto tool = DrawingToolOf(CurrentTool()))
            tool->becomeInactive();
    }));
    mObservers.push_back(center.Observe(QStringLiteral("TGToolChangedNotification"), [](const auto&) {
        if (const auto tool = DrawingToolOf(CurrentTool()))
            tool->becomeActive();
        // Without a selection, the current attributes are those of the tool.
        if (const TGPtr<TGDB> db = ActiveDrawingWindow())
            db->UpdateSelectionPresentation();
        // Waits for the event loop, so tracking starts after this change is complete. With the
        // canvas as context, the call is dropped if the canvas is deleted first.
        if (TGDrawingCanvas* const canvas = FocusedCanvas())
            QTimer::singleShot(0, canvas, &TGDrawingCanvas::trackAgain);
    }));

    mKeyMonitor = std::make_unique<Platform::EventMonitor>(Platform::kKeyEvents, FollowHeldKeys);
    // The release of a key is not received while another widget has the keyboard focus.
    QObject::connect(qApp, &QApplication::focusChanged, &mCatchUpTimer, [] {
        LeaveLiveTool();
        ReleaseSnapKeys();
    });
}

void TGApplicationDelegate::setActiveDrawingWindow(TGPtr<TGDB> db)
{
    // Also ends the repeated checks of the timer once the front drawing is the active one.
    if (db == ActiveDrawingWindow())
        return;
    if (InModal()) {
        // Not every kind of dialog announces its end, so check again.
        constexpr std::chrono::milliseconds kLookAgain(20);
        // The drawing passed in is not remembered. When the timer fires, the front window is
        // looked up again, since it may have changed by then.
        return mCatchUpTimer.start(kLookAgain);
    }
    // An unfinished tool must end while its own drawing is still the active one, so this comes
    // before the switch.
    TGDrawingToolBase::cancelToolInSession();
    SetActiveDrawingWindow(db);
    if (!db)
        return;
    FindAndSetEditObj(db);
    RenewRemarkOfScale(*db);
    // Reads the color table of the active drawing, so it has to follow SetActiveDrawingWindow().
    OfferColorsInPanels();
}

TGRect TGApplicationDelegate::DrawingRectForDB(TGPtr<TGDB> db)
{
    const TGDrawingDocument* const document = TGDrawingDocument::Find(db);
    // A drawing without a document gives a default TGRect; the next two methods do nothing in that
    // case.
    return document ? document->visibleRect() : TGRect();
}

void TGApplicationDelegate::FocusDrawingRect(const TGRect& rect, TGPtr<TGDB> db)
{
    if (TGDrawingDocument* const document = TGDrawingDocument::Find(db))
        document->zoomToFitRect(rect);
}

void TGApplicationDelegate::InvalRulersForDB(TGPtr<TGDB> db)
{
    if (TGDrawingDocument* const document = TGDrawingDocument::Find(db))
        document->drawingWindowController()->invalRulerView();
}

bool TGApplicationDelegate::InTool()
{
    // A text is edited after its tool's entry has ended. The drawing hides it during that time.
    return TGDrawingToolBase::toolInSession() || EditTextActive();
}

bool TGApplicationDelegate::InModal()
{
    // The depth counts dialogs that announce themselves, while Qt knows of its own modal widgets.
    // Either is enough.
    return mModalDepth > 0 || QApplication::activeModalWidget();
}

void TGApplicationDelegate::EndModal()
{
    // Stops at 0, because an unmatched call would otherwise leave -1, and the next dialog would
    // only raise that to 0 and go unnoticed.
    mModalDepth = std::max(mModalDepth - 1, 0);
}

// Passes over main windows of other kinds, so a drawing behind one of them still counts as the
// front drawing. Null means that no drawing window is listed, or that the first one has no
// drawing.
TGPtr<TGDB> FrontDrawingWindow()
{
    for (const QWidget* window : Platform::MainWindow::FrontToBack()) {
        if (const auto* const controller = qobject_cast<const TGDrawingWindowController*>(window))
            return controller->db();
    }
    return nullptr;
}
