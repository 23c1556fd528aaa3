// Of this the program calls PrintCropMarks alone: it prints by Platform/PrintInfo.

#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Drawing/LPrintSpec.h"

#include <optional>

class TGDB;
class TGStrokeworks;

/// The print job of a drawing. New ones lie in landscape at full size.
class LTGPrintSpec : public LPrintSpec
{
public:
    LTGPrintSpec();

    double Scale() const;
    void SetScale(double scale);
    Platform::PageFormat::Orientation Orientation() const;
    void SetOrientation(Platform::PageFormat::Orientation orientation);
    void SetJobName(const QString& name);

    /// Dots per inch that the program draws with.
    double ApplicationResolution() const { return mResolution; }
    void SetApplicationResolution(double resolution) { mResolution = resolution; }
    /// Pages are drawn as lines and curves, so the printer's own dots do not matter.
    double MaxPrintDPI() const { return 72; }
    void SetApplicationPrintingResolution() { SetApplicationResolution(MaxPrintDPI()); }
    /// False: PostScript is never written.
    bool SetPSPrinting() const { return false; }
    /// Dots in a point.
    double PrintScale() const { return mResolution / 72; }

    // What the printer reaches, and the whole sheet: in dots, and in points.
    TGRect PageRect() const { return PageRectTG() * PrintScale(); }
    TGRect PaperRect() const { return PaperRectTG() * PrintScale(); }
    TGRect PageRectTG() const { return GetPageRect(); }
    TGRect PaperRectTG() const;

    bool CropMarks() const { return mCropMarks; }
    void SetCropMarks(bool on) { mCropMarks = on; }
    bool DateStamp() const { return mDateStamp; }
    void SetDateStamp(bool on) { mDateStamp = on; }
    /// Kept free for crop marks on each side, in dots.
    TGPoint Margin() const;

    /// Clips to the page; the second only when there is a margin.
    void FocusPage(TGStrokeworks* env) const;
    void FocusImageArea(TGStrokeworks* env) const;
    /// Leaves the clip as it is: the marks in the margins may reach wherever the printer does.
    void FocusMargins(TGStrokeworks*) const {}

private:
    double mResolution = 144;
    bool mCropMarks = false;
    bool mDateStamp = false;
};

/// A session for a block, unless one is open already: that one goes on after the block.
class StPrintSessionIfNotInSession
{
public:
    explicit StPrintSessionIfNotInSession(LPrintSpec& spec);

private:
    std::optional<StPrintSession> mSession;
};

/// With the pen of now: two strokes at each corner of the drawing, where its sheet is to be cut.
void PrintCropMarks(TGStrokeworks* env, TGPtr<TGDB> db);

// These draw nothing: a sheet has no registration marks, and its date is printed by the view that prints it.
inline void PrintRegistratMarks(TGStrokeworks*, TGPtr<TGDB>) {}
inline void PrintDateStamp(TGStrokeworks*, TGPtr<TGDB>) {}
