// The program only calls PrintCropMarks(). It prints with Platform/PrintInfo.

#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Drawing/LPrintSpec.h"

#include <optional>

class TGDB;
class TGStrokeworks;

/// The print job of a drawing. Initially in landscape orientation and at full size.
class LTGPrintSpec : public LPrintSpec
{
public:
    LTGPrintSpec();

    double Scale() const;
    void SetScale(double scale);
    Platform::PageFormat::Orientation Orientation() const;
    void SetOrientation(Platform::PageFormat::Orientation orientation);
    void SetJobName(const QString& name);

    /// The resolution at which the program draws, in dots per inch.
    double ApplicationResolution() const { return mResolution; }
    void SetApplicationResolution(double resolution) { mResolution = resolution; }
    /// Pages are drawn as lines and curves, so the resolution of the printer does not matter.
    double MaxPrintDPI() const { return 72; }
    void SetApplicationPrintingResolution() { SetApplicationResolution(MaxPrintDPI()); }
    /// Always false, since PostScript output is not supported.
    bool SetPSPrinting() const { return false; }
    /// The number of dots per point.
    double PrintScale() const { return mResolution / 72; }

    // The printable area and the whole paper, in dots or (TG) in points.
    TGRect PageRect() const { return PageRectTG() * PrintScale(); }
    TGRect PaperRect() const { return PaperRectTG() * PrintScale(); }
    TGRect PageRectTG() const { return GetPageRect(); }
    TGRect PaperRectTG() const;

    bool CropMarks() const { return mCropMarks; }
    void SetCropMarks(bool on) { mCropMarks = on; }
    bool DateStamp() const { return mDateStamp; }
    void SetDateStamp(bool on) { mDateStamp = on; }
    /// The space for crop marks on each side, in dots.
    TGPoint Margin() const;

    /// These clip to the page. The second only does so if there is a margin.
    void FocusPage(TGStrokeworks* env) const;
    void FocusImageArea(TGStrokeworks* env) const;
    /// Does not clip, since the marks in the margins can extend to the edge of the printable area.
    void FocusMargins(TGStrokeworks*) const {}

private:
    double mResolution = 144;
    bool mCropMarks = false;
    bool mDateStamp = false;
};

/// Opens a session for the duration of a block, unless one is already open. That one remains open after the
/// block.
class StPrintSessionIfNotInSession
{
public:
    explicit StPrintSessionIfNotInSession(LPrintSpec& spec);

private:
    std::optional<StPrintSession> mSession;
};

/// Draws two lines with the current pen at each corner of the drawing, to show where to cut the paper. They
/// are half an inch long on paper when the drawing is printed at this scale.
void PrintCropMarks(TGStrokeworks* env, TGPtr<TGDB> db, double scale = 1);

// These draw nothing: there are no registration marks, and the date is printed by the view that prints the
// drawing.
inline void PrintRegistratMarks(TGStrokeworks*, TGPtr<TGDB>) {}
inline void PrintDateStamp(TGStrokeworks*, TGPtr<TGDB>) {}
