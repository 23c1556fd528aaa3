#pragma once

#include "TessagramPro/Dialogs/ToolRows.h"
#include "TessagramPro/Settings/ToolSetup.h"
#include "Tessagramdb/Forms/FormPane.h"

class FernSampleView;
class QMenu;

/// The strip or the popover of a plug-in's palette tool: a pane with the rows that FWDialog has too. It edits
/// the tool's live settings, in the units of the active drawing.
class ToolOptionsPane : public FormPane
{
public:
    explicit ToolOptionsPane(Arrangement arrangement) : FormPane(u"Localizable"_qs, arrangement) {}

    FormRow& Segments(const FWName& name, const SegmentedFace& face, const SegmentBinding& setting)
    {
        return AddSegmentsRow(*this, name, face, setting);
    }
    /// A size in the real world. 885 mm are not shown as 0.89 m.
    FormRow& GlobalLength(const FWName& name, FWNumber length, LengthSign sign = LengthSign::dropped)
    {
        return AddLengthRow(*this, name, length, sign,
                            [this, length] { return WithAllDecimals(GlobalUnits(db()), length.Get()); });
    }
    /// Takes the view over; it is drawn anew after each change.
    FormRow& Sample(const FormName& name, FernSampleView* view);
    /// A button with a menu, which `fill` makes anew whenever it opens.
    FormRow& PullDown(const FormName& name, const QString& title, std::function<void(QMenu&)> fill);

    /// The pull-down "mSetupsBtn": add, delete, and the setups by name. Choosing one recalls it into
    /// `current`; with Option it is overwritten instead.
    template <typename T>
    FormRow& Setups(ToolSetup<T> stored, T& current)
    {
        const auto setups = std::make_shared<ToolSetup<T>>(std::move(stored));
        return SetupsMenu({
            .names = [=] { return setups->Reload(), setups->BuildNSDeleteList(); },
            .add = [=, &current](const QString& name) { setups->AddNSSetup(name, current); },
            .remove = [=](long index) { setups->DeleteSetup(index); },
            .overwrite = [=, &current](long index) { setups->OverwriteSetup(index, current); },
            .recall = [=, &current](long index) { current = setups->Setups().at(size_t(index)).setting; },
        });
    }

private:
    struct SetupActions
    {
        std::function<QStringList()> names;
        std::function<void(const QString&)> add;
        std::function<void(long)> remove, overwrite, recall;
    };
    FormRow& SetupsMenu(const SetupActions& setups);
    void BuildNSSetupMenu(QMenu& menu, const SetupActions& setups);
};
