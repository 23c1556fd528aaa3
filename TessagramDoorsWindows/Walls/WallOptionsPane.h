#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Dialogs/ToolOptionsPane.h"

class TGObjectList;
struct aSmartLayer;

/// What the options of doors and windows have in common.
class WallOptionsPane : public ToolOptionsPane
{
public:
    using ToolOptionsPane::ToolOptionsPane;

protected:
    /// A `line` whose controls keep to the left.
    FormRow& PackedLine(const FormName& name, const std::function<void()>& fill);
    /// The check box "Remember", and the button for the layer dialog. Only one of them is shown.
    void RememberOrOptions(bool showRemember, bool& remember, std::function<void()> doOptions);
    /// After the last row: takes the widgets over, into a column to the right of the rows.
    void SetBeside(const std::vector<QWidget*>& widgets);
};

/// Chooses the layer that takes a tool's openings, in place.
class SmartLayerDialog : public FWDialog
{
public:
    SmartLayerDialog(const QString& title, aSmartLayer& layer);

private:
    void PerformOK() override;

    aSmartLayer& mLayer;
};

/// For a sample view: draws the objects on the current context, with pens as wide as they are.
void DrawOpeningSample(const TGObjectList& objects);
