#pragma once

// An inspector is a pane of settings for a drawing. Each drawing window has a copy in its sidebar. When the
// user tears it off, a single copy floats, and follows the active drawing. To add one, register its class
// with a line in its own file, and add its title and its tab to InspectorCatalogue.cpp.
//
//     class TGShadowSettingsView : public InspectorPane
//     {
//     public:
//         TGShadowSettingsView() : InspectorPane("TGShadowSettingsView") { check(…); … }
//     };
//     const Inspector<TGShadowSettingsView> kShadow(TGAssignedUUID::shadowSettingsID);
//
// A docked pane is created when it is first shown, and a form reads no values while it is hidden. The sidebar
// is about 330 pixels wide, and never narrower than its widest pane. The Object tab scrolls, and the other
// tabs give their pane the full height.

#include "Tessagram/Inspectors/InspectorCatalogue.h"
#include "Tessagram/Inspectors/TGAssignedUUID.h"
#include "Tessagramdb/Forms/FormPane.h"

class QLabel;

/// What the sidebar and the floating windows need from an inspector. It must be a widget, which they own.
class TGObjectInspectorView
{
public:
    virtual ~TGObjectInspectorView() = default;

    QWidget* view() { return dynamic_cast<QWidget*>(this); }
    /// Called before the inspector is first shown. For a floating inspector, also called whenever another
    /// drawing becomes active. `db` may be null.
    virtual void setDb(TGPtr<TGDB> db) = 0;

    bool floating() const { return mFloating; }
    /// Called with true before the inspector first floats, and with false just before its window is deleted.
    virtual void setFloating(bool floating) { mFloating = floating; }
    /// Called if the inspector was created for a sidebar. `title` is the label above it.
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

/// Registers a pane class before main() runs.
template <typename Pane>
class Inspector
{
public:
    explicit Inspector(QLatin1String uuid)
    {
        InspectorFactories().Register(uuid, [] { return std::make_unique<Pane>(); });
    }
};
