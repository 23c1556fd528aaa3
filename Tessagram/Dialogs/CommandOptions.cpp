/*
 * Builds the option windows of commands and snaps in two ways. The modal functions put a
 * BMDialogBase on the stack, bind its controls to references from Copy and run it. The structs
 * derived from SharedFormWindow bind their controls to the preferences themselves and end with a
 * close button. kCommands connects menu commands to both, and the two Add templates let both kinds
 * share the same rows.
 */
#include "Tessagram/Dialogs/CommandOptions.h"

#include "BMUtilities/TGUnitRecord.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Forms/SharedFormWindow.h"
#include "Tessagramdb/Operations/Attach.h"
#include "Tessagramdb/Preferences/PreferredLength.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

const QString kPoints = QStringLiteral("pt");

// The pack passes on whatever names the value: a reference from Copy in a modal dialog, or what
// PREFERRED yields in a window that stores at once.
template <typename... Source>
void AddConversion(Form& form, const char* outlet, Source&&... source)
{
    const FormChoices choices{
        {"Nothing", kAttachAsTheyAre}, {"Polygons", kAttachAsPolygons}, {"Bezier curves", kAttachAsBeziers}};
    const QWidget* const control = form.radio({outlet, "First convert to:"}, choices, source...).Control();
    const char* const buttonOutlets[] = {"noConversionButton", "convertToPolygonsButton",
                                         "convertToBezierButton"};
    // The buttons are found by the control's name and their position, for example "mConvertOpt0",
    // and then get names of their own. The outlets must therefore match the choices in order and
    // number, and a button that is not found would be a null pointer here.
    for (int i = 0; i < 3; ++i)
        control->findChild<QWidget*>(control->objectName() + QString::number(i))
            ->setObjectName(buttonOutlets[i]);
}

// Returns the row so that callers can add what differs, such as decimals or a tip, or take its
// control for the keyboard focus.
template <typename... Source>
FormRow& AddBridgeDistance(Form& form, const char* outlet, Source&&... source)
{
    constexpr double kWidestGap = 100;
    return form.number({outlet, "Largest gap:"}, source...).Range(0, kWidestGap).Suffix(kPoints);
}

struct TGSelectAdjoiningOptionsWindow : SharedFormWindow
{
    TGSelectAdjoiningOptionsWindow()
        : SharedFormWindow(u"TGSelectAdjoiningOptionsWindow"_qs, u"Select Adjoining Options"_qs)
    {
        AddBridgeDistance(*this, "selectAdjoiningDistanceField", PREFERRED(SelectAdjoinTol))
            .Tip(u"Lines adjoin if their ends are this close together"_qs);
        AddCloseButton();
    }
};

struct TGAttachOptionsWindow : SharedFormWindow
{
    TGAttachOptionsWindow() : SharedFormWindow(u"TGAttachOptionsWindow"_qs, u"Attach Options"_qs)
    {
        AddAttachOptions(*this);
        AddCloseButton();
    }
};

struct TGConvertToOptionsWindow : SharedFormWindow
{
    TGConvertToOptionsWindow() : SharedFormWindow(u"TGConvertToOptionsWindow"_qs, u"Convert Options"_qs)
    {
        constexpr double kFinest = 0.1, kCoarsest = 100;
        label({"explanation", "How far polygons and lines may differ from the original curves."});
        // The slider and the field edit the same preference, so they need the same range;
        // otherwise one could hold a value that the other cannot show.
        line({"accuracy", "Accuracy:"}, [&] {
            slider("conversionAccuracySlider", PREFERRED(PolyError))
                .Range(kFinest, kCoarsest)
                .Tip(u"Accuracy"_qs);
            number("conversionAccuracyField", PREFERRED(PolyError))
                .Range(kFinest, kCoarsest)
                .Suffix(kPoints)
                .Tip(u"Accuracy"_qs);
        });
        AddCloseButton();
    }
};

// These dialogs need no drawing, but are only in the menus of a drawing.
template <void (*dialog)()>
void Run(TGDrawingDocument&)
{
    // The dialog is a template argument, so Run<DistanceSnapOptions> is a plain function with the
    // signature of a handler, like ShowOptions<...>, and both fit in the same table.
    dialog();
}

// Built during static initialization. The table holds only functions, so no window is made until a
// command runs.
const Commands kCommands(Commands::KeepingTheEntry,
                         {
                             {cmdSnapDistanceOptions, Run<DistanceSnapOptions>},
                             {cmdSnapOffsetOptions, Run<OffsetSnapOptions>},
                             {cmdSnapPrecentOptions, Run<PercentSnapOptions>},
                             {cmdSelectAdjoiningOptions, ShowOptions<TGSelectAdjoiningOptionsWindow>},
                             {cmdAttachOptions, ShowOptions<TGAttachOptionsWindow>},
                             {cmdConvertToOptions, ShowOptions<TGConvertToOptionsWindow>},
                         });

} // namespace

void DistanceSnapOptions()
{
    BMDialogBase dialog(u"DistanceSnap"_qs, u"Distance Snap"_qs);
    dialog.length({"mDistanceSnapAmt", "Distance:"}, dialog.Copy(PREFERRED_LENGTH(SnapDistanceAmount)));
    dialog.runModal();
}

void OffsetSnapOptions()
{
    BMDialogBase dialog(u"OffsetSnap"_qs, u"Offset Snap"_qs);
    // Both fields below edit parts of this one copy, so the point is stored as a whole.
    TGPoint& offset = dialog.Copy(PREFERRED(OffsetSnap));
    dialog.length({"mOffsetSnapAmtX", "X:"}, offset.h);
    // Multiplying by 1 or -1 undoes itself, so the same factor serves both directions. With a
    // flipped axis a stored 5 is shown as -5, and typing 3 stores -3. Without a drawing the sign
    // is kept. The lambdas refer to these locals, which is possible because runModal returns
    // before they go out of scope.
    const double down = dialog.db() && dialog.db()->VerticalAxisFlipped() ? -1 : 1;
    dialog.length(
        {"mOffsetSnapAmtY", "Y:"}, [&] { return offset.v * down; },
        [&](double typed) { offset.v = typed * down; });
    dialog.runModal();
}

void PercentSnapOptions()
{
    BMDialogBase dialog(u"PercentSnap"_qs, u"Percent Snap"_qs);
    // Three decimals allow entries such as 0.333 for about a third of the length.
    dialog.number({"mPercentSnapAmt", "Fraction of the length:"}, dialog.Copy(PREFERRED(SnapPercentAmount)))
        .Range(-50, 150)
        .Decimals(3)
        .Tip(u"0.5 is the middle"_qs);
    dialog.runModal();
}

void DoRunMenuAttachOptControl()
{
    BMDialogBase dialog(u"BM_AttachMenu"_qs, u"Attach Options"_qs);
    AddConversion(dialog, "mConvertOpt", dialog.Copy(PREFERRED(AttachConvOpt)));
    // The argument is evaluated first, so the gap's row exists before the dialog opens, and its
    // field gets the keyboard.
    dialog.runModal(
        AddBridgeDistance(dialog, "mDist", dialog.Copy(PREFERRED(AttachDist))).Decimals(1).Control());
}

void SetSymbolPlacement()
{
    BMDialogBase dialog(u"SymbolPlacementDialog"_qs, u"Symbol Placement"_qs);
    dialog.check({"scaleSymbolsButton", "Scale symbols to the drawing"},
                 dialog.Copy(PREFERRED(ScaleSymbols)));
    dialog.runModal();
}

bool ModalParallelPolygon(TGPtr<TGDB> db)
{
    BMDialogBase dialog(u"ParallelPolygon"_qs, u"Parallel Polygon"_qs);
    dialog.setDb(db);
    // Zero is refused as well as negative distances, since the result would lie on the original
    // polygon or on its other side.
    dialog.length({"distanceField", "Distance to each side:"}, dialog.Copy(PREFERRED_LENGTH(ParPolyAmnt)))
        .Accepts([](double distance) { return distance > 0; });
    return dialog.runModal() == BMDialogBase::kAccepted;
}

// Edits the same two preferences as DoRunMenuAttachOptControl, but without Copy. The outlets
// differ, so code that looks controls up by name has to know which window it has.
void AddAttachOptions(Form& form)
{
    AddConversion(form, "conversionControl", PREFERRED(AttachConvOpt));
    AddBridgeDistance(form, "bridgeDistanceField", PREFERRED(AttachDist))
        .Decimals(1)
        .Tip(u"Joins Bezier curves whose ends are this close together"_qs);
}
