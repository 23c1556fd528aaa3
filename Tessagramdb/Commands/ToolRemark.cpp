#include "Tessagramdb/Commands/ToolRemark.h"

#include "Platform/NotificationCenter.h"

namespace {

QString gRemark;

} // namespace

void SayInStrip(const QString& remark)
{
    if (remark == gRemark)
        return;
    gRemark = remark;
    Platform::NotificationCenter::Default().Post(kToolRemarkDidChangeNotification);
}

const QString& ToolRemark()
{
    return gRemark;
}
