/*
 * Places a figure at each click and steps through the figures and groups. The preview and the
 * click both build their figure with NextPerson from gPeople and NextChance, so what is placed
 * looks like what was shown. Only after a successful placement does MoveOnToNextPerson change
 * these two.
 */
#include "TessagramDoorsWindows/People/PeopleData.h"
#include "TessagramDoorsWindows/People/PeopleJob.h"
#include "TessagramDoorsWindows/People/PeopleToolDialog.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Runtime/BasicPointDraw.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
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
    // After figure 12 of group 3, the last of its 13, comes figure 0 of group 4. A group without
    // figures has the last index -1 and is left at once.
    if (gPeople.CurrentPersonIndex() < LastPersonIndex(GetPeopleData(), gPeople.TheChoice))
        return gPeople.SetPersonIndex(short(gPeople.CurrentPersonIndex() + 1));
    // Has to come before SetPersonIndex, which sets the index of the group that is current by
    // then.
    gPeople.AdvancePersonChoice();
    gPeople.SetPersonIndex(0);
}

class PeoplePtDraw : public BasicPointDraw
{
public:
    using BasicPointDraw::BasicPointDraw;

private:
    /// Uses the attributes of the figure's style, not those of the tool.
    void InitOurObject() override
    {
        mOurObject = NextPerson(mDB, mFirstPt);
        mObjPt = mFirstPt;
    }
};

bool DrawPeopleTool(TGPtr<TGDB> db, TGPoint click)
{
    // If nothing was placed, the same figure and random choices remain for the next click.
    if (!PeoplePtDraw(db).ToolDraw(click))
        return false;
    MoveOnToNextPerson();
    return true;
}

const StoredSetting kPeople("People", gPeople);

/// Each click places a figure and chooses the next one, which is shown at the pointer.
const ProceduralTool kPeopleTool({
    .id = kPeopleToolID,
    .press = DrawPeopleTool,
    .style = &gNormalLineToolNum,
    .givesStyleBack = true,
    .preview = [](TGPtr<TGDB> db,
                  TGStrokeworks* env) { DrawObj(db, env, NextPerson(db, db->SnappedPt()), kNormalDraw); },
    .dialog = DoPeopleToolDialog,
});

} // namespace
