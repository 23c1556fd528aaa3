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

/// Step-by-step printing: a session, its document and its pages. Each function returns a status, which is 0
/// on success, and never throws. Objects are shared pointers, so the last copy releases them. A null object
/// is reported as an error.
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

// The scale is in percent.
Status PMGetScale(const PMPageFormat& format, double& percent);
Status PMSetScale(const PMPageFormat& format, double percent);
Status PMSetOrientation(const PMPageFormat& format, quint16 orientation);
/// The paper and its printable area in scaled units. The origin is the top left corner of the printable area.
Status PMGetAdjustedPaperRect(const PMPageFormat& format, QRectF& rect);
Status PMGetAdjustedPageRect(const PMPageFormat& format, QRectF& rect);

Status PMPrintSettingsSetJobName(const PMPrintSettings& settings, const QString& name);
Status PMGetFirstPage(const PMPrintSettings& settings, quint32& page);
Status PMSetFirstPage(const PMPrintSettings& settings, quint32 page);
Status PMGetLastPage(const PMPrintSettings& settings, quint32& page);
Status PMSetLastPage(const PMPrintSettings& settings, quint32 page);
Status PMGetCopies(const PMPrintSettings& settings, quint32& copies);
Status PMSetCopies(const PMPrintSettings& settings, quint32 copies);

/// The defaults of the user's printer, or fixed ones if there is none.
Status PMSessionDefaultPageFormat(const PMPrintSession& session, const PMPageFormat& format);
Status PMSessionDefaultPrintSettings(const PMPrintSession& session, const PMPrintSettings& settings);
/// These replace invalid values by defaults, and then set `changed`.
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
/// Without a format, the page uses that of the previous page.
Status PMSessionBeginPageNoDialog(const PMPrintSession& session, const PMPageFormat& format = nullptr);
/// The context of the current page. Its origin and units are those of the adjusted rectangles, and y
/// increases downward.
Status PMSessionGetGraphicsContext(const PMPrintSession& session, Platform::GraphicsContext*& context);
Status PMSessionEndPageNoDialog(const PMPrintSession& session);
Status PMSessionEndDocumentNoDialog(const PMPrintSession& session);
/// The first error since the document began.
Status PMSessionError(const PMPrintSession& session);

/// Runs the call. Exceptions are logged, and kGeneralError is returned.
Status Guarded(const char* signature, const std::function<Status()>& call);

} // namespace PM
