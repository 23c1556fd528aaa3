/*
 * Writes labeled values to the log, one line per call. QPointF values are converted to TGPoint and
 * go through ReportPoint, and ReportCGRect goes through ReportNSRect, so a change to either format
 * also changes the lines of its callers.
 */
#include "TessagramPro/Runtime/Reports.h"

#include "QuorCommon/TGLog.h"

void ReportPoint(const QString& label, TGPoint point)
{
    // qUtf8Printable points into a temporary that lasts only until the end of this statement, so
    // it has to stay inside the call.
    TGLog("%s x: %.2f y: %.2f", qUtf8Printable(label), point.h, point.v);
}

void ReportRectLTRB(const QString& label, const TGRect& rect)
{
    TGLog("%s L: %.2f T: %.2f R: %.2f B: %.2f", qUtf8Printable(label), rect.left, rect.top, rect.right,
          rect.bottom);
}

void ReportRectLTWidthHeight(const QString& label, const TGRect& rect)
{
    TGLog("%s L: %.2f T: %.2f width: %.2f height: %.2f", qUtf8Printable(label), rect.left, rect.top,
          rect.Width(), rect.Height());
}

void ReportRectWidthHeight(const QString& label, const TGRect& rect)
{
    TGLog("%s width: %.2f height: %.2f", qUtf8Printable(label), rect.Width(), rect.Height());
}

void ReportNSPoint(const QString& label, const QPointF& point)
{
    ReportPoint(label, point);
}

void ReportCGPoint(const QString& label, const QPointF& point)
{
    ReportPoint(label, point);
}

void ReportNSRect(const QString& label, const QRectF& rect)
{
    // Unlike the fixed two decimals above, %g keeps six significant digits and drops trailing
    // zeros: 12.50 appears as 12.5, and 1234567 as 1.23457e+06.
    TGLog("%s {{%g, %g}, {%g, %g}}", qUtf8Printable(label), rect.x(), rect.y(), rect.width(), rect.height());
}

void ReportCGRect(const QString& label, const QRectF& rect)
{
    ReportNSRect(label, rect);
}

void ReportBool(const QString& label, bool value)
{
    TGLog("%s:%s", qUtf8Printable(label), value ? "TRUE" : "FALSE");
}

void ReportShort(const QString& label, short value)
{
    TGLog("%s:%d", qUtf8Printable(label), value);
}
