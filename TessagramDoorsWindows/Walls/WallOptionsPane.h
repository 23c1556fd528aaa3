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
    FormRow& LengthRow(const FWName& name, const QString& tip, double& length,
                       LengthSign sign = LengthSign::dropped);
    FormRow& TrimRow(bool& trims);
    /// The setups stored under that code; and the check box "Remember" or the button for the layer dialog.
    template <typename Settings>
    void KeepingRow(quint32 code, Settings& current, bool showRemember, bool& remember,
                    std::function<void()> doOptions)
    {
        constexpr short kSetupsVersion = 1, kSetupsID = 5501;
        PackedLine("keeping", [&] {
            Setups(ToolSetup<Settings>(kSetupsVersion, code, kSetupsID), current);
            RememberOrOptions(showRemember, remember, doOptions);
        });
    }
    /// After the last row: takes the widgets over, into a column to the right of the rows.
    void SetBeside(const std::vector<QWidget*>& widgets);

private:
    void RememberOrOptions(bool showRemember, bool& remember, std::function<void()> doOptions);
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
