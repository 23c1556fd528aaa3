/*
 * Holds the contents of the help windows in one table and hands them out by page number. Each
 * entry combines texts with a function that draws its picture, and the three drawing functions at
 * the top are shared or used directly by the entries. Sentences that several pages need are
 * constants, so a change to one shows on all pages that use it. The table is constant, and a
 * picture is drawn only when its function is called.
 */
#include "TessagramProTools/Help/HelpPages.h"

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"

namespace {

// Pictures

void Row(HelpPicture& picture, TGPoint step, int copies, TGPoint drag)
{
    // The copies depend on the step and the guide on the drag. With a step of (95, -22) the first
    // copy stands at (145, 113), which is also where an equal drag ends.
    constexpr TGPoint kStart(50, 135);
    picture.Figure(kStart, 0, HelpPicture::original);
    for (int number = 1; number <= copies; ++number)
        picture.Figure(kStart + step * number, 0, HelpPicture::result);
    picture.Guide(kStart, kStart + drag);
    picture.Click(kStart, 2);
    picture.Click(kStart + drag, 3);
}

// Three steps of 50 with a sweep of 150 put the last copy on the second ray. Three steps of 45
// with a sweep of 165 end at 135 and leave a rest, as a fourth copy would need 180.
void Fan(HelpPicture& picture, double step, int copies, double sweep)
{
    constexpr TGPoint kCentre(200, 160);
    constexpr double kRadius = 105, kFirstRay = 5;
    // Angles count from the first ray, which is itself drawn at 5. A step of 50 puts the first
    // copy at 55, while the figure there is rotated by 50 only.
    const auto onCircle = [&](double angle) { return RadialPt(kCentre, kFirstRay + angle, kRadius); };
    for (int number = 0; number <= copies; ++number)
        picture.Figure(onCircle(step * number), step * number,
                       number == 0 ? HelpPicture::original : HelpPicture::result);
    picture.Guide(kCentre, onCircle(0));
    picture.Guide(kCentre, onCircle(sweep));
    picture.Angle(kCentre, kFirstRay, sweep);
    // The numbers match the steps in the page's list. Step 1 is the selection, which has no place
    // in the picture, so the marks run from 2 to 4.
    picture.Click(kCentre, 2);
    picture.Click(onCircle(0), 3);
    picture.Click(onCircle(sweep), 4);
}

void Balloon(HelpPicture& picture)
{
    constexpr TGPoint kTip(138, 128), kElbow(250, 60), kCentre(310, 60);
    constexpr double kRadius = 24, kArrowLength = 12, kArrowHalfWidth = 4;
    picture.Figure({100, 140}, 0, HelpPicture::original);
    FernQuartzEnv& env = picture.Env();
    env.DrawLine(kTip, kElbow);
    // Ends at the rim of the balloon and not at its center: 310 - 24 - 250 = 36, so the line runs
    // from 250 to 286.
    env.DrawHorzLine(kElbow, kCentre.h - kRadius - kElbow.h);
    env.AddEllipseInRect({kCentre, kRadius, kRadius});
    env.Stroke();
    // The angle is taken from the elbow to the tip, so the head follows the slanted part of the
    // leader.
    env.DrawFullArrow(kTip, kArrowLength, kArrowHalfWidth, CalcAngle(kElbow, kTip), false, true);
    // The text size follows the radius: 24 * 0.75 = 18.
    DrawCentredText(env, u"12"_qs, {Platform::Font::Message(kRadius * 0.75)}, kCentre);
    // Set off from the tip, at (148, 142), so that the mark does not sit on the arrowhead. This
    // page has no selection step, so its marks begin at 1.
    picture.Click(kTip + TGPoint(10, 14), 1);
    picture.Click(kElbow, 2);
}

// What several pages say

constexpr const char* kSelect =
    "Select the objects. While nothing is selected, a click with the tool selects; "
    "Shift-click adds to the selection.";
constexpr const char* kStartVector = "Press or click where the distance begins.";
constexpr const char* kTypeVector =
    "Once you have begun, Tab lets you type the distance and the angle, and Shift holds the angle.";
constexpr const char* kWheel = "Ctrl with the wheel changes the number of copies while you drag.";
constexpr const char* kApex = "Press or click at the apex, the center of the turn.";
constexpr const char* kFirstRay = "Drag to a point of the first ray, or click it.";
constexpr const char* kTypeAngle =
    "Once you have begun, Tab lets you type the angle, and Shift holds the ray to the constraint angles.";
// For the pages where the padlock applies throughout. Rotate and Spin has its own wording, because
// there it applies to Rotate only.
constexpr const char* kKeepApex = "The padlock at the bottom of the window keeps the last apex: "
                                  "then drag from the first ray to the second.";
constexpr const char* kByArc = "Alt-click on an arc of a circle takes its center and its angle.";
constexpr const char* kUpright = "The options say whether the copies turn as they go round, or stay upright.";
constexpr const char* kEscape = "Escape cancels.";

// The order must be that of HelpPage, because ContentOf uses the page as the index. An entry gives
// the window's name, the title, the purpose, the picture, the numbered steps and further hints, in
// this order. The picture functions capture nothing and get all they need from the picture passed
// to them.
const HelpContent kPages[] = {
    {"LinearMoveHelpWindow",
     "Linear Move",
     "Moves the selection by a distance that you drag, type, or take from a line.",
     [](HelpPicture& picture) {
         // One copy and a drag of the same length: the figure moves from (50, 135) to (330, 75).
         Row(picture, {280, -60}, 1, {280, -60});
     },
     {kSelect, kStartVector, "Drag to where it ends, or click there."},
     {kTypeVector, "Hold Alt while you drag to move a copy.",
      "Alt-click on a line moves by that line, from its start to its end.", kEscape}},
    {"DuplicateToolHelpWindow",
     "Linear Duplicate",
     "Sets a number of copies in a row. The distance that you give is the step from each to the next.",
     [](HelpPicture& picture) {
         // The drag covers one step only, so two of the three copies stand beyond its end.
         Row(picture, {95, -22}, 3, {95, -22});
     },
     {kSelect, kStartVector, "Drag to the place of the first copy, or click there."},
     {kTypeVector, kWheel, "Alt-click on a line takes that line as the step.", kEscape}},
    {"DistributeToolHelpWindow",
     "Linear Distribute",
     "Spreads a number of copies evenly over the distance that you give. The last one stands at its end.",
     [](HelpPicture& picture) {
         // The drag is four steps long, 4 * (72, -16) = (288, -64), so the last copy stands
         // exactly at its end. Change the three values together.
         Row(picture, {72, -16}, 4, {288, -64});
     },
     {kSelect, kStartVector, "Drag to the place of the last copy, or click there."},
     {kTypeVector, kWheel, "Alt-click on a line spreads the copies over its length.", kEscape}},
    {"LinearRepeatToolHelpWindow",
     "Linear Repeat",
     "Fills a distance with as many copies as fit at a fixed spacing. Set the spacing in the options, or "
     "click a favorite at the bottom of the window.",
     [](HelpPicture& picture) {
         // Four copies reach 4 * 70 = 280 of the 330 that were dragged, and a fifth would need
         // 350. The rest shows that the spacing is fixed.
         Row(picture, {70, -14}, 4, {330, -66});
     },
     {kSelect, kStartVector, "Drag as far as the row may reach, or click there."},
     {kTypeVector, "Alt-click on a line or a side takes its length as the spacing.", kEscape}},
    {"RotateToolHelpWindow",
     "Rotate and Spin",
     "Rotate turns the selection about an apex, by the angle between two rays. Spin turns each object about "
     "its own center by that angle.",
     [](HelpPicture& picture) { Fan(picture, 70, 1, 70); },
     {kSelect, kApex, kFirstRay, "Click a point of the second ray."},
     {kTypeAngle, kByArc,
      "Rotate only: the padlock at the bottom of the window keeps the last apex; then drag from the "
      "first ray to the second. The options can keep objects upright, and give Shift steps of your own.",
      kEscape}},
    {"RadialRepeatToolHelpWindow",
     "Radial Repeat",
     "Fills an angle with as many copies as fit at the step that is set in the options.",
     [](HelpPicture& picture) { Fan(picture, 45, 3, 165); },
     {kSelect, kApex, kFirstRay, "Sweep as far as the copies may reach, and click."},
     {kTypeAngle, kByArc, kKeepApex, kUpright, kEscape}},
    {"RadialDuplicateToolHelpWindow",
     "Radial Duplicate",
     "Sets copies round an apex: a number of them, or a complete circle. The angle that you give is the "
     "step from each to the next.",
     [](HelpPicture& picture) { Fan(picture, 45, 3, 45); },
     {kSelect, kApex, kFirstRay, "Sweep to the place of the first copy, and click."},
     {kTypeAngle, "A complete circle takes only steps that divide it, and you can type their number instead.",
      kByArc, kKeepApex, kUpright, kEscape}},
    {"RadialDistributeToolHelpWindow",
     "Radial Distribute",
     "Spreads a number of copies evenly over the angle that you give. The last one stands at its end.",
     [](HelpPicture& picture) { Fan(picture, 50, 3, 150); },
     {kSelect, kApex, kFirstRay, "Sweep to the place of the last copy, and click."},
     {kTypeAngle, kByArc, kKeepApex, kUpright, kEscape}},
    {"BalloonTextToolHelpWindow",
     "Balloon Text",
     "Sets a numbered balloon at the end of a leader. Each balloon takes the next number or letter.",
     Balloon,
     {"Press at the point to annotate.", "Drag to where the balloon goes, and release."},
     {"In a line of the options, what stands between two carets counts on: Room ^1^, ^A^ or ^a^.",
      "Shift holds the leader's angle. Afterwards the Selection Tool drags the leader's handles.",
      "Add keeps a balloon or a text as a favorite; a click on it in the sample brings it back.", kEscape}},
};
// Catches a page without an entry or an entry too many, but not two entries in the wrong order.
static_assert(std::size(kPages) == kNumberOfHelpPages);

} // namespace

const HelpContent& ContentOf(HelpPage page)
{
    // There is no range check, so the page must be below kNumberOfHelpPages. The reference stays
    // valid while the program runs, since the table is static.
    return kPages[page];
}
