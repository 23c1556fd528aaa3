/*
 * Runs the preview and the final edit through the same virtual Change, so a derived job defines
 * its effect on an object once.
 */
#include "TessagramProTools/Rotate/BaseRotationJob.h"
#include "Tessagramdb/Operations/ChangeSelected.h"

void BaseRotationJob::DrawGhosts(TGStrokeworks* env, SelectionGhosts& ghosts) const
{
    ghosts.Draw(
        env, NumberOfGhosts(), Changing(), [this](long number) { return Placement(number); },
        PlacementFits());
}

bool BaseRotationJob::Transform(TGObjectTestFunction which) const
{
    // The result counts as copy number 1. At angle 0 the test ends here, before ChangeSelected
    // runs.
    return mAngle != 0 && ChangeSelected(mDB, which, [this](TGObject& object) { Change(object, 1); });
}

CopyChange BaseRotationJob::Changing() const
{
    return [this](TGObject& object, long number) { Change(object, number); };
}
