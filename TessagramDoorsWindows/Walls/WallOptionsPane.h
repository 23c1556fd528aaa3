#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Dialogs/ToolOptionsPane.h"

class TGObjectList;
struct aSmartLayer;

/// Shared by the options of doors and windows.
class WallOptionsPane : public ToolOptionsPane
{
public:
    using ToolOptionsPane::ToolOptionsPane;

protected:
    /// A `line` whose controls are aligned to the left.
    FormRow& PackedLine(const FormName& name, const std::function<void()>& fill);
    FormRow& LengthRow(const FWName& name, const QString& tip, double& length,
                       LengthSign sign = LengthSign::dropped);
    FormRow& TrimRow(bool& trims);
    /// Adds the setups that are stored under this code, and either the check box "Remember" or the button for
    /// the layer dialog.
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
    /// Moves these widgets to a column to the right of the rows, and takes ownership of them. Call it after
    /// the last row.
    void SetBeside(const std::vector<QWidget*>& widgets);

private:
    void RememberOrOptions(bool showRemember, bool& remember, std::function<void()> doOptions);
};

/// Lets the user choose the layer for a tool's openings. Changes `layer` in place.
class SmartLayerDialog : public FWDialog
{
public:
    SmartLayerDialog(const QString& title, aSmartLayer& layer);

private:
    void PerformOK() override;

    aSmartLayer& mLayer;
};

/// For a sample view. Draws the objects on the current context, with their real line widths.
void DrawOpeningSample(const TGObjectList& objects);
