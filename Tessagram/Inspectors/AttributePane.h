#pragma once

#include "Tessagram/Controls/TGAttributeButton.h"
#include "Tessagram/Documents/AttributeCommands.h"
#include "Tessagram/Inspectors/TGObjectInspectorView.h"
#include "Tessagramdb/Attributes/SameWhenStored.h"
#include "Tessagramdb/Attributes/TGAttributeRec.h"

#include <span>

/// The attributes that the panes show: the distinct records of the selection or, without one, those of the
/// current tool. They come from the drawing's summary of the selection, so it is read only once for all
/// controls. Valid until the selection changes.
class AttributesInView
{
public:
    explicit AttributesInView(TGPtr<TGDB> db);

    bool AreOfTool() const { return mSelected.empty(); }
    const TGAttributeRec& First() const;

    /// The result of `read` if it is the same for all records; otherwise empty.
    template <typename Read>
    auto Common(Read read) const
    {
        std::optional value = std::invoke(read, First());
        const auto differs = [&](const auto& each) { return !IsSame(std::invoke(read, *each), *value); };
        if (std::ranges::any_of(mSelected, differs))
            value.reset();
        return value;
    }
    /// The first record for which `has` returns true; null if there is none.
    template <typename Has>
    const TGAttributeRec* FirstWith(Has has) const
    {
        if (AreOfTool())
            return std::invoke(has, First()) ? &First() : nullptr;
        const auto found =
            std::ranges::find_if(mSelected, [&](const auto& each) { return bool(std::invoke(has, *each)); });
        return found == mSelected.end() ? nullptr : found->get();
    }
    /// Like Common(), for a field in a part that only some records have, such as the hatch. Records without
    /// that part are ignored.
    template <typename Part, typename Read>
    auto CommonOf(Part part, Read read) const
    {
        const auto field = [&](const TGAttributeRec& each) {
            return std::invoke(read, *std::invoke(part, each));
        };
        using Value = std::optional<decltype(field(First()))>;
        const TGAttributeRec* const first = FirstWith(part);
        if (!first)
            return Value();
        return Common(
            [&](const TGAttributeRec& each) { return field(std::invoke(part, each) ? each : *first); });
    }

private:
    template <typename Value>
    static bool IsSame(const Value& a, const Value& b)
    {
        if constexpr (std::is_same_v<Value, double>)
            return SameWhenStored(a, b);
        else
            return a == b;
    }

    std::span<const TGSharedResource<TGAttributeRec>> mSelected;
};

/// A pane that shows and changes the attributes of the selection or, with nothing selected, of the tools.
class AttributePane : public InspectorPane
{
protected:
    using Choose = void (*)(TGPtr<TGDB> db, qint64 command);
    using ReadNumber = std::function<std::optional<double>()>;
    using SetNumber = void (*)(TGPtr<TGDB> db, double value);

    explicit AttributePane(const QString& table);

    AttributesInView Shown() const { return AttributesInView(db()); }

    /// A setter for a control, made from one of the DoSet operations.
    template <typename Set>
    auto Storing(Set set)
    {
        return [this, set](const auto& value) { ChangeSelectionOrTools(db(), [&] { set(db(), value); }); };
    }

    /// A button with the menu of an attribute. `show` updates the picture on it.
    FormRow& popUp(const FormName& name, TGAttributeType type, Choose choose,
                   const std::function<void(TGAttributeButton&)>& show);
    /// A slider for an alpha value from 0 to 1, shown in percent.
    FormRow& opacity(const FormName& name, const ReadNumber& read, SetNumber set);
};
