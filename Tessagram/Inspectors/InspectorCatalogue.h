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
    const char* table; ///< the string table with its texts
    const char* titleKey;
    const char* categoryKey;
    QLatin1String tab{}; ///< empty if it is in no sidebar
    bool isWrittenToUnseen = false;

    /// The index among all inspectors, including those without a pane. Starts at 0.
    int place() const;
    QString name() const;
    QString category() const;
    bool canFloat() const { return !tab.isEmpty(); }
    std::unique_ptr<TGObjectInspectorView> controllerWithDB(TGPtr<TGDB> db) const;
};

/// The inspectors that have a pane, in the order of the sidebar and the menu.
std::vector<const InspectorKind*> InspectorCatalogue();
/// Finds an inspector in InspectorCatalogue(); null if there is none.
const InspectorKind* FindInspectorKind(const QString& uuid);

/// The inspector classes by identifier; see TGObjectInspectorView.h.
Platform::Registry<TGObjectInspectorView>& InspectorFactories();
