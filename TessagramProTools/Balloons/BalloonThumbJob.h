#pragma once

#include "TessagramProTools/Balloons/BalloonShapes.h"

class FernQuartzEnv;

/// Draws a balloon's look at the size of a button. y increases downward.
class BalloonThumbJob
{
public:
    explicit BalloonThumbJob(const BaseBalloon& ball) : mBall(ball) {}

    /// The leader extends below the rectangle.
    void DrawThumb(FernQuartzEnv env, bool withLetter, const TGRect& rect) const;
    /// Returns the boxes of the shapes in a square.
    BalloonBody::Boxes BoxesIn(const TGRect& square) const;

private:
    TGObject GetSampleLeader(TGPoint centre, const TGRect& bounds) const;

    BaseBalloon mBall;
};
