#pragma once

#include "TessagramPro/Feedback/SelectionGhosts.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Tools/TransformPoints/StretchRec.h"
#include "TessagramPro/Typing/FernEdit.h"

#include <QCursor>

class FernBitmapMapper;

/// One use of a tool that transforms the points in an area, from the moment when the area is closed. Ants
/// march round the points until the user presses; with Shift a drag adds points, with Option too it takes
/// some away. A subclass gives TransformPt and TransformWholeObj, and its gesture in Pressed, where it calls
/// DrawGhosts and Place.
class PointTransform : public BaseTool, public aStretchRec
{
public:
    PointTransform(TGPtr<TGDB> db, const TGObject& area, bool selectedOnly);

    /// True when nothing was placed.
    bool MarchingAntsLoop();
    bool ToolDraw(TGPoint) final { return !MarchingAntsLoop(); }
    bool KeepFinishedWork() override;

protected:
    enum class Next { goOn, done };

    // What a tool makes of the loop. mPointer and mUnsnapped are up to date in all of these.

    /// The points are gathered.
    virtual Next Began() { return Next::goOn; }
    /// The user has added or removed points, and some are left.
    virtual Next AreaChanged() { return Next::goOn; }
    /// The button is still down, and mPressTime is ready for TrackTwoPhases. Afterwards the picture is drawn
    /// anew.
    virtual Next Pressed(bool withOption) = 0;
    /// The user asks for the edit bar.
    virtual Next Tabbed() { return Next::goOn; }
    virtual Next KeyTyped(const Platform::Event&) { return Next::goOn; }
    /// Enter ends the loop. Escape ends it without a word.
    virtual void Entered() {}

    /// There are objects that can only be moved, turned and scaled; the strip then names them.
    virtual bool BendsShapes() const { return false; }
    virtual QCursor GhostCursor(bool withOption) const = 0;
    /// Writes the read-out for a pointer that has moved.
    virtual void ShowPointerInfo();
    /// Whether a transformation stands, nudged, bent or typed, and has only to be placed. Then it is set.
    virtual bool HasFinished() { return false; }
    bool StandsTyped() const { return mStandsTyped; }
    /// False once a transformation is under way: the points are settled, and DrawAnts is not repeated.
    virtual bool IsSelecting() const { return true; }
    /// The whole picture between gestures: the ants, the points, and UpdateMoreStuff.
    virtual void DrawAnts(TGStrokeworks* env);
    virtual void UpdateMoreStuff(TGStrokeworks*) {}

    // For the gestures

    /// Where the present transformation would put the objects: as outlines, or as they look.
    void DrawGhosts(TGStrokeworks* env, bool asObjects = false);
    bool SnapToOurList(TGPoint& point) const;
    /// Runs the edit bar. `take` makes the transformation of what is typed; it counts as soon as it stands
    /// there.
    bool Type(FernEdit& edit, const std::function<void()>& take, const std::function<bool()>& run);
    /// Applies the present transformation, unless the user has escaped.
    Next Place();
    /// For TransformBitmap, where pixels have to follow: a ghost is only the bitmap's outline.
    void MapBitmap(TGObject& bitmap, bool final, FernBitmapMapper& mapper) const;

    TGPoint mPointer;
    TGPoint mUnsnapped;

private:
    Next Pass();
    Next HandlePress();
    void TickleGhostCursor() const;
    bool Gather();
    void SayWhatStays();
    bool SelectMoreVertices(bool remove);
    void UpdateMarchingAnts(bool atOnce);
    /// The points' box, so many pixels wider on each side.
    TGRect BoxWithMargin(double pixels) const;
    TGObject Ghost(const aStretchObject& entry) const;
    void SortGhosts();
    QTransform RoughPlacement() const;

    bool mStandsTyped = false;
    int mAntsPhase = 0;
    double mLastAntsStep = 0;
    bool mShowsPoints = true;
    bool mPictureIsStale = true;
    TGRect mViewRect; ///< of the picture

    /// Of very many objects, those that are transformed whole are shown together.
    std::optional<SelectionGhosts> mCrowd;
    std::optional<std::vector<aStretchObject>> mSingleGhosts;
};

/// A rectangle for an area, as it is dragged.
TGObject MarqueeBetween(TGPoint a, TGPoint b);
