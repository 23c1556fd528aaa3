// Nothing in the program calls this.

#pragma once

#include "QuorCommon/TGRect.h"

#include <QString>

// Each writes one line to the log: the label, then the value.

void ReportPoint(const QString& label, TGPoint point);
void ReportRectLTRB(const QString& label, const TGRect& rect);
void ReportRectLTWidthHeight(const QString& label, const TGRect& rect);
void ReportRectWidthHeight(const QString& label, const TGRect& rect);
void ReportNSPoint(const QString& label, const QPointF& point);
void ReportCGPoint(const QString& label, const QPointF& point);
void ReportNSRect(const QString& label, const QRectF& rect);
void ReportCGRect(const QString& label, const QRectF& rect);
void ReportBool(const QString& label, bool value);
void ReportShort(const QString& label, short value);
