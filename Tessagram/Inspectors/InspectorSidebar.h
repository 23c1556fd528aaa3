#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagram/Inspectors/TGTabbedInspectorController.h"

class InspectorViewController;
class InspectorWrapper;
class TGDB;

/// The docked inspectors of one drawing, in their tabs. A tab without any is not shown.
class InspectorSidebar : public TGTabbedInspectorController
{
    Q_OBJECT

public:
    explicit InspectorSidebar(TGPtr<TGDB> db);

    /// Null for an inspector that has no place here.
    InspectorWrapper* wrapperWithUUIDString(const QString& uuid) const;

    void hideInspectorWithUUIDString(const QString& uuid);
    /// Selects its tab too.
    void showInspectorWithUUIDString(const QString& uuid);
    /// Selects its tab, opens it and scrolls to it. False, and logged, when it floats or has no place here.
    bool revealTabContainingInspectorWithUUIDString(const QString& uuid);

signals:
    void tabsChanged();

private:
    InspectorViewController& container(const QString& tab) const;
    void synchronizeTabVisibility();
};
