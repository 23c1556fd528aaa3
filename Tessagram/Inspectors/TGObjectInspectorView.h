#pragma once

// An inspector is a pane of settings that acts on a drawing. Each drawing window has its own copy in its
// sidebar, until the user tears it off: then one copy floats, and follows the active drawing. A pane is made
// known by one line in its own file; its title and its place stand in the catalogue (InspectorCatalogue.cpp).
//
//     class TGShadowSettingsView : public InspectorPane
//     {
//     public:
//         TGShadowSettingsView() : InspectorPane("TGShadowSettingsView") { check(…); … }
//     };
//     const Inspector<TGShadowSettingsView> kShadow(TGAssignedUUID::shadowSettingsID);
//
// A docked pane is made when it is first seen, and a form reads nothing while it is hidden. The sidebar is
// about 330 pixels wide, and no narrower than its widest pane; the Object tab scrolls, the others give their
// pane the whole height.

#include "Tessagram/Inspectors/InspectorCatalogue.h"
#include "Tessagram/Inspectors/TGAssignedUUID.h"
#include "Tessagramdb/Forms/FormPane.h"

class QLabel;

/// What the sidebar and the floating windows ask of an inspector. It is a widget, which they own.
class TGObjectInspectorView
{
public:
    virtual ~TGObjectInspectorView() = default;

    QWidget* view() { return dynamic_cast<QWidget*>(this); }
    /// Before it is first shown, and for one that floats whenever another drawing is active. May be null.
    virtual void setDb(TGPtr<TGDB> db) = 0;

    bool floating() const { return mFloating; }
    /// On before it first floats, off just before its window goes.
    virtual void setFloating(bool floating) { mFloating = floating; }
    /// It was made for a sidebar, where it stands under this title.
    virtual void didDock(QLabel& /*title*/) {}

private:
    bool mFloating = false;
};

/// An inspector that is a form.
class InspectorPane : public FormPane, public TGObjectInspectorView
{
public:
    using FormPane::FormPane;

    void setDb(TGPtr<TGDB> db) override { Form::setDb(db); }
};

/// Makes a class of panes known, before main.
template <typename Pane>
class Inspector
{
public:
    explicit Inspector(QLatin1String uuid)
    {
        InspectorFactories().Register(uuid, [] { return std::make_unique<Pane>(); });
    }
};
