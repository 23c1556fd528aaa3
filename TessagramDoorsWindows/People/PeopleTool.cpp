#include "TessagramDoorsWindows/People/PeopleTool.h"

#include "TessagramDoorsWindows/People/PeopleData.h"
#include "TessagramDoorsWindows/People/PeopleJob.h"
#include "TessagramDoorsWindows/People/PeopleToolDialog.h"
#include "TessagramPro/Docks/ToolDock.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/TickleJob.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Tools/Points/BasicPointDraw.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

PeopleChance& NextChance()
{
    static PeopleChance chance = PeopleChance::Random();
    return chance;
}

TGObject NextPerson(TGPtr<TGDB> db, TGPoint point)
{
    return PeopleJob(db, GetPeopleData(), gPeople, NextChance()).CreatePerson(point);
}

void MoveOnToNextPerson()
{
    NextChance() = PeopleChance::Random();
    if (gPeople.CurrentPersonIndex() < LastPersonIndex(GetPeopleData(), gPeople.TheChoice))
        return gPeople.SetPersonIndex(short(gPeople.CurrentPersonIndex() + 1));
    gPeople.AdvancePersonChoice();
    gPeople.SetPersonIndex(0);
}

class PeoplePtDraw : public BasicPointDraw
{
public:
    using BasicPointDraw::BasicPointDraw;

private:
    /// In the attributes of its style, not in those of the tool.
    void InitOurObject() override
    {
        mOurObject = NextPerson(mDB, mFirstPt);
        mObjPt = mFirstPt;
    }
};

struct PeopleBtnDock : ToolDock
{
    PeopleBtnDock() : ToolDock({Gear(DoPeopleToolDialog)}) {}
};

bool DrawPeopleTool(TGPtr<TGDB> db, TGPoint click)
{
    if (!PeoplePtDraw(db).ToolDraw(click))
        return false;
    MoveOnToNextPerson();
    return true;
}

void UpDatePeopleTool(TGPtr<TGDB> db, bool active)
{
    TickleJob job(db, active);
    if (!active)
        return job.ClearDrawing();
    if (const ModKeys keys = GetModKeys(); keys != kNoModKeys && keys != kOptionOnly && keys != kCommandOnly)
        return job.CleanUpDrawing();
    job.Show([&](TGStrokeworks* env) { DrawObj(db, env, NextPerson(db, db->SnappedPt()), kNormalDraw); });
}

void ActivatePeopleTool(bool activating)
{
    ActivateANormalStyleTool(activating);
}

} // namespace

const ToolProcedures kPeopleTool{.draw = DrawPeopleTool,
                                 .activate = ActivatePeopleTool,
                                 .options = DoPeopleToolDialog,
                                 .hover = UpDatePeopleTool,
                                 .dock = MakeDock<PeopleBtnDock>};
