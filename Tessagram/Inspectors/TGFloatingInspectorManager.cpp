/*
 * Moves inspectors between the sidebars of the drawing windows and windows of their own. An
 * inspector counts as floating while mWindows has a window for it: the lookups search that vector,
 * tearing off appends to it and retire() removes from it. Both directions finish with the old
 * place before they use the new one, so a value still being typed is stored before another copy
 * reads it. When another drawing becomes active, each floating inspector is given that drawing.
 */
#include "Tessagram/Inspectors/TGFloatingInspectorManager.h"

#include "QuorCommon/TGLog.h"
#include "Tessagram/Controls/Bars.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Inspectors/InspectorSidebar.h"
#include "Tessagram/Inspectors/InspectorWrapper.h"
#include "Tessagram/Inspectors/TGObjectInspectorView.h"
#include "Tessagram/Inspectors/TGSettingsViewWindow.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Forms/WindowPlace.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QLineEdit>

#include <algorithm>

namespace {

// Documents without a window, or with another kind of window, are skipped, since the cast then
// gives null.
void TellEverySidebar(void (InspectorSidebar::*change)(const QString&), const QString& uuid)
{
    for (TGDBDocument* document : TGDBDocument::OpenDocuments()) {
        if (const auto* const window = qobject_cast<TGDrawingWindowController*>(document->Window()))
            (window->tabbedInspectorController()->*change)(uuid);
    }
}

} // namespace

// mWindows is declared before the observer, so the vector exists before the callback can run. A
// notification without the TGDB entry passes on a default-constructed pointer.
TGFloatingInspectorManager::TGFloatingInspectorManager()
    : mActiveDrawingObserver(Platform::NotificationCenter::Default().Observe(
          u"TGDBActiveDrawingWindowDidChangeNotification"_qs, [this](const Platform::Notification& heard) {
              for (const TGSettingsViewWindow* window : mWindows)
                  window->controller().setDb(heard.info.value(u"TGDB"_qs).value<TGPtr<TGDB>>());
          }))
{
}

TGFloatingInspectorManager& TGFloatingInspectorManager::sharedManager()
{
    // Never deleted, so no window is destroyed after the application object is gone.
    // unloadWindows() has to close them before that.
    static TGFloatingInspectorManager* const manager = new TGFloatingInspectorManager;
    return *manager;
}

TGSettingsViewWindow* TGFloatingInspectorManager::floatingWindowWithUUID(const QString& uuid)
{
    const auto& windows = sharedManager().mWindows;
    // Only the argument is converted, so a match needs window->uuid() to be in upper case.
    const auto found = std::ranges::find(windows, uuid.toUpper(), &TGSettingsViewWindow::uuid);
    return found != windows.end() ? *found : nullptr;
}

std::unique_ptr<TGObjectInspectorView>
TGFloatingInspectorManager::newInspectorControllerWithUUID(const QString& uuid)
{
    const InspectorKind* const kind = FindInspectorKind(uuid);
    if (!kind)
        return nullptr;
    std::unique_ptr<TGObjectInspectorView> controller = kind->controllerWithDB(ActiveDrawingWindow());
    controller->setFloating(true);
    return controller;
}

void TGFloatingInspectorManager::tearOffInspectorWithUUID(const QString& uuid)
{
    if (TGSettingsViewWindow* const window = floatingWindowWithUUID(uuid))
        return window->raise();
    const InspectorKind* const kind = FindInspectorKind(uuid);
    // Tested before the sidebars are told, so an unknown identifier in the stored list changes
    // nothing.
    if (!kind) {
        TGLog("controller == nullptr");
        return;
    }
    // First, so that a value being typed there is stored before the new inspector reads it.
    TellEverySidebar(&InspectorSidebar::hideInspectorWithUUIDString, kind->uuidString);
    mWindows.push_back(new TGSettingsViewWindow(*kind, newInspectorControllerWithUUID(uuid)));
    mWindows.back()->show();
}

void TGFloatingInspectorManager::putBackInspectorWithUUID(const QString& uuid)
{
    TGSettingsViewWindow* const window = floatingWindowWithUUID(uuid);
    if (!window)
        return;
    retire(window);
    // The window still exists here, because deleteLater() waits for the event loop.
    TellEverySidebar(&InspectorSidebar::showInspectorWithUUIDString, window->uuid());
    ReturnKeyboardToCanvas();
}

/// Deletes the window later, since it may be handling an event.
void TGFloatingInspectorManager::retire(TGSettingsViewWindow* window)
{
    RememberWindowPlace(*window, window->uuid());
    // Must come before setDb(nullptr), so that the edit still has a drawing to write to.
    window->setFocus(); // ends an open edit
    window->hide();
    window->controller().setFloating(false);
    window->controller().setDb(nullptr);
    // Once it is out of the vector, the observer can't give the window a drawing again before it
    // is deleted.
    std::erase(mWindows, window);
    window->deleteLater();
}

void TGFloatingInspectorManager::revealWithUUID(const QString& uuid)
{
    if (TGSettingsViewWindow* const window = floatingWindowWithUUID(uuid))
        window->raise();
    else if (const TGDrawingDocument* const document = TGDrawingDocument::Find(ActiveDrawingWindow()))
        document->drawingWindowController()->revealTabContainingInspectorWithUUIDString(uuid);
}

void TGFloatingInspectorManager::askWithUUID(const QString& uuid)
{
    revealWithUUID(uuid);
    TGObjectInspectorView* inspector = nullptr;
    if (TGSettingsViewWindow* const window = floatingWindowWithUUID(uuid)) {
        // Raising a window doesn't give it the keyboard, so it is activated too.
        window->activateWindow();
        inspector = &window->controller();
    } else if (const TGDrawingDocument* const document = TGDrawingDocument::Find(ActiveDrawingWindow())) {
        const InspectorSidebar& sidebar = *document->drawingWindowController()->tabbedInspectorController();
        if (InspectorWrapper* const wrapper = sidebar.wrapperWithUUIDString(uuid))
            inspector = &wrapper->inspector();
    }
    // Null as well if there is no active drawing, or the sidebar has no such inspector.
    QWidget* const first = inspector ? FirstKeyView(*inspector->view()) : nullptr;
    if (!first)
        return;
    first->setFocus(Qt::TabFocusReason);
    if (auto* const field = qobject_cast<QLineEdit*>(first))
        field->selectAll(); // a floating pane gets the focus later, and not by Tab
}

void TGFloatingInspectorManager::loadWindows()
{
    for (const QVariant& uuid : TGUserDefaults::TornOffWindowIDs())
        tearOffInspectorWithUUID(uuid.toString());
}

void TGFloatingInspectorManager::unloadWindows()
{
    QVariantList uuids;
    // retire() removes the front window, which ends the loop. The identifiers keep their order,
    // and an empty list replaces the stored one too. The sidebars are not told, unlike in
    // putBackInspectorWithUUID().
    while (!mWindows.empty()) {
        uuids.append(mWindows.front()->uuid());
        retire(mWindows.front());
    }
    TGUserDefaults::SetTornOffWindowIDs(uuids);
}
