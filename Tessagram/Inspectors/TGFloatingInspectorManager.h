#pragma once

#include "Platform/NotificationCenter.h"

#include <memory>
#include <vector>

class TGObjectInspectorView;
class TGSettingsViewWindow;

/// Tears inspectors off and puts them back. One that floats exists once, follows the active drawing, and is
/// hidden in every sidebar. Identifiers are those of TGAssignedUUID.h.
class TGFloatingInspectorManager
{
public:
    static TGFloatingInspectorManager& sharedManager();

    /// Null when it is docked.
    static TGSettingsViewWindow* floatingWindowWithUUID(const QString& uuid);
    static bool viewWithUUIDIsFloating(const QString& uuid) { return floatingWindowWithUUID(uuid); }

    /// One for the active drawing that counts as floating; null when there is no such inspector.
    std::unique_ptr<TGObjectInspectorView> newInspectorControllerWithUUID(const QString& uuid);
    /// One that floats already comes to the front.
    void tearOffInspectorWithUUID(const QString& uuid);
    /// What closing its window does.
    void putBackInspectorWithUUID(const QString& uuid);
    /// Brings it into view wherever it is.
    void revealWithUUID(const QString& uuid);
    /// The same for a command that asks for its values: the first field gets the keyboard.
    void askWithUUID(const QString& uuid);

    /// At the start: those that floated at the last end float again.
    void loadWindows();
    /// At the end: the windows are noted in the preferences, and go.
    void unloadWindows();

private:
    TGFloatingInspectorManager();

    void retire(TGSettingsViewWindow* window);

    std::vector<TGSettingsViewWindow*> mWindows; ///< owned
    Platform::NotificationObserver mActiveDrawingObserver;
};
