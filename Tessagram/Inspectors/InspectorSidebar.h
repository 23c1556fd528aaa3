#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagram/Inspectors/TGTabbedInspectorController.h"

class InspectorViewController;
class InspectorWrapper;
class TGDB;

/// The docked inspectors of one drawing, in tabs. Empty tabs are hidden.
class InspectorSidebar : public TGTabbedInspectorController
{
    Q_OBJECT

public:
    explicit InspectorSidebar(TGPtr<TGDB> db);

    /// Null if the inspector has no place in the sidebar.
    InspectorWrapper* wrapperWithUUIDString(const QString& uuid) const;

    void hideInspectorWithUUIDString(const QString& uuid);
    /// Also selects its tab.
    void showInspectorWithUUIDString(const QString& uuid);
    /// Selects the inspector's tab, opens the inspector and scrolls to it. If it floats or has no place here,
    /// logs that and returns false.
    bool revealTabContainingInspectorWithUUIDString(const QString& uuid);

signals:
    void tabsChanged();

private:
    InspectorViewController& container(const QString& tab) const;
    void synchronizeTabVisibility();
};
