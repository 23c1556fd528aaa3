/*
 * Edits the shadow of the objects that Shown() stands for. A checkbox adds or removes it. Each row
 * below pairs a reader, which OfShadows turns into the value that the shown shadows have in
 * common, with a command that stores a new value. These rows are visible only while at least one
 * shadow is shown.
 */
#include "Tessagram/Inspectors/AttributePane.h"
#include "Tessagramdb/Attributes/Changes/ChangeAttributes.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Forms/PaperUnits.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"

namespace {

void SetShadowOn(TGPtr<TGDB> db, bool on)
{
    if (!on)
        return DoRemoveShadow(db);
    // If some of the objects already have a shadow, the first one found is the model for the
    // others; otherwise, a default shadow is used.
    const TGAttributeRec* const model = AttributesInView(db).FirstWith(&TGAttributeRec::Shadow);
    DoAddShadow(db, model ? model->Shadow() : TGSharedResource<TGShadow>(TGShadow()));
}

/// The members of groups keep their own shadows.
bool OnlyGroupsSelected(const TGSelectionInfo& selection)
{
    // Without the first test, an empty selection would count as groups only, since 0 == 0, and
    // would disable the checkbox.
    return selection.Count() > 0 && selection.Count() == selection.Count(TGObjectType::grp);
}

void SetColor(TGPtr<TGDB> db, const Platform::Color& color)
{
    DoSetShadowColor(db, TGSharedResource<TGColor>(TGColor(color)));
}

class TGShadowSettingsView : public AttributePane
{
public:
    TGShadowSettingsView() : AttributePane("TGShadowSettingsView")
    {
        const auto hasShadow = [](const TGAttributeRec& each) { return bool(each.Shadow()); };
        check(
            {"shadowOn", "Cast a shadow"}, [this, hasShadow] { return Shown().Common(hasShadow); },
            Storing(SetShadowOn))
            .EnabledWhen([this] { return db() && !OnlyGroupsSelected(*db()->GetSelectionInfo()); });

        // A shadow without a color of its own reads as black.
        const auto color = [](const TGShadow& shadow) {
            return (shadow.Color() ? shadow.Color() : kBlackColor())->Color();
        };
        FormRow* const rows[] = {
            &colorWell({"shadowColorWell", "Color:"}, OfShadows(color), Storing(SetColor)),
            &opacity({"shadowAlphaField", "Opacity:"}, OfShadows(&TGShadow::Alpha), DoSetShadowAlpha),
            &length({"shadowBlurField", "Blur:"}, OfShadows(&TGShadow::Blur), Storing(DoSetShadowBlur))
                 .Range(0, kMostBlur)
                 .InUnits(PointUnits),
            &offset({"shadowXField", "Right:"}, &TGPoint::h),
            &offset({"shadowYField", "Up:"}, &TGPoint::v),
        };
        for (FormRow* row : rows)
            row->VisibleWhen([this] { return Shown().FirstWith(&TGAttributeRec::Shadow) != nullptr; });
    }

private:
    static constexpr double kMostBlur = 100;

    // Value is what `read` returns, without const or reference, so both a lambda and a member such
    // as &TGShadow::Alpha will do.
    template <typename Read, typename Value = std::decay_t<std::invoke_result_t<Read, const TGShadow&>>>
    std::function<std::optional<Value>()> OfShadows(Read read)
    {
        return [this, read] { return Shown().CommonOf(&TGAttributeRec::Shadow, read); };
    }

    /// One coordinate of the offset.
    FormRow& offset(const FormName& name, double TGPoint::*axis)
    {
        // The same axis serves the reader and the command, so a row cannot show one coordinate and
        // change the other.
        const auto set = [axis](TGPtr<TGDB> db, double distance) { DoSetShadowOffset(db, axis, distance); };
        const auto read = [axis](const TGShadow& shadow) { return shadow.Offset().*axis; };
        return length(name, OfShadows(read), Storing(set)).InUnits(PointUnits);
    }
};

const Inspector<TGShadowSettingsView> kShadow(TGAssignedUUID::shadowSettingsID);

} // namespace
