#pragma once

#include "Platform/PrintInfo.h"

#include <QByteArray>
#include <QRectF>
#include <QString>

#include <functional>
#include <memory>

namespace Platform {
class GraphicsContext;
}

/// Print jobs in steps: a session, its document, its pages. Each function returns a status, 0 when all went
/// well, and never throws. Objects are shared: a copy of the pointer keeps them, and the last one to go
/// releases them. None of the functions takes a null object; they report it as an error.
namespace PM {

class PrintSession;
using PMPageFormat = std::shared_ptr<Platform::PageFormat>;
using PMPrintSettings = std::shared_ptr<Platform::PrintSettings>;
using PMPrintSession = std::shared_ptr<PrintSession>;

using Status = qint32;
inline constexpr Status kNoError = 0;
inline constexpr Status kGeneralError = -30870;

Status PMCreatePageFormat(PMPageFormat& format);
Status PMCreatePrintSettings(PMPrintSettings& settings);
Status PMCreateSession(PMPrintSession& session);

// Scale is in per cent.
Status PMGetScale(const PMPageFormat& format, double& percent);
Status PMSetScale(const PMPageFormat& format, double percent);
Status PMSetOrientation(const PMPageFormat& format, quint16 orientation);
/// Paper and printable area in the units that the scale makes, from the top left corner of the printable
/// area.
Status PMGetAdjustedPaperRect(const PMPageFormat& format, QRectF& rect);
Status PMGetAdjustedPageRect(const PMPageFormat& format, QRectF& rect);

Status PMPrintSettingsSetJobName(const PMPrintSettings& settings, const QString& name);
Status PMGetFirstPage(const PMPrintSettings& settings, quint32& page);
Status PMSetFirstPage(const PMPrintSettings& settings, quint32 page);
Status PMGetLastPage(const PMPrintSettings& settings, quint32& page);
Status PMSetLastPage(const PMPrintSettings& settings, quint32 page);
Status PMGetCopies(const PMPrintSettings& settings, quint32& copies);
Status PMSetCopies(const PMPrintSettings& settings, quint32 copies);

/// The defaults of the user's printer, or fixed ones where there is none.
Status PMSessionDefaultPageFormat(const PMPrintSession& session, const PMPageFormat& format);
Status PMSessionDefaultPrintSettings(const PMPrintSession& session, const PMPrintSettings& settings);
/// Put defaults in place of what no printer can do, and say so.
Status PMSessionValidatePageFormat(const PMPrintSession& session, const PMPageFormat& format,
                                   bool* changed = nullptr);
Status PMSessionValidatePrintSettings(const PMPrintSession& session, const PMPrintSettings& settings,
                                      bool* changed = nullptr);

Status PMPageFormatCreateDataRepresentation(const PMPageFormat& format, QByteArray& data);
Status PMPageFormatCreateWithDataRepresentation(const QByteArray& data, PMPageFormat& format);
Status PMPrintSettingsCreateDataRepresentation(const PMPrintSettings& settings, QByteArray& data);
Status PMPrintSettingsCreateWithDataRepresentation(const QByteArray& data, PMPrintSettings& settings);

Status PMSessionBeginDocumentNoDialog(const PMPrintSession& session, const PMPrintSettings& settings,
                                      const PMPageFormat& format);
/// Without a format of its own the page has that of the page before.
Status PMSessionBeginPageNoDialog(const PMPrintSession& session, const PMPageFormat& format = nullptr);
/// The context of the page that has begun: origin and units are those of the adjusted rectangles, y grows
/// downwards.
Status PMSessionGetGraphicsContext(const PMPrintSession& session, Platform::GraphicsContext*& context);
Status PMSessionEndPageNoDialog(const PMPrintSession& session);
Status PMSessionEndDocumentNoDialog(const PMPrintSession& session);
/// What went wrong first since the document began.
Status PMSessionError(const PMPrintSession& session);

/// Runs the call; what it throws is logged and becomes kGeneralError.
Status Guarded(const char* signature, const std::function<Status()>& call);

} // namespace PM
