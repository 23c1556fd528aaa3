/*
 * Gives an inspector its place in a tab, and delays its creation until it is needed. inspector()
 * creates it at the first call, whether that comes from showEvent(), from a caller, or from the
 * constructor for a kind that is written to while unseen. Later calls return the same object.
 */
#include "Tessagram/Inspectors/InspectorWrapper.h"

#include "Tessagram/Controls/Bars.h"
#include "Tessagram/Inspectors/TGFloatingInspectorManager.h"
#include "Tessagram/Inspectors/TGObjectInspectorView.h"

#include <QToolButton>

InspectorWrapper::InspectorWrapper(const InspectorKind& kind, TGPtr<TGDB> db) : mKind(kind), mDB(db)
{
    setObjectName(kind.uuidString);
    setTitle(kind.name());
    headerView()->tearOffButton()->setVisible(kind.canFloat());
    connect(headerView()->tearOffButton(), &QToolButton::clicked, this, &InspectorWrapper::tearoffAction);
    if (kind.isWrittenToUnseen)
        inspector();
}

TGObjectInspectorView& InspectorWrapper::inspector()
{
    if (!mInspector) {
        mInspector = mKind.controllerWithDB(mDB).release();
        setDisclosedView(mInspector->view());
        mInspector->didDock(*headerView()->headerTitle());
    }
    return *mInspector;
}

void InspectorWrapper::setDocked(bool docked)
{
    // Precedes hiding, since Qt passes the focus of a widget that gets hidden to the next one in
    // the focus chain.
    if (!docked)
        TakeKeyboardOutOf(*this);
    setVisible(docked);
}

void InspectorWrapper::tearoffAction()
{
    TGFloatingInspectorManager::sharedManager().tearOffInspectorWithUUID(mKind.uuidString);
}

void InspectorWrapper::showEvent(QShowEvent*)
{
    inspector();
}

TGCollapsibleInspectorView::TGCollapsibleInspectorView(const InspectorKind& kind, TGPtr<TGDB> db)
    : InspectorWrapper(kind, db)
{
    // InspectorViewController::addController() reads this policy: a fixed height gets no share of
    // the remaining space.
    setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
}

TGNonCollapsibleInspectorView::TGNonCollapsibleInspectorView(const InspectorKind& kind, TGPtr<TGDB> db)
    : InspectorWrapper(kind, db)
{
    headerView()->disclosureButton()->hide();
}
