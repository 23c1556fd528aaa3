#pragma once

#include "TessagramPro/Dialogs/ToolRows.h"
#include "TessagramPro/Settings/ToolSetup.h"
#include "Tessagramdb/Forms/FormPane.h"

class FernSampleView;
class QMenu;

/// The options of a plug-in's palette tool, in Tool Settings or in the popover. Has the same kinds of rows as
/// FWDialog. It changes the tool's settings directly, in the units of the active drawing.
class ToolOptionsPane : public FormPane
{
public:
    explicit ToolOptionsPane(Arrangement arrangement) : FormPane(u"Localizable"_qs, arrangement) {}

    FormRow& Segments(const FWName& name, const SegmentedFace& face, const SegmentBinding& setting)
    {
        return AddSegmentsRow(*this, name, face, setting);
    }
    /// A real-world size. All decimals are shown, so 885 mm do not appear as 0.89 m.
    FormRow& GlobalLength(const FWName& name, FWNumber length, LengthSign sign = LengthSign::dropped)
    {
        return AddLengthRow(*this, name, length, sign,
                            [this, length] { return WithAllDecimals(GlobalUnits(db()), length.Get()); });
    }
    /// Takes ownership of the view, which is repainted after each change.
    FormRow& Sample(const FormName& name, FernSampleView* view);
    /// A button with a menu. `fill` is called each time the menu opens.
    FormRow& PullDown(const FormName& name, const QString& title, std::function<void(QMenu&)> fill);

    /// The pull-down "mSetupsBtn", with items to add and delete setups, and the setups by name. Choosing a
    /// setup copies it to `current`. With Alt, the setup is overwritten with `current` instead.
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
