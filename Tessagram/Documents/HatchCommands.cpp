// How the hatches of the selected objects lie, and how heavy their lines are.

#include "Tessagram/Documents/HatchCommands.h"

#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Documents/AttributeCommands.h"
#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagramdb/Attributes/Changes/ChangeAttributes.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Operations/RotateSelection.h"

namespace {

using Document = TGDrawingDocument;

bool CanPlaceHatch(const TGObject* object)
{
    return HasPatternHatch(object->Attributes());
}

bool HasHatch(Document& document)
{
    return bool(SelectedHatch(document.DB()));
}

template <long long origin>
bool HasOrigin(const TGObject* object)
{
    return CanPlaceHatch(object) && object->HatchOrigin() == origin;
}

template <qint64 number>
constexpr Command Origin()
{
    constexpr long long kOrigin = number - cmdHatchOriginDefault;
    return {number,
            [](Document& d) { ChangeSelectionOrTools(d.DB(), [&] { DoSetHatchOrigin(d.DB(), kOrigin); }); },
            AnySelected<CanPlaceHatch>, AnySelected<HasOrigin<kOrigin>>};
}

void RotateHatch(Document& document)
{
    const TGPtr<TGDB> db = document.DB();
    double angle = 0;
    BMDialogBase dialog(u"HatchRotate"_qs, u"Rotate Hatch"_qs);
    dialog.field({"angle", "Rotate by:"}, kDeltaAngle, angle);
    if (dialog.runModal() == BMDialogBase::kAccepted && angle != 0)
        ChangeSelectionOrTools(db, [&] { RotateSelectedHatch(db, -angle); }); // kept clockwise
}

void ScaleHatch(Document& document)
{
    const TGPtr<TGDB> db = document.DB();
    double scale = SelectedHatch(document.DB())->AbsoluteScale();
    BMDialogBase dialog(u"HatchScale"_qs, u"Hatch Scale"_qs);
    dialog.number({"scale", "Scale:"}, scale).Accepts([](double typed) { return typed > 0; });
    if (dialog.runModal() == BMDialogBase::kAccepted)
        ChangeSelectionOrTools(db, [&] { DoSetHatchScale(db, scale); });
}

void FillLineWeights(Document& document, QMenu& menu)
{
    const TGSharedResource<TGHatchRecord> hatch = SelectedHatch(document.DB());
    qint64 command = cmdHatchLineWt;
    for (const TGSharedResource<TGPenRecord>& pen : *GPenTable()) {
        TGMenuItem* const item = AddMenuItem(menu, pen->PenString(), command++, [db = document.DB(), pen] {
            ChangeSelectionOrTools(db, [&] { DoSetHatchLineWeight(db, pen); });
        });
        CheckMenuItem(*item,
                      hatch && hatch->HatchHasLineWeight() && hatch->HatchLineWeight() == pen->PenSize());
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
    {cmdModalHatchRotate, RotateHatch, AnySelected<CanPlaceHatch>},
    {cmdHatchScale, ScaleHatch, HasHatch},
    {.number = cmdHatchLineWtSubMenu,
     .canRun = HasHatch,
     .fill = FillLineWeights,
     .items = {cmdHatchLineWt, cmdLastHatchLineWt}},
};

} // namespace

TGSharedResource<TGHatchRecord> SelectedHatch(TGPtr<TGDB> db)
{
    for (TGObjectIterator each(db, false, &TGObject::SelectedObjectTest, RequestedLayers); each.Next();) {
        if (each.Object()->Hatch())
            return each.Object()->Hatch();
    }
    return nullptr;
}

bool HasPatternHatch(const TGAttributeRec& attributes)
{
    return attributes.Hatch() && attributes.Hatch()->HatchType() == TGHatchType::vector;
}
