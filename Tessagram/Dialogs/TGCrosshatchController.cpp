/*
 * Builds a hatch from one or more stages, each a family of parallel lines with its own angle,
 * offset, spacing and pen. The form's fields and pen buttons reach the chosen stage through
 * Current(), so one set of controls serves all stages. CreateLineHatch() turns the stages into a
 * hatch record, both for the preview and on OK, when valuesFromDialog() appends the record to the
 * shared table. The menu command then counts on the new hatch being the last entry when it applies
 * it to the selection.
 */
#include "Tessagram/Dialogs/TGCrosshatchController.h"

#include "QuorCommon/TGLine.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Controls/PaperSample.h"
#include "Tessagram/Controls/TGAttributeButton.h"
#include "Tessagram/Dialogs/Managers/TableEntries.h"
#include "Tessagram/Documents/AttributeCommands.h"
#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

#include <numbers>

namespace {

/// Also applies the new hatch to the selection.
void lineHatch(TGDrawingDocument& document)
{
    // The drawing is tested only after the dialog has run. Without one, the dialog still opens,
    // and only the steps for the selection are skipped.
    const TGPtr<TGDB> db = document.DB();
    if (TGCrosshatchController(db).runModal() != BMDialogBase::kAccepted || !db)
        return;
    // The command of a hatch is the first hatch command plus its index. With 12 entries in the
    // table, the new one is cmdHatchPattern + 11.
    if (db->CountSelected() > 0)
        doHatchMenu(db, cmdHatchPattern + qint64(GHatchTable()->size()) - 1);
    SayUntilNextPress(kHatchIsLast);
}

const Commands kCommands{{cmdCreateLineHatch, lineHatch}};

} // namespace

TGCrosshatchController::TGCrosshatchController(TGPtr<TGDB> db)
    : BMDialogBase(u"TGCrosshatchController"_qs, u"New Line Hatch"_qs)
{
    // The order matters: addStage() reads the units of the drawing, and the rows below need a
    // first stage because their getters call Current().
    setDb(db);
    addStage();

    AddStageRow();
    AddMeasure({"angle", "Angle:"}, kAngleUnit, &Stage::angle);
    AddMeasure({"offset", "Offset:"}, kLengthUnit, &Stage::offset);
    AddMeasure({"spacing", "Spacing:"}, kLengthUnit, &Stage::spacing);
    AddPenButton({"penColorButton", "Color:"}, kPenColorAttr);
    AddPenButton({"penPatternButton", "Pattern:"}, kPenPatternAttr);
    AddPenButton({"penWeightButton", "Weight:"}, kLineWeightAttr);
    AddPenButton({"penDashButton", "Dash:"}, kDashAttr);
    // The sample is filled with a hatch made from the stages as they stand, so edits show before
    // OK adds anything to the table.
    auto* const view = new PaperSample([this](const TGRect& bounds) {
        TGObject area = SampleRectangle(bounds);
        area.SetHatch(CreateLineHatch());
        return area;
    });
    view->setMinimumSize(240, 140);
    custom({"crosshatchView", "Preview:"}, view, [view] { view->update(); });
}

void TGCrosshatchController::AddStageRow()
{
    line({"stages", "Lines:"}, [this] {
        choice("stageMenu", {}, mCurrentStage).Tip(u"The lines to edit"_qs).Choices([this] {
            FormChoices stages;
            for (size_t i = 0; i < mStages.size(); ++i)
                stages.emplace_back(Text(u"Line %1"_qs).arg(i));
            return stages;
        });
        button({"addButton", "Add"}, [this] { addStage(); });
        // One stage has to remain, because Current() indexes mStages without a check.
        button({"subtractButton", "Remove"}, [this] { subtractButtonAction(); }).EnabledWhen([this] {
            return mStages.size() > 1;
        });
    });
}

// The member pointer selects the field, and Current() is evaluated at each call, so the row
// follows the stage chosen in the menu.
void TGCrosshatchController::AddMeasure(const FormName& name, TGUnitType type, double Stage::*measure)
{
    // Spacing must be above zero because CreateLineHatch() uses it as the length of a line. Angle
    // and offset may also be zero or negative.
    field(
        name, type, [this, measure] { return Current().*measure; },
        [this, measure](double value) { Current().*measure = value; })
        .Live()
        .Accepts([measure](double value) { return measure != &Stage::spacing || value > 0; });
}

void TGCrosshatchController::AddPenButton(const FormName& name, TGAttributeType type)
{
    auto* const button =
        new TGAttributeButton(type, [this, type](qint64 command) { Act([&] { SetPen(type, command); }); });
    custom(name, button, [this, button] { button->setAttributes(Current().pen); });
}

void TGCrosshatchController::addStage()
{
    // Lengths are in points, 72 to the inch. In inches, the stages with index 0, 1 and 2 start at
    // 0, 4.5 and 9 points, so that a new stage does not cover the one before it.
    constexpr double kMillimetre = 72 / 25.4;
    constexpr double kLineWeight = 0.25;
    // Without a drawing, the units of a default TGUnitRecord decide.
    const bool isInches = db() ? db()->EffectiveUnits().IsInches() : TGUnitRecord().IsInches();
    const double spacing = isInches ? 18 : 5 * kMillimetre;
    const double offsetOfEach = isInches ? 4.5 : kMillimetre;
    TGAttributeRec pen;
    pen.SetPenSize(kLineWeight);
    pen.SetPenPattern(kBlackPat());
    // Taken before push_back(), so it is the index of the stage about to be added.
    mCurrentStage = int(mStages.size());
    mStages.push_back({std::numbers::pi / 4, offsetOfEach * mCurrentStage, spacing, pen});
}

void TGCrosshatchController::subtractButtonAction()
{
    // Whichever stage goes, the last one left becomes the current one. This needs at least two
    // stages: with one, the index would become -1.
    mStages.erase(mStages.begin() + mCurrentStage);
    mCurrentStage = int(mStages.size()) - 1;
}

void TGCrosshatchController::SetPen(TGAttributeType type, qint64 command)
{
    // A command minus the first command of its menu is the index in the attribute table, so
    // cmdPenColor + 3 means entry 3. The first pattern command and cmdRemoveDash stand for null
    // instead of an entry. The last branch can assume a dash because AddPenButton() is called with
    // just four types.
    TGAttributeRec& pen = Current().pen;
    const auto entry = [command](const auto& table, qint64 first) {
        return table->GetItem(size_t(command - first));
    };
    if (type == kPenColorAttr)
        pen.SetPenColor(entry(GColorTable(), cmdPenColor));
    else if (type == kPenPatternAttr)
        pen.SetPenPattern(command == cmdPenPattern ? nullptr : entry(GPatternTable(), cmdPenPattern));
    else if (type == kLineWeightAttr)
        pen.SetPenSize(entry(GPenTable(), cmdLineWt)->PenSize());
    else
        pen.SetDash(command == cmdRemoveDash ? nullptr : entry(GDashTable(), cmdFirstDash));
}

TGSharedResource<TGHatchRecord> TGCrosshatchController::CreateLineHatch() const
{
    TGObject group(TGObjectType::grp);
    // One line describes a whole stage: it starts at the offset, runs in the direction of the
    // angle and is as long as the spacing. Offset 4.5 and spacing 18 give a line of 18 points from
    // (4.5, 0).
    for (const Stage& stage : mStages) {
        TGPoint along(stage.spacing, 0);
        along.Rotate(-stage.angle); // v points down
        const TGPoint start(stage.offset, 0);
        TGObject line(TGObjectType::line);
        line.SetAttributes(stage.pen);
        line.SetLine({start, start + along});
        group.GroupList().Append(nullptr, line);
    }
    TGHatchRecord hatch(group);
    hatch.SetHatchType(TGHatchType::hatch);
    return TGSharedResource<TGHatchRecord>(hatch);
}

void TGCrosshatchController::valuesFromDialog()
{
    BMDialogBase::valuesFromDialog();
    // Works on a copy of the table and hands it over whole. The hatch has to go at the end, where
    // lineHatch() looks for it.
    SharedResourceTable<TGHatchRecord> hatches = *GHatchTable();
    hatches.push_back(CreateLineHatch());
    ReplaceEntries(*GHatchTable(), std::move(hatches));
}
