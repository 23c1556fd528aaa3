#pragma once

#include "TessagramPro/Feedback/SelectionGhosts.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Tools/TransformPoints/StretchRec.h"
#include "TessagramPro/Typing/FernEdit.h"

#include <QCursor>

class FernBitmapMapper;

/// One use of a tool that transforms the points in an area. Starts when the area is closed, and shows
/// marching ants around the points until the user presses. Dragging with Shift adds points, dragging with
/// Alt+Shift removes points. Subclasses define TransformPt, TransformWholeObj, and their gesture in Pressed,
/// which calls DrawGhosts and Place.
class PointTransform : public BaseTool, public aStretchRec
{
public:
    PointTransform(TGPtr<TGDB> db, const TGObject& area, bool selectedOnly);

    /// Returns true if nothing was placed.
    bool MarchingAntsLoop();
    bool ToolDraw(TGPoint) final { return !MarchingAntsLoop(); }
    bool KeepFinishedWork() override;

protected:
    enum class Next { goOn, done };

    // What tools do in the event loop. mPointer and mUnsnapped are up to date in all of these functions.

    /// Called when the points are gathered.
    virtual Next Began() { return Next::goOn; }
    /// Called when the user has added or removed points, and some are left.
    virtual Next AreaChanged() { return Next::goOn; }
    /// Called while the button is still down, with mPressTime ready for TrackTwoPhases. All feedback is
    /// redrawn afterward.
    virtual Next Pressed(bool withOption) = 0;
    /// Called when the user wants to type in the edit bar.
    virtual Next Tabbed() { return Next::goOn; }
    virtual Next KeyTyped(const Platform::Event&) { return Next::goOn; }
    /// Called when Return ends the loop, but not when Escape does.
    virtual void Entered() {}

    /// Whether the transformation bends shapes. Tool Settings then names the objects that can only be moved,
    /// rotated and scaled.
    virtual bool BendsShapes() const { return false; }
    virtual QCursor GhostCursor(bool withOption) const = 0;
    /// Updates the coordinate display after the pointer has moved.
    virtual void ShowPointerInfo();
    /// Whether a transformation was nudged, bent or typed, and only needs to be placed. It must then be set.
    virtual bool HasFinished() { return false; }
    bool StandsTyped() const { return mStandsTyped; }
    /// Returns false once a transformation has started. The points are then fixed, and DrawAnts isn't
    /// repeated.
    virtual bool IsSelecting() const { return true; }
    /// Draws all feedback between gestures: the ants, the points, and UpdateMoreStuff.
    virtual void DrawAnts(TGStrokeworks* env);
    virtual void UpdateMoreStuff(TGStrokeworks*) {}

    // For the gestures

    /// Draws the objects as the current transformation would change them: as outlines, or with their look.
    void DrawGhosts(TGStrokeworks* env, bool asObjects = false);
    bool SnapToOurList(TGPoint& point) const;
    /// Runs the edit bar. `take` sets the transformation from the typed values, which apply while typing.
    bool Type(FernEdit& edit, const std::function<void()>& take, const std::function<bool()>& run);
    /// Applies the current transformation, unless the user has pressed Escape.
    Next Place();
    /// For transformations that must also change the pixels, in TransformBitmap. A ghost shows only the
    /// outline of the bitmap.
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
    /// Returns the bounds of the points, enlarged on each side by this number of pixels.
    TGRect BoxWithMargin(double pixels) const;
    TGObject Ghost(const aStretchObject& entry) const;
    void SortGhosts();
    QTransform RoughPlacement() const;

    bool mStandsTyped = false;
    int mAntsPhase = 0;
    double mLastAntsStep = 0;
    bool mShowsPoints = true;
    bool mPictureIsStale = true;
    TGRect mViewRect; ///< the view for which the feedback was drawn

    /// If there are very many objects, those that are transformed as a whole are drawn together.
    std::optional<SelectionGhosts> mCrowd;
    std::optional<std::vector<aStretchObject>> mSingleGhosts;
};

/// Returns the rectangle for an area that the user is dragging.
TGObject MarqueeBetween(TGPoint a, TGPoint b);
