#pragma once

#include "TessagramPro/Feedback/FeedbackTarget.h"

// The handles that tools show on points that can be dragged. Their size on screen follows the preference for
// the handles of selected objects.

enum class HandlePicture { standard, largeStandard, corner, edit, bezierControl, largeBezierControl, center };

/// Used like a function:  DrawStdHndl(env, point),  DrawStdHndl(db, env, point),  DrawStdHndl(tool(), point).
struct HandlePainter
{
    HandlePicture picture;
    HandlePicture zoomedIn = picture; ///< used if UseLargeHandle() is true

    void operator()(const FeedbackTarget& target, const TGPoint& point) const;
    void operator()(TGPtr<TGDB>, TGStrokeworks* env, const TGPoint& point) const { (*this)(env, point); }
};

inline constexpr HandlePainter DrawStdHndl{HandlePicture::standard};
inline constexpr HandlePainter DrawLrgStdHndl{HandlePicture::largeStandard};
inline constexpr HandlePainter DrawScaledHndl{HandlePicture::standard, HandlePicture::largeStandard};
inline constexpr HandlePainter DrawCornerHndl{HandlePicture::corner};
inline constexpr HandlePainter DrawLrgCornerHndl = DrawCornerHndl;
inline constexpr HandlePainter DrawScaledCornerHndl = DrawCornerHndl;
inline constexpr HandlePainter DrawEditHandle{HandlePicture::edit};
inline constexpr HandlePainter DrawBezCtlHndl{HandlePicture::bezierControl};
inline constexpr HandlePainter DrawLrgBezCtlHndl{HandlePicture::largeBezierControl};
inline constexpr HandlePainter DrawScaledBezCtlHndl{HandlePicture::bezierControl,
                                                    HandlePicture::largeBezierControl};
inline constexpr HandlePainter DrawCenterHndl{HandlePicture::center};

/// The size is in screen units.
void PaintSquare(const FeedbackTarget& target, const TGPoint& center, double halfSize,
                 const Platform::Color& color);

/// True from a zoom of 6.
bool UseLargeHandle(TGPtr<TGDB> db);

// These return the area in which a handle is hit, in drawing coordinates: 1, 1.5, 2 and 3 times the standard
// handle. The scaled areas are twice as large if large handles are used.

void CalcHndlR(TGPtr<TGDB> db, TGRect& rect, const TGPoint& point);
void CalcBigHndl(TGPtr<TGDB> db, TGRect& rect, const TGPoint& point);
void CalcLrgStdHndl(TGPtr<TGDB> db, TGRect& rect, const TGPoint& point);
void CalcLrgHndl(TGPtr<TGDB> db, TGRect& rect, const TGPoint& point);
void CalcScaledHndl(TGPtr<TGDB> db, TGRect& rect, const TGPoint& point);
void CalcScaledBigHndl(TGPtr<TGDB> db, TGRect& rect, const TGPoint& point);

/// Whether the click hits the standard handle. Only then does `hitIndex` become `index`.
bool IsGoodPolyHandle(TGPtr<TGDB> db, const TGPoint& click, const TGPoint& handle, short index,
                      short& hitIndex);

enum aHdlType : int { kNoHdl = 0, kNodeHdl = 1, kControlHdl = 2 };

/// One handle of a path that is edited node by node.
class EditHandleRec
{
public:
    EditHandleRec() = default;
    EditHandleRec(aHdlType type, bool selected) : mType(type), mSelected(selected) {}

    void Set(aHdlType type, bool selected) { *this = {type, selected}; }
    aHdlType HType() const { return mType; }
    void SetHType(aHdlType type) { mType = type; }
    bool Selected() const { return mSelected; }
    void Select() { mSelected = true; }
    void DeSelect() { mSelected = false; }

    // All three draw nodes. The first draws control points if `showControls` is true or the point is
    // selected, the second always, and the third never.
    void DrawBezHdl(TGPtr<TGDB> db, TGStrokeworks* env, const TGPoint& point, bool showControls) const;
    void DrawNodeHdl(TGPtr<TGDB> db, TGStrokeworks* env, const TGPoint& point) const;
    void DrawPolyHdl(TGPtr<TGDB> db, TGStrokeworks* env, const TGPoint& point) const;

private:
    aHdlType mType = kNoHdl;
    bool mSelected = false;
};
