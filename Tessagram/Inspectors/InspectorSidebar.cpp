/*
 * Distributes the inspectors of a drawing among a fixed set of tabs. Each tab contains an
 * InspectorViewController, which in turn contains a wrapper for each of its inspectors. A wrapper
 * stays in its tab while its inspector floats and is merely hidden, so docking only has to show it
 * again. The hidden state of the wrappers is what counts: synchronizeTabVisibility() derives from
 * it which tabs to show, and has to run after each change.
 */
#include "Tessagram/Inspectors/InspectorSidebar.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/TGLog.h"
#include "Tessagram/Controls/Bars.h"
#include "Tessagram/Inspectors/InspectorCatalogue.h"
#include "Tessagram/Inspectors/InspectorViewController.h"
#include "Tessagram/Inspectors/InspectorWrapper.h"
#include "Tessagram/Inspectors/TGAssignedUUID.h"
#include "Tessagram/Inspectors/TGFloatingInspectorManager.h"

#include <algorithm>

namespace {

struct Tab
{
    QLatin1String identifier;
    const char* label;
};

// Each tab identifier used in the table of inspector kinds needs an entry here, since container()
// can't find the tab otherwise.
constexpr Tab kTabs[] = {
    {TGAssignedUUID::objectTabID, "Object"},
    {TGAssignedUUID::layerTabID, "Layers"},
    {TGAssignedUUID::referencesTabID, "References"},
    {TGAssignedUUID::symbolTabID, "Symbols"},
};

InspectorWrapper* NewWrapper(const InspectorKind& kind, TGPtr<TGDB> db)
{
    if (kind.tab == TGAssignedUUID::objectTabID)
        return new TGCollapsibleInspectorView(kind, db);
    return new TGNonCollapsibleInspectorView(kind, db);
}

} // namespace

InspectorSidebar::InspectorSidebar(TGPtr<TGDB> db)
{
    // All tabs have to exist before the wrappers are added, since container() looks them up.
    for (const Tab& tab : kTabs)
        addTabWithLabel(WindowText(tab.label), tab.identifier, new InspectorViewController);
    for (const InspectorKind* kind : InspectorCatalogue()) {
        if (kind->tab.isEmpty())
            continue;
        InspectorWrapper* const wrapper = NewWrapper(*kind, db);
        container(kind->tab).addController(wrapper);
        // Must follow addController(), which gives the wrapper a parent: Qt opens a widget without
        // a parent as a window of its own when it is made visible.
        wrapper->setDocked(!TGFloatingInspectorManager::viewWithUUIDIsFloating(kind->uuidString));
    }
    synchronizeTabVisibility();
}

InspectorViewController& InspectorSidebar::container(const QString& tab) const
{
    // The cast is valid because the constructor puts an InspectorViewController into each tab.
    // `tab` must be one of the identifiers in kTabs.
    return *static_cast<InspectorViewController*>(itemWithIdentifier(tab));
}

// Also finds the hidden wrappers of floating inspectors. Unlike FindInspectorKind(), it
// distinguishes upper and lower case.
InspectorWrapper* InspectorSidebar::wrapperWithUUIDString(const QString& uuid) const
{
    for (const Tab& tab : kTabs) {
        for (InspectorWrapper* wrapper : container(tab.identifier).controllers()) {
            if (wrapper->kind().uuidString == uuid)
                return wrapper;
        }
    }
    return nullptr;
}

void InspectorSidebar::synchronizeTabVisibility()
{
    const QString selected = selectedTabViewItem();
    for (const Tab& tab : kTabs) {
        // Tests isHidden() rather than isVisible(), since the wrappers in an unselected tab aren't
        // visible either, but are hidden only if they were undocked. A tab without any wrappers
        // counts as empty too.
        if (!std::ranges::all_of(container(tab.identifier).controllers(), &QWidget::isHidden)) {
            showTabWithIdentifier(tab.identifier);
            continue;
        }
        // Selects another tab first: hiding the current tab would show its neighbor, and create its
        // inspectors for nothing.
        if (tab.identifier == selected)
            setCurrentIndex(currentIndex() == 0 ? 1 : 0);
        hideTabWithIdentifier(tab.identifier);
    }
    emit tabsChanged();
}

void InspectorSidebar::hideInspectorWithUUIDString(const QString& uuid)
{
    if (InspectorWrapper* const wrapper = wrapperWithUUIDString(uuid)) {
        wrapper->setDocked(false);
        synchronizeTabVisibility();
    }
}

void InspectorSidebar::showInspectorWithUUIDString(const QString& uuid)
{
    if (InspectorWrapper* const wrapper = wrapperWithUUIDString(uuid)) {
        wrapper->setDocked(true);
        synchronizeTabVisibility();
        // Comes last, since the tab was hidden until now if it had no other docked inspector.
        selectTabViewItemWithIdentifier(wrapper->kind().tab);
    }
}

bool InspectorSidebar::revealTabContainingInspectorWithUUIDString(const QString& uuid)
{
    InspectorWrapper* const wrapper = wrapperWithUUIDString(uuid);
    if (!wrapper) {
        BMU::TGSysBeep(1);
        TGLogError("revealTabContainingInspectorWithUUIDString. Inspector not found. uuid: %s",
                   qUtf8Printable(uuid));
        return false;
    }
    // The wrapper of a floating inspector is hidden, so there is nothing to scroll to.
    if (wrapper->isHidden()) {
        TGLogError("revealTabContainingInspectorWithUUIDString for a torn-off inspector.  uuid: %s",
                   qUtf8Printable(uuid));
        return false;
    }
    // If the sidebar is visible, this shows the wrapper, whose showEvent() creates the inspector
    // if necessary.
    selectTabViewItemWithIdentifier(wrapper->kind().tab);
    wrapper->setDisclosureIsClosed(false);
    container(wrapper->kind().tab).reveal(*wrapper);
    return true;
}
