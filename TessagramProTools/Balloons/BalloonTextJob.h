#pragma once

#include "TessagramProTools/Balloons/BalloonKind.h"
#include "TessagramProTools/Balloons/BalloonShapes.h"

struct aTextLocRec;

/// Builds a balloon without a leader, from its own copy of a setup.
class BalloonOnlyTextJob
{
public:
    BalloonOnlyTextJob(TGPtr<TGDB> db, const BalloonRec& setup) : mDB(db), mSetup(setup) {}

    BalloonRec& Setup() { return mSetup; }

    /// Returns a marker or, without a shape, only the text. In a preview, the text is large enough to read.
    void CreateBallOnlyObj(TGPoint centre, TGObject& result, bool preview) const;
    /// The bounds of that balloon's inner shape, or of its text.
    TGRect BallOnlyBounds(TGPoint centre, bool preview) const;
    /// Returns a leader from the lower left of the view to a balloon with these bounds in its center.
    void GetSampleLeader(TGRect view, TGRect bounds, TGObject& result) const;

protected:
    bool HasTwoLines() const;
    /// Centered on the point, or just above it if a dividing line would cross the text.
    TGObject Text(aTextLocRec place, TGPoint where, double lineSpacing) const;
    /// Also sets the color of the text to match the body.
    BalloonBody BodyAround(TGObject& text, TGPoint centre) const;
    void GetNoteObj(TGPoint where, bool right, TGObject& result) const;
    /// Moves the point from the center to where the note begins.
    void AdjustWhereNote(TGRect bounds, bool right, TGPoint& where) const;

    TGPtr<TGDB> mDB;
    BalloonRec mSetup;

private:
    TGObject BallOnlyText(TGPoint centre, bool preview) const;
    BalloonBody::Boxes BoxesAround(TGRect text, TGPoint centre) const;
};

/// Builds a balloon that follows the end of its leader. Call InitBallStuff at the tip, Follow for each
/// position of the pointer, and CreateObject at any time. The result doesn't depend on the path of the
/// pointer.
class BalloonTextJob : public BalloonOnlyTextJob
{
public:
    using BalloonOnlyTextJob::BalloonOnlyTextJob;

    /// Builds the parts from the setup. The first pass starts the leader at this point. Later passes keep the
    /// leader.
    void InitBallStuff(TGPtr<TGDB> db, TGPoint point, bool firstPass);
    /// Moves the elbow of a shoulder, or the center of the balloon, to this point.
    void Follow(TGPoint point);
    /// Adds a bend to the leader at this point.
    void AddToLeader(TGPoint point);

    /// Leaves out a leader that the balloon would hide. The result is then a plain group, or its only member.
    TGObject CreateObject() const;
    void AddObjects() const;

    void DrawTheObjects(TGStrokeworks* env) const;
    void FrameTheLeader(TGStrokeworks* env) const;

private:
    void InitializeLeader(TGPoint tip);
    void SetTheLeader(TGPoint point) { mPoints.back() = point; }
    void CalcTheLeaderSide();
    /// The end of the shoulder.
    TGPoint LBPoint() const;
    void OffsetTheBall();

    bool IsSeen(const TGLine& leader) const;
    /// Empty if the leader is left out.
    TGObject Leader() const;
    /// The parts for the current side, from back to front.
    std::array<const TGObject*, 6> Parts() const;

    BalloonBody mBody;
    TGObject mRightText, mLeftText, mRightNote, mLeftNote;
    TGPoint mCentre;              ///< center of the parts
    std::vector<TGPoint> mPoints; ///< from the tip to the pointer
    BallInfoRec mInfo;
};
