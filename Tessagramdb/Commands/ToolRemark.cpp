#include "Tessagramdb/Commands/ToolRemark.h"

#include "Platform/NotificationCenter.h"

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

void EndRemarkOfStep()
{
    if (!gOutlastsEntry)
        Show({}, false);
}

const QString& ToolRemark()
{
    return gRemark;
}
