/*
 * Writes a view to a stream and reads it back, in one of two layouts chosen by the stream's
 * version, so the order of fields in Get() must mirror Put().
 */
#include "Tessagramdb/DB/ViewRec.h"

#include "BMUtilities/TGStreamBase.h"

namespace {

constexpr qint64 kFirstVersionWithFocusRect = 73;

}

void ViewRec::Put(TGStreamBase& stream) const
{
    if (stream.streamVersion >= kFirstVersionWithFocusRect) {
        stream.PutQString(mName);
        stream.PutTGRect(mFocusRect);
        stream.PutDouble(mZoom);
        stream.PutTGPoint(mOrigin);
    } else {
        stream.PutDouble(mZoom);
        stream.PutSPoint(mOrigin);
        stream.PutPStr(mName);
    }
}

void ViewRec::Get(TGStreamBase& stream)
{
    if (stream.streamVersion >= kFirstVersionWithFocusRect) {
        mName = stream.GetQString();
        mFocusRect = stream.GetTGRect();
        mZoom = stream.GetDouble();
        mOrigin = stream.GetTGPoint();
    } else {
        mZoom = stream.GetDouble();
        mOrigin = stream.GetSPoint();
        mName = stream.GetPStr();
        // The old layout lacks this rectangle, so one from earlier use must be cleared.
        mFocusRect = {};
    }
}
