#include "Tessagramdb/Commands/ToolRemark.h"

#include "BMUtilities/NumberStrings.h"
#include "Platform/NotificationCenter.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Layers/TGLayer.h"

#include <algorithm>

namespace {

QString gRemark;
QString gRemarkOfScale;
bool gOutlastsEntry = false;

void Change(QString& remark, const QString& to)
{
    if (remark == to)
        return;
    remark = to;
    Platform::NotificationCenter::Default().Post(kToolRemarkDidChangeNotification);
}

void Show(const QString& remark, bool outlastsEntry)
{
    gOutlastsEntry = outlastsEntry;
    Change(gRemark, remark);
}

} // namespace

void SayInStrip(const QString& remark)
{
    Show(remark, false);
}

void SayUntilNextPress(const QString& remark)
{
    Show(remark, true);
}

QString RemarkOfLastPress()
{
    return gOutlastsEntry ? gRemark : QString();
}

const QString& ToolRemark()
{
    return gRemark;
}

void ToolStepDidChange()
{
    if (!gOutlastsEntry)
        Show({}, false);
    Platform::NotificationCenter::Default().Post(kToolStepDidChangeNotification);
}

void SayWhichScaleCounts(const TGDB& db, double scale)
{
    const bool isInQuestion = std::ranges::any_of(*db.Layers(), [scale](const auto& layer) {
        return layer->Visible() && layer->EffectiveScale() != scale;
    });
    Change(gRemarkOfScale, isInQuestion ? u"Measured at "_qs + ScaleAsRatio(scale) : QString());
}

void SayWhichScaleCounts(const TGDB& db)
{
    SayWhichScaleCounts(db, db.EffectiveScale());
}

void EndRemarkOfScale()
{
    Change(gRemarkOfScale, {});
}

const QString& RemarkOfScale()
{
    return gRemarkOfScale;
}

void PutToolDownByQuickClick()
{
    ResetPalette(false);
    SayUntilNextPress(u"A quick click puts the tool down. Press a little longer, or turn that off in "
                      "Preferences ▸ Tool"_qs);
}

void PutToolDownByShiftClick()
{
    ResetPalette(false);
    SayUntilNextPress(u"Shift at the first press puts the tool down. Hold it after the press"_qs);
}
