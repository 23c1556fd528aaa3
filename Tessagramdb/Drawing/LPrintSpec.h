#pragma once

#include "QuorCommon/TGRect.h"
#include "Shimlayer/PrintManager.h"

/// The data for a print job: the paper, the settings, and a session while it is printing. Paper and settings
/// are created when the first session begins, and remain after it has ended. Copies have their own paper and
/// settings, and no session. Errors are logged; GetError() returns that of the job.
class LPrintSpec
{
public:
    LPrintSpec() = default;
    LPrintSpec(const LPrintSpec& other) { *this = other; }
    LPrintSpec& operator=(const LPrintSpec& other);

    /// Ends a session that is already open.
    void BeginSession(const PM::PMPrintSession& session);
    bool IsInSession() const { return mSession != nullptr; }
    void EndSession();
    /// Returns 0 if there is no session.
    PM::Status GetError() const;

    const PM::PMPrintSession& GetPrintSession() const { return mSession; }
    const PM::PMPageFormat& GetPageFormat() const { return mPageFormat; }
    const PM::PMPrintSettings& GetPrintSettings() const { return mPrintSettings; }

    // The paper and the settings as bytes for storing. Setting invalid bytes removes them.
    QByteArray GetFlatPageFormat() const;
    void SetFlatPageFormat(const QByteArray& data);
    QByteArray GetFlatPrintSettings() const;
    void SetFlatPrintSettings(const QByteArray& data);

    /// Does not change the numbers if there are no settings.
    void GetPrintJobParams(quint32& firstPage, quint32& lastPage, quint32& copies) const;
    void SetPrintJobParams(quint32 firstPage, quint32 lastPage, quint32 copies);
    /// The printable area, in points.
    TGRect GetPageRect() const;

private:
    PM::PMPrintSession mSession;
    PM::PMPageFormat mPageFormat;
    PM::PMPrintSettings mPrintSettings;
};

/// Opens a session for the duration of a block.
class StPrintSession
{
public:
    explicit StPrintSession(LPrintSpec& spec);
    ~StPrintSession() { mSpec.EndSession(); }
    StPrintSession(const StPrintSession&) = delete;

private:
    LPrintSpec& mSpec;
};

/// Prints one document in a session, without showing a dialog.
class StPrintContext
{
public:
    explicit StPrintContext(const LPrintSpec& spec);
    ~StPrintContext();
    StPrintContext(const StPrintContext&) = delete;

    void BeginPage();
    /// Null if no page has been started.
    Platform::GraphicsContext* Context() const;
    void EndPage();

private:
    const LPrintSpec& mSpec;
};
