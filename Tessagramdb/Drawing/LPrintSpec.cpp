/*
 * Keeps a page format and print settings, and makes the print calls that use them; a failed call
 * is logged and does not throw. StPrintSession opens a session in the specification, then
 * StPrintContext begins the document and ends it in its destructor. Pages run from BeginPage()
 * through Context() to EndPage(). The session must stay open for as long as the context exists,
 * because each of these steps gets it from the specification.
 */
#include "Tessagramdb/Drawing/LPrintSpec.h"

#include "QuorCommon/TGLog.h"

using namespace PM;

namespace {

// The result allows a caller to make the next step depend on this one. Callers that ignore it just
// get the log entry.
bool Succeeded(Status status, const char* step)
{
    if (status != kNoError)
        TGLogError("%s status: %d", step, status);
    return status == kNoError;
}

// Copies the content, not the pointer, so that later changes to one specification don't show up in
// the other. Null stays null.
template <typename Part>
std::shared_ptr<Part> Copy(const std::shared_ptr<Part>& part)
{
    return part ? std::make_shared<Part>(*part) : nullptr;
}

} // namespace

// An open session is not taken over, and the session of this object stays as it is.
LPrintSpec& LPrintSpec::operator=(const LPrintSpec& other)
{
    mPageFormat = Copy(other.mPageFormat);
    mPrintSettings = Copy(other.mPrintSettings);
    return *this;
}

void LPrintSpec::BeginSession(const PMPrintSession& session)
{
    if (mSession)
        TGLogError("A print session begins inside another one");
    // An existing format is validated for this session. A missing one is created and filled with
    // defaults, but the defaults are skipped if the creation fails. The settings below follow the
    // same rule.
    if (mPageFormat)
        Succeeded(PMSessionValidatePageFormat(session, mPageFormat), "PMSessionValidatePageFormat");
    else if (Succeeded(PMCreatePageFormat(mPageFormat), "PMCreatePageFormat"))
        Succeeded(PMSessionDefaultPageFormat(session, mPageFormat), "PMSessionDefaultPageFormat");
    if (mPrintSettings)
        Succeeded(PMSessionValidatePrintSettings(session, mPrintSettings), "PMSessionValidatePrintSettings");
    else if (Succeeded(PMCreatePrintSettings(mPrintSettings), "PMCreatePrintSettings"))
        Succeeded(PMSessionDefaultPrintSettings(session, mPrintSettings), "PMSessionDefaultPrintSettings");
    // The session is stored even if a step above failed.
    mSession = session;
}

void LPrintSpec::EndSession()
{
    if (!mSession)
        TGLogError("No print session is open");
    mSession.reset();
}

Status LPrintSpec::GetError() const
{
    // Without a session the result is kNoError too, so it does not prove that one is open.
    return mSession ? PMSessionError(mSession) : kNoError;
}

QByteArray LPrintSpec::GetFlatPageFormat() const
{
    QByteArray data;
    // Without a page format the returned array is empty.
    if (mPageFormat)
        Succeeded(PMPageFormatCreateDataRepresentation(mPageFormat, data), "PMFlattenPageFormat");
    return data;
}

void LPrintSpec::SetFlatPageFormat(const QByteArray& data)
{
    // The old format is dropped first. If the data can't be read and no format results, the next
    // BeginSession() creates a default one.
    mPageFormat.reset();
    Succeeded(PMPageFormatCreateWithDataRepresentation(data, mPageFormat), "PMUnflattenPageFormat");
}

QByteArray LPrintSpec::GetFlatPrintSettings() const
{
    QByteArray data;
    if (mPrintSettings)
        Succeeded(PMPrintSettingsCreateDataRepresentation(mPrintSettings, data), "PMFlattenPrintSettings");
    return data;
}

void LPrintSpec::SetFlatPrintSettings(const QByteArray& data)
{
    mPrintSettings.reset();
    Succeeded(PMPrintSettingsCreateWithDataRepresentation(data, mPrintSettings), "PMUnflattenPrintSettings");
}

void LPrintSpec::GetPrintJobParams(quint32& firstPage, quint32& lastPage, quint32& copies) const
{
    // The parameters keep their values if there are no settings, so callers should initialize
    // them.
    if (!mPrintSettings)
        return;
    Succeeded(PMGetFirstPage(mPrintSettings, firstPage), "PMGetFirstPage");
    Succeeded(PMGetLastPage(mPrintSettings, lastPage), "PMGetLastPage");
    Succeeded(PMGetCopies(mPrintSettings, copies), "PMGetCopies");
}

void LPrintSpec::SetPrintJobParams(quint32 firstPage, quint32 lastPage, quint32 copies)
{
    if (!mPrintSettings)
        return;
    // Each value is set on its own: if one call fails, the others are still made.
    Succeeded(PMSetFirstPage(mPrintSettings, firstPage), "PMSetFirstPage");
    Succeeded(PMSetLastPage(mPrintSettings, lastPage), "PMSetLastPage");
    Succeeded(PMSetCopies(mPrintSettings, copies), "PMSetCopies");
}

TGRect LPrintSpec::GetPageRect() const
{
    QRectF rect;
    // Without a page format the empty rectangle is returned.
    if (mPageFormat)
        Succeeded(PMGetAdjustedPageRect(mPageFormat, rect), "PMGetAdjustedPageRect");
    return rect;
}

StPrintSession::StPrintSession(LPrintSpec& spec) : mSpec(spec)
{
    PMPrintSession session;
    // If no session can be created, the object still exists, but the specification gets no new
    // session.
    if (Succeeded(PMCreateSession(session), "PMCreateSession"))
        spec.BeginSession(session);
}

StPrintContext::StPrintContext(const LPrintSpec& spec) : mSpec(spec)
{
    Succeeded(
        PMSessionBeginDocumentNoDialog(spec.GetPrintSession(), spec.GetPrintSettings(), spec.GetPageFormat()),
        "PMSessionBeginDocument");
}

StPrintContext::~StPrintContext()
{
    Succeeded(PMSessionEndDocumentNoDialog(mSpec.GetPrintSession()), "PMSessionEndDocument");
}

void StPrintContext::BeginPage()
{
    Succeeded(PMSessionBeginPageNoDialog(mSpec.GetPrintSession(), mSpec.GetPageFormat()),
              "PMSessionBeginPage");
}

Platform::GraphicsContext* StPrintContext::Context() const
{
    // Starts as null, so that a failed call that sets nothing returns null. Callers must check for
    // this before they draw.
    Platform::GraphicsContext* context = nullptr;
    Succeeded(PMSessionGetGraphicsContext(mSpec.GetPrintSession(), context), "PMSessionGetGraphicsContext");
    return context;
}

void StPrintContext::EndPage()
{
    Succeeded(PMSessionEndPageNoDialog(mSpec.GetPrintSession()), "PMSessionEndPage");
}
