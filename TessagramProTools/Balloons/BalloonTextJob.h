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

    /// A marker; without a shape the text alone. In a preview the letters are large enough to be read.
    void CreateBallOnlyObj(TGPoint centre, TGObject& result, bool preview) const;
    /// Of the inner shape of that balloon, or of its text.
    TGRect BallOnlyBounds(TGPoint centre, bool preview) const;
    /// From the view's lower left to a balloon of those bounds in its middle.
    void GetSampleLeader(TGRect view, TGRect bounds, TGObject& result) const;

protected:
    bool HasTwoLines() const;
    /// Centred on the point, or just above it where a dividing line would strike it through.
    TGObject Text(aTextLocRec place, TGPoint where, double lineSpacing) const;
    /// Also gives the text the colours that go with the body.
    BalloonBody BodyAround(TGObject& text, TGPoint centre) const;
    void GetNoteObj(TGPoint where, bool right, TGObject& result) const;
    /// From the centre to where the note begins.
    void AdjustWhereNote(TGRect bounds, bool right, TGPoint& where) const;

    TGPtr<TGDB> mDB;
    BalloonRec mSetup;

private:
    TGObject BallOnlyText(TGPoint centre, bool preview) const;
    BalloonBody::Boxes BoxesAround(TGRect text, TGPoint centre) const;
};

/// Builds a balloon that follows the end of its leader: InitBallStuff at the tip, Follow for each place of
/// the pointer, CreateObject at any time. The result does not depend on the way that the pointer took.
class BalloonTextJob : public BalloonOnlyTextJob
{
public:
    using BalloonOnlyTextJob::BalloonOnlyTextJob;

    /// Builds the parts from the setup. The first pass begins the leader at the point; later ones keep it.
    void InitBallStuff(TGPtr<TGDB> db, TGPoint point, bool firstPass);
    /// To the elbow of a shoulder, or to the centre of the balloon.
    void Follow(TGPoint point);
    /// The leader keeps a bend here.
    void AddToLeader(TGPoint point);

    /// A leader that the balloon would hide is left out; what remains is a plain group, or its only member.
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
    /// Empty when it is left out.
    TGObject Leader() const;
    /// Of the present side, from back to front.
    std::array<const TGObject*, 6> Parts() const;

    BalloonBody mBody;
    TGObject mRightText, mLeftText, mRightNote, mLeftNote;
    TGPoint mCentre;              ///< that the parts stand around
    std::vector<TGPoint> mPoints; ///< from the tip to the pointer
    BallInfoRec mInfo;
};
