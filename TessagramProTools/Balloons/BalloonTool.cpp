/*
 * Registers the balloon tool with its default text style, two stored settings, and a help page
 * with a picture. Starting the tool hands values of gBalloon to the text and size code and
 * installs the count and the text methods. The drawing itself is left to a delegate, which is
 * created anew for each request. The help picture is derived from three fixed points, so its
 * lines, circle and click marks stay together if a point is changed.
 */
#include "Platform/Text/TextAttributes.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramProTools/Balloons/BalloonCount.h"
#include "TessagramProTools/Balloons/TGBalloonTextDelegate.h"
#include "TessagramProTools/Help/FigurePictures.h"

// Must stay above kBallTextState and gFirstFont. Objects in a file are initialized in the order of
// their definitions, and those two use this one.
TGTextStyleRecord gBallTextState(u"Times"_qs, 10, 0, kBlackColor(), Platform::TextAlignment::Left, 1);

namespace {

void Balloon(HelpPicture& picture)
{
    constexpr TGPoint kTip(138, 128), kElbow(250, 60), kCentre(310, 60);
    constexpr double kRadius = 24, kArrowLength = 12, kArrowHalfWidth = 4;
    picture.Figure({100, 140}, 0, HelpPicture::original);
    FernQuartzEnv& env = picture.Env();
    env.DrawLine(kTip, kElbow);
    // The shoulder stops at the edge of the circle, not at its center: 310 - 24 - 250 makes it 36
    // long.
    env.DrawHorzLine(kElbow, kCentre.h - kRadius - kElbow.h);
    env.AddEllipseInRect({kCentre, kRadius, kRadius});
    env.Stroke();
    env.DrawFullArrow(kTip, kArrowLength, kArrowHalfWidth, CalcAngle(kElbow, kTip), false, true);
    DrawCentredText(env, u"12"_qs, {Platform::Font::Message(kRadius * 0.75)}, kCentre);
    picture.Click(kTip + TGPoint(10, 14), 1);
    picture.Click(kElbow, 2);
}

const StoredSetting kBalTxtSets("BalTxtSets", gBalloon);
const StoredSetting kBallTextState("BallTextState", gBallTextState);
FirstValues gFirstFont("BallTextState", {AsNewTexts(gBallTextState)});

const ProceduralTool kBalloonTextTool({
    .id = balloonTextToolID,
    .capabilities = kControlsOfALine,
    .start =
        [] {
            // gBalloon can change between two uses of the tool, so these copies of its values are
            // refreshed at each start.
            SetUseTextBorder(gBalloon.BallLineStyle == kTextBorderBallLine);
            SetMinBallDia(gBalloon.MinDia);
            InstallBalloonCount();
            InstallBalloonTextMethods();
        },
    .delegate = []() -> std::unique_ptr<CTGDrawingToolDelegate> {
        return std::make_unique<TGBalloonTextDelegate>();
    },
    .help =
        {.purpose =
             "Places a numbered balloon at the end of a leader. Each balloon gets the next number or letter.",
         .picture = Balloon,
         .steps = {"Press on the point to label.", "Drag to where the balloon goes, and release."},
         .keys = {"In the options, put a number or letter between carets to count up with each balloon: Room "
                  "^1^, ^A^ or ^a^.",
                  "Shift constrains the leader's angle. To change the leader later, drag its handles with "
                  "the Selection Tool.",
                  "To save a balloon or a text as a favorite, click Add in the options. To use it again, "
                  "click it in the sample.",
                  kHelpEscape}},
});

} // namespace
