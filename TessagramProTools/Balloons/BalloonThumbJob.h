#pragma once

#include "TessagramProTools/Balloons/BalloonShapes.h"

class FernQuartzEnv;

/// Draws a balloon's look at the size of a button. y grows down.
class BalloonThumbJob
{
public:
    explicit BalloonThumbJob(const BaseBalloon& ball) : mBall(ball) {}

    /// The leader reaches below the rectangle.
    void DrawThumb(FernQuartzEnv env, bool withLetter, const TGRect& rect) const;
    /// Where the shapes lie in a square.
    BalloonBody::Boxes BoxesIn(const TGRect& square) const;

private:
    TGObject GetSampleLeader(TGPoint centre, const TGRect& bounds) const;

    BaseBalloon mBall;
};
