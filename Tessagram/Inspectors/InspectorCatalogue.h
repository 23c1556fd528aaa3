#pragma once

#include "Platform/Registry.h"
#include "QuorCommon/TGPtr.h"

#include <vector>

class TGDB;
class TGObjectInspectorView;

/// One of the program's inspectors.
struct InspectorKind
{
    QLatin1String uuidString;
    const char* table; ///< of its texts
    const char* titleKey;
    const char* categoryKey;
    QLatin1String tab{}; ///< empty for one that is in no sidebar
    bool isWrittenToUnseen = false;

    /// Among all inspectors, with a pane or without; from 0.
    int place() const;
    QString name() const;
    QString category() const;
    bool canFloat() const { return !tab.isEmpty(); }
    std::unique_ptr<TGObjectInspectorView> controllerWithDB(TGPtr<TGDB> db) const;
};

/// Those that have a pane, in the order of the sidebar and of the menu.
std::vector<const InspectorKind*> InspectorCatalogue();
/// Among those; null when it is not.
const InspectorKind* FindInspectorKind(const QString& uuid);

/// By identifier; see TGObjectInspectorView.h.
Platform::Registry<TGObjectInspectorView>& InspectorFactories();
