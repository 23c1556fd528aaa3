/*
 * Builds the option rows that doors and windows share, the dialog for their layer, and the drawing
 * of a sample. A pane adds its rows first, and SetBeside then rebuilds the finished layout around
 * them.
 */
#include "TessagramDoorsWindows/Walls/WallOptionsPane.h"

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramDoorsWindows/SampleList.h"
#include "TessagramDoorsWindows/SmartLayerErrorDW.h"
#include "TessagramPro/Dialogs/SmartLayerRows.h"
#include "TessagramPro/Operations/SmartLayer.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QBoxLayout>

FormRow& WallOptionsPane::PackedLine(const FormName& name, const std::function<void()>& fill)
{
    FormRow& row = line(name, fill);
    // The stretch takes the spare width and so pushes the controls to the left. The cast is
    // unchecked: the control must have a box layout.
    static_cast<QBoxLayout*>(row.Control()->layout())->addStretch(1);
    return row;
}

FormRow& WallOptionsPane::LengthRow(const FWName& name, const QString& tip, double& length, LengthSign sign)
{
    constexpr int kDigits = 8;
    return GlobalLength(name, length, sign).Width(kDigits).Tip(tip);
}

FormRow& WallOptionsPane::TrimRow(bool& trims)
{
    return check({"mTrimWallBtn", "Trim Wall"}, trims).Tip(u"Trim Wall"_qs);
}

void WallOptionsPane::RememberOrOptions(bool showRemember, bool& remember, std::function<void()> doOptions)
{
    // Both controls are created, but their conditions are opposites, so one of them is visible at
    // a time.
    check({"mRememberBtn", "Remember"}, remember)
        .Tip(u"Keep these settings after closing Tessagram"_qs)
        .VisibleWhen([=] { return showRemember; });
    button({"mOptionsBtn", GetTessagramProLocalizedNSString(u"Options"_qs)}, std::move(doOptions))
        .Tip(u"Options"_qs)
        .VisibleWhen([=] { return !showRemember; });
}

void WallOptionsPane::SetBeside(const std::vector<QWidget*>& widgets)
{
    // takeAt detaches the rows without deleting them, so they can be added again below. The first
    // item has to be a layout; for a widget, layout() would return null.
    QLayout* const rows = OuterLayout()->takeAt(0)->layout();
    auto* const column = new QVBoxLayout;
    for (QWidget* const widget : widgets)
        column->addWidget(widget);
    column->addStretch(1);

    auto* const both = new QHBoxLayout;
    // Index 0 puts the pair where the rows were, before anything else in the outer layout.
    OuterLayout()->insertLayout(0, both);
    both->addStrut(rows->sizeHint().height()); // the popover keeps its size when rows appear or disappear
    both->addLayout(rows);
    both->addLayout(column);
}

SmartLayerDialog::SmartLayerDialog(const QString& title, aSmartLayer& layer)
    : FWDialog(nullptr, title), mLayer(Edit(layer))
{
    AddSmartLayerRows(*this, mLayer);
}

void SmartLayerDialog::PerformOK()
{
    // The message appears only if a layer is to be used while the preference for all layers is
    // off.
    if (mLayer.UseSmartLayer && !TGUserDefaults::AllLayers())
        SmartLayerErrorDW().RunDialog();
}

void DrawOpeningSample(const TGObjectList& objects)
{
    constexpr double kThinnestLine = 0.01;
    // Needs a current graphics context, so call this only while a view is being drawn.
    const auto env = TGStrokeworks::Create(Platform::GraphicsContext::Current(), 1, true, kThinnestLine);
    env->SetSimulateThinLines(false);
    DrawSampleList(env.get(), objects);
}
