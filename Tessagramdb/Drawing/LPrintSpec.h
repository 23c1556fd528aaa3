#pragma once

#include "QuorCommon/TGRect.h"
#include "Shimlayer/PrintManager.h"

/// What a print job needs: the paper, the settings, and a session while it prints. Paper and settings exist
/// once a session has begun, and outlive it. Copies have their own and no session. What goes wrong is logged,
/// and GetError tells of the job.
class LPrintSpec
{
public:
    LPrintSpec() = default;
    LPrintSpec(const LPrintSpec& other) { *this = other; }
    LPrintSpec& operator=(const LPrintSpec& other);

    /// Replaces a session that is open.
    void BeginSession(const PM::PMPrintSession& session);
    bool IsInSession() const { return mSession != nullptr; }
    void EndSession();
    /// 0 without a session.
    PM::Status GetError() const;

    const PM::PMPrintSession& GetPrintSession() const { return mSession; }
    const PM::PMPageFormat& GetPageFormat() const { return mPageFormat; }
    const PM::PMPrintSettings& GetPrintSettings() const { return mPrintSettings; }

    // As bytes, to be stored. Bytes that cannot be read leave none.
    QByteArray GetFlatPageFormat() const;
    void SetFlatPageFormat(const QByteArray& data);
    QByteArray GetFlatPrintSettings() const;
    void SetFlatPrintSettings(const QByteArray& data);

    /// Without settings the numbers stay as they are.
    void GetPrintJobParams(quint32& firstPage, quint32& lastPage, quint32& copies) const;
    void SetPrintJobParams(quint32 firstPage, quint32 lastPage, quint32 copies);
    /// Where the printer can print, in points.
    TGRect GetPageRect() const;

private:
    PM::PMPrintSession mSession;
    PM::PMPageFormat mPageFormat;
    PM::PMPrintSettings mPrintSettings;
};

/// A session for a block.
class StPrintSession
{
public:
    explicit StPrintSession(LPrintSpec& spec);
    ~StPrintSession() { mSpec.EndSession(); }
    StPrintSession(const StPrintSession&) = delete;

private:
    LPrintSpec& mSpec;
};

/// One document, printed in a session without a dialog.
class StPrintContext
{
public:
    explicit StPrintContext(const LPrintSpec& spec);
    ~StPrintContext();
    StPrintContext(const StPrintContext&) = delete;

    void BeginPage();
    /// Null between pages.
    Platform::GraphicsContext* Context() const;
    void EndPage();

private:
    const LPrintSpec& mSpec;
};
