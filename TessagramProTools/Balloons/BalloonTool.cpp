#include "Platform/Text/TextAttributes.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramProTools/Balloons/BalloonCount.h"
#include "TessagramProTools/Balloons/TGBalloonTextDelegate.h"
#include "TessagramProTools/Help/FigurePictures.h"

TGTextStyleRecord gBallTextState(u"Times"_qs, 10, 0, kBlackColor(), Platform::TextAlignment::Left, 1);

namespace {

void Balloon(HelpPicture& picture)
{
    constexpr TGPoint kTip(138, 128), kElbow(250, 60), kCentre(310, 60);
    constexpr double kRadius = 24, kArrowLength = 12, kArrowHalfWidth = 4;
    picture.Figure({100, 140}, 0, HelpPicture::original);
    FernQuartzEnv& env = picture.Env();
    env.DrawLine(kTip, kElbow);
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
            SetUseTextBorder(gBalloon.BallLineStyle == kTextBorderBallLine);
            SetMinBallDia(gBalloon.MinDia);
            InstallBalloonCount();
            InstallBalloonTextMethods();
        },
    .delegate = []() -> std::unique_ptr<CTGDrawingToolDelegate> {
        return std::make_unique<TGBalloonTextDelegate>();
    },
    .help =
        {.purpose = "Sets a numbered balloon at the end of a leader. Each balloon takes the next number or "
                    "letter.",
         .picture = Balloon,
         .steps = {"Press at the point to annotate.", "Drag to where the balloon goes, and release."},
         .keys = {"In a line of the options, what stands between two carets counts on: Room ^1^, ^A^ or ^a^.",
                  "Shift holds the leader's angle. Afterwards the Selection Tool drags the leader's handles.",
                  "Add keeps a balloon or a text as a favorite; a click on it in the sample brings it back.",
                  kHelpEscape}},
});

} // namespace
