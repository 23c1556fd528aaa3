/*
 * Supplies the panes with the attributes to show and with controls for them. Reading goes through
 * AttributesInView, which falls back from the selection to the current tool and then to the
 * defaults.
 */
#include "Tessagram/Inspectors/AttributePane.h"

#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Object/TGObject.h"

// Without a database the span stays empty, which counts as having no selection.
AttributesInView::AttributesInView(TGPtr<TGDB> db)
{
    if (db)
        mSelected = db->GetSelectionInfo()->DistinctAttributes();
}

const TGAttributeRec& AttributesInView::First() const
{
    if (!AreOfTool())
        return *mSelected.front();
    return CurrentTool() ? CurrentTool()->Attributes() : *GetDefaultAttributes();
}

AttributePane::AttributePane(const QString& table) : InspectorPane(table)
{
    FollowDrawing(u"TGObjectAttributesChangedNotification"_qs);
    Follow(u"TGToolAttributesChangedNotification"_qs);
    Follow(kToolDidChangeNotification);
    FollowDrawing(u"TGDBSelectionInfoInvalidNotification"_qs);
}

FormRow& AttributePane::popUp(const FormName& name, TGAttributeType type, Choose choose,
                              const std::function<void(TGAttributeButton&)>& show)
{
    // db() is read at the time of the click, not when the button is made.
    auto* button =
        new TGAttributeButton(type, [this, choose](qint64 command) { Act([&] { choose(db(), command); }); });
    return custom(name, button, [button, show] { show(*button); });
}

FormRow& AttributePane::opacity(const FormName& name, const ReadNumber& read, SetNumber set)
{
    constexpr double kPercent = 100;
    // An alpha of 0.25 shows as 25, and 40 is stored as 0.4. A missing value stays missing, so
    // differing alphas don't appear as 0.
    const auto inPercent = [read] {
        const std::optional<double> alpha = read();
        return alpha ? std::optional(*alpha * kPercent) : std::nullopt;
    };
    const auto store = [set](TGPtr<TGDB> db, double percent) { set(db, percent / kPercent); };
    return number(name, inPercent, Storing(store))
        .Range(0, kPercent)
        .Decimals(0)
        .Step(10)
        .Width(4)
        .Suffix("%");
}
