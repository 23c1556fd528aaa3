#include "Tessagramdb/Commands/ToolRemark.h"

#include "Platform/NotificationCenter.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"

namespace {

QString gRemark;
bool gOutlastsEntry = false;

void Show(const QString& remark, bool outlastsEntry)
{
    gOutlastsEntry = outlastsEntry;
    if (remark == gRemark)
        return;
    gRemark = remark;
    Platform::NotificationCenter::Default().Post(kToolRemarkDidChangeNotification);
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

void PutToolDownByQuickClick()
{
    ResetPalette(false);
    SayUntilNextPress(u"A quick click puts the tool down. Press a little longer, or turn that off in "
                      "Preferences ▸ Tool"_qs);
}

void PutToolDownByShiftClick()
{
    ResetPalette(false);
    SayUntilNextPress(u"Shift at the first press puts the tool down: press, then Shift"_qs);
}
