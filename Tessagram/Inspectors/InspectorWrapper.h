#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagram/Inspectors/TGDisclosureViewController.h"

class TGDB;
class TGObjectInspectorView;
struct InspectorKind;

/// The place of one inspector in a sidebar, under a header that tears it off.
class InspectorWrapper : public TGDisclosureViewController
{
public:
    const InspectorKind& kind() const { return mKind; }
    /// Made when it is first seen or asked for.
    TGObjectInspectorView& inspector();

    /// It is hidden while the inspector floats.
    void setDocked(bool docked);
    void tearoffAction();

protected:
    InspectorWrapper(const InspectorKind& kind, TGPtr<TGDB> db);

    void showEvent(QShowEvent* event) override;

private:
    const InspectorKind& mKind;
    const TGPtr<TGDB> mDB;
    TGObjectInspectorView* mInspector = nullptr;
};

/// One of a stack.
class TGCollapsibleInspectorView : public InspectorWrapper
{
public:
    TGCollapsibleInspectorView(const InspectorKind& kind, TGPtr<TGDB> db);
};

/// One that has a tab to itself.
class TGNonCollapsibleInspectorView : public InspectorWrapper
{
public:
    TGNonCollapsibleInspectorView(const InspectorKind& kind, TGPtr<TGDB> db);
};
