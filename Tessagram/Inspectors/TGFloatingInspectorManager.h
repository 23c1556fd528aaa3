#pragma once

#include "Platform/NotificationCenter.h"

#include <memory>
#include <vector>

class TGObjectInspectorView;
class TGSettingsViewWindow;

/// Makes inspectors float and docks them again. There is only one copy of a floating inspector. It follows
/// the active drawing, and is hidden in every sidebar. TGAssignedUUID.h has the identifiers.
class TGFloatingInspectorManager
{
public:
    static TGFloatingInspectorManager& sharedManager();

    /// Null if the inspector is docked.
    static TGSettingsViewWindow* floatingWindowWithUUID(const QString& uuid);
    static bool viewWithUUIDIsFloating(const QString& uuid) { return floatingWindowWithUUID(uuid); }

    /// Creates a floating inspector for the active drawing. Null if there is no such inspector.
    std::unique_ptr<TGObjectInspectorView> newInspectorControllerWithUUID(const QString& uuid);
    /// If the inspector already floats, brings it to the front.
    void tearOffInspectorWithUUID(const QString& uuid);
    /// Docks the inspector. Closing its window does the same.
    void putBackInspectorWithUUID(const QString& uuid);
    /// Makes the inspector visible, whether it is docked or floats.
    void revealWithUUID(const QString& uuid);
    /// The same for a command whose values are typed there: moves the keyboard focus to the first field.
    void askWithUUID(const QString& uuid);

    /// Called at the start: opens the inspectors that were floating when the program last ended.
    void loadWindows();
    /// Called at the end: stores which inspectors float, and closes their windows.
    void unloadWindows();

private:
    TGFloatingInspectorManager();

    void retire(TGSettingsViewWindow* window);

    std::vector<TGSettingsViewWindow*> mWindows; ///< owned
    Platform::NotificationObserver mActiveDrawingObserver;
};
