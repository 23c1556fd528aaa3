#include "Tessagram/Dialogs/TGCrosshatchController.h"

#include "QuorCommon/TGLine.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Controls/TGAttributeButton.h"
#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagramdb/Attributes/SharedResourceTable.h"
#include "Tessagramdb/Attributes/TGAttributeTables.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QPainter>

#include <numbers>

namespace {

/// The hatch on paper.
class TGCrosshatchView : public QWidget
{
public:
    TGCrosshatchView() { setMinimumSize(240, 140); }

    void setHatchObject(const TGSharedResource<TGHatchRecord>& hatch)
    {
        mHatch = hatch;
        update();
    }

protected:
    void paintEvent(QPaintEvent*) override
    {
        const TGRect bounds(TGPoint(0, 0), TGPoint(width(), height()));
        TGObject area = SampleRectangle(bounds);
        area.SetHatch(mHatch);
        QPainter painter(this);
        painter.fillRect(rect(), Qt::white);
        painter.drawImage(0, 0, CreateSampleImage(bounds, [&](TGStrokeworks* env) { DrawItem(env, &area); }));
        painter.setPen(Qt::black);
        painter.drawRect(rect().adjusted(0, 0, -1, -1));
    }

private:
    TGSharedResource<TGHatchRecord> mHatch;
};

void lineHatch(TGDrawingDocument& document)
{
    TGCrosshatchController(document.DB()).runModal();
}

const Commands kCommands{{cmdCreateLineHatch, lineHatch}};

} // namespace

TGCrosshatchController::TGCrosshatchController(TGPtr<TGDB> db)
    : BMDialogBase(u"TGCrosshatchController"_qs, u"New Line Hatch"_qs)
{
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
    auto* const view = new TGCrosshatchView;
    custom({"crosshatchView", "Preview:"}, view, [this, view] { view->setHatchObject(CreateLineHatch()); });
}

void TGCrosshatchController::AddStageRow()
{
    line({"stages", "Lines:"}, [this] {
        choice("stageMenu", {}, mCurrentStage).Tip(u"The lines that are edited"_qs).Choices([this] {
            FormChoices stages;
            for (size_t i = 0; i < mStages.size(); ++i)
                stages.emplace_back(Text(u"Line %1"_qs).arg(i));
            return stages;
        });
        button({"addButton", "Add"}, [this] { addStage(); });
        button({"subtractButton", "Remove"}, [this] { subtractButtonAction(); }).EnabledWhen([this] {
            return mStages.size() > 1;
        });
    });
}

void TGCrosshatchController::AddMeasure(const FormName& name, TGUnitType type, double Stage::*measure)
{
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
    constexpr double kSpacing = 18;
    constexpr double kOffsetOfEach = 4.5;
    constexpr double kLineWeight = 0.25;
    TGAttributeRec pen;
    pen.SetPenSize(kLineWeight);
    pen.SetPenPattern(kBlackPat());
    mCurrentStage = int(mStages.size());
    mStages.push_back({std::numbers::pi / 4, kOffsetOfEach * mCurrentStage, kSpacing, pen});
}

void TGCrosshatchController::subtractButtonAction()
{
    mStages.erase(mStages.begin() + mCurrentStage);
    mCurrentStage = int(mStages.size()) - 1;
}

void TGCrosshatchController::SetPen(TGAttributeType type, qint64 command)
{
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
    for (const Stage& stage : mStages) {
        TGPoint along(stage.spacing, 0);
        along.Rotate(stage.angle);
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
    GHatchTable()->push_back(CreateLineHatch());
    if (db() && !TGUserDefaults::UseGlobalSettings())
        db()->NoteChange();
}
