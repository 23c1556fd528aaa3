#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagram/Inspectors/TGDisclosureViewController.h"

class TGDB;
class TGObjectInspectorView;
struct InspectorKind;

/// The place of an inspector in a sidebar, with a header that has a button to tear it off.
class InspectorWrapper : public TGDisclosureViewController
{
public:
    const InspectorKind& kind() const { return mKind; }
    /// Created when it is first shown or requested.
    TGObjectInspectorView& inspector();

    /// The place is hidden while the inspector floats.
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

/// For a tab with several inspectors.
class TGCollapsibleInspectorView : public InspectorWrapper
{
public:
    TGCollapsibleInspectorView(const InspectorKind& kind, TGPtr<TGDB> db);
};

/// For an inspector that has a tab to itself.
class TGNonCollapsibleInspectorView : public InspectorWrapper
{
public:
    TGNonCollapsibleInspectorView(const InspectorKind& kind, TGPtr<TGDB> db);
};
