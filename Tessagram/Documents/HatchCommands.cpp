// The origin, angle, scale and line weight of the selected objects' hatches.

#include "Tessagram/Documents/HatchCommands.h"

#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Documents/AttributeCommands.h"
#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagramdb/Attributes/Changes/ChangeAttributes.h"
#include "Tessagramdb/Attributes/Changes/ShownAttributes.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Operations/RotateSelection.h"

namespace {

using Document = TGDrawingDocument;

/// Whether the attributes of a selected object, or of a member of a selected group, pass the test.
template <bool (*test)(const TGAttributeRec&)>
bool AnyLook(Document& document)
{
    // Objects that share their attributes are tested once, which keeps this quick enough for
    // updating menus with a large selection.
    return std::ranges::any_of(document.DB()->GetSelectionInfo()->DistinctAttributes(),
                               [](const auto& look) { return test(*look); });
}

// The origin is a template argument, so that each origin gives a plain function that AnyLook can
// take as its own argument.
template <long long origin>
bool HasOrigin(const TGAttributeRec& look)
{
    return HasPatternHatch(look) && look.HatchOrigin() == origin;
}

template <qint64 number>
constexpr Command Origin()
{
    // The command's distance from the default one is the origin itself: the default gives 0, and a
    // command numbered 3 higher gives 3. The commands must therefore keep the order of the stored
    // origins.
    constexpr long long kOrigin = number - cmdHatchOriginDefault;
    // The first test asks for a pattern hatch in the selection, the second for this very origin.
    // With a mixed selection, the second is true for several origins at once.
    return {number,
            [](Document& d) { ChangeSelectionOrTools(d.DB(), [&] { DoSetHatchOrigin(d.DB(), kOrigin); }); },
            AnyLook<HasPatternHatch>, AnyLook<HasOrigin<kOrigin>>};
}

void RotateHatch(Document& document)
{
    const TGPtr<TGDB> db = document.DB();
    double angle = 0;
    BMDialogBase dialog(u"HatchRotate"_qs, u"Rotate Hatch"_qs);
    dialog.field({"angle", "Rotate by:"}, kDeltaAngle, angle);
    // An angle of 0 changes nothing, so it is dropped like a canceled dialog. Typing 30 passes
    // -30.
    if (dialog.runModal() == BMDialogBase::kAccepted && angle != 0)
        ChangeSelectionOrTools(db, [&] { RotateSelectedHatch(db, -angle); }); // the stored angle is clockwise
}

void ScaleHatch(Document& document)
{
    const TGPtr<TGDB> db = document.DB();
    // There is a hatch here, because the command runs only if HasHatch is true. The dialog starts
    // with the scale of the first one found, and the typed scale then applies to the whole
    // selection.
    double scale = SelectedHatch(document.DB())->AbsoluteScale();
    BMDialogBase dialog(u"HatchScale"_qs, u"Hatch Scale"_qs);
    dialog.number({"scale", "Scale:"}, scale).Accepts([](double typed) { return typed > 0; });
    if (dialog.runModal() == BMDialogBase::kAccepted)
        ChangeSelectionOrTools(db, [&] { DoSetHatchScale(db, scale); });
}

void FillLineWeights(Document& document, QMenu& menu)
{
    const TGSharedResource<TGHatchRecord> hatch = SelectedHatch(document.DB());
    // The pens get consecutive numbers in the order of their table, the first one cmdHatchLineWt
    // and the third two more. The submenu's entry in kCommands claims this range up to
    // cmdLastHatchLineWt.
    qint64 command = cmdHatchLineWt;
    for (const TGSharedResource<TGPenRecord>& pen : *GPenTable()) {
        TGMenuItem* const item = AddMenuItem(menu, pen->PenString(), command++, [db = document.DB(), pen] {
            ChangeSelectionOrTools(db, [&] { DoSetHatchLineWeight(db, pen); });
        });
        // If the hatch is drawn in several weights, DrawnLineWeight returns nullopt, which equals
        // no pen size, and no item is checked.
        CheckMenuItem(*item, hatch && DrawnLineWeight(*hatch) == pen->PenSize());
    }
}

const Commands kCommands{
    Origin<cmdHatchOriginDefault>(),
    Origin<cmdHatchOriginLeftTop>(),
    Origin<cmdHatchOriginMidTop>(),
    Origin<cmdHatchOriginRightTop>(),
    Origin<cmdHatchOriginLeftMid>(),
    Origin<cmdHatchOriginMidMid>(),
    Origin<cmdHatchOriginRightMid>(),
    Origin<cmdHatchOriginLeftBottom>(),
    Origin<cmdHatchOriginMidBottom>(),
    Origin<cmdHatchOriginRightBottom>(),
    {cmdModalHatchRotate, RotateHatch, AnyLook<HasPatternHatch>},
    {cmdHatchScale, ScaleHatch, HasHatch},
    {.number = cmdHatchLineWtSubMenu,
     .canRun = HasHatch,
     .fill = FillLineWeights,
     .items = {cmdHatchLineWt, cmdLastHatchLineWt}},
};

} // namespace

TGSharedResource<TGHatchRecord> SelectedHatch(TGPtr<TGDB> db)
{
    // The first hatch found stands for the whole selection, even if others differ. Objects without
    // one are passed over, and the result is null if there is none.
    for (const TGSharedResource<TGAttributeRec>& look : db->GetSelectionInfo()->DistinctAttributes()) {
        if (look->Hatch())
            return look->Hatch();
    }
    return nullptr;
}

bool HasHatch(TGDrawingDocument& document)
{
    return bool(SelectedHatch(document.DB()));
}

bool HasPatternHatch(const TGAttributeRec& attributes)
{
    return attributes.Hatch() && attributes.Hatch()->HatchType() == TGHatchType::vector;
}

std::optional<double> DrawnLineWeight(const TGHatchRecord& hatch)
{
    // A weight set on the hatch itself wins over the pens of the objects that it is made of.
    if (hatch.HatchHasLineWeight())
        return hatch.HatchLineWeight();
    std::vector<double> weights;
    ForEachLook(hatch.HatchObject(), [&](const TGSharedResource<TGAttributeRec>& look) {
        if (look->PenPattern())
            weights.push_back(look->PenSize() * hatch.PenScale());
    });
    // With a pen scale of 0.5, two pens of size 1 give 0.5 twice, so the result is 0.5. Sizes 1
    // and 2 give 0.5 and 1, which have no common weight. The test for an empty list must come
    // first, since weights[0] needs an element.
    const bool isOne = !weights.empty() && std::ranges::count(weights, weights[0]) == std::ssize(weights);
    return isOne ? std::optional(weights[0]) : std::nullopt;
}
