/*
 * Draws the floor plan of a small house at 1:50 on an A3 sheet and saves it as a drawing. Tables
 * of rooms, walls, windows and doors in meters feed the drawing methods, and At() turns their
 * positions into points on the paper. Pencil gathers a look and adds shapes with it to a list;
 * SamplePlan chooses that list, which is the current layer or the group being drawn. The sheet and
 * its units are set up first, then the layers are filled from the bottom up, since openings hide
 * the walls by covering them.
 */
#include "SamplePlan.h"

#include "Platform/PrintInfo.h"
#include "Platform/Text/Font.h"
#include "Platform/Text/TextAttributes.h"
#include "QuorCommon/TGLog.h"
#include "Tessagram/Documents/StartSizes.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "Tessagramdb/Text/TGText.h"

#include <QScopedValueRollback>
#include <QUrl>

#include <cmath>
#include <functional>
#include <initializer_list>
#include <numbers>
#include <utility>
#include <vector>

namespace {

constexpr double pi = std::numbers::pi;

// Lengths are real lengths in meters, from the northwest corner of the house.

constexpr double kScale = 50;
// One real meter is 1000 / 50 = 20 mm on paper, and 20 * 72 / 25.4 gives about 56.7 points.
constexpr double kMetre = 1000 / kScale * 72 / 25.4; ///< on paper, in points
constexpr double kMillimetre = 72 / 25.4;            ///< of the paper itself
constexpr TGPoint kSheet{420 * kMillimetre, 297 * kMillimetre};
// This is 62 mm from the left and 55 mm from the top of the sheet. It leaves room for the outer
// dimensions, which lie 1.35 m, or 27 mm on paper, outside the walls.
constexpr TGPoint kHouse{3.1 * kMetre, 2.75 * kMetre}; ///< its corner on the paper
constexpr double kMargin = 10 * kMillimetre;
constexpr TGRect kFrame(kMargin, kMargin, kSheet.h - kMargin, kSheet.v - kMargin);
constexpr TGRect kTitleBlock(kFrame.right - 105 * kMillimetre, kFrame.bottom - 40 * kMillimetre, kFrame.right,
                             kFrame.bottom);
constexpr double kWidth = 11.6, kDepth = 8.2, kWall = 0.36;

constexpr double kCutPen = 1.4, kPen = 0.7, kFinePen = 0.35;
// Room::Area() rounds to the same decimals with its factor of 10, so change both together.
constexpr EAccuracy kAreaDecimals = 1;

// Turns a position in the house into one on the paper. Sizes and offsets must not go through here,
// as the place of the house would be added to them: multiply those by kMetre instead.
TGPoint At(double x, double y)
{
    return kHouse + TGPoint(x, y) * kMetre;
}

// The clear space between walls, so the edges repeat the faces of the walls in the tables below:
// the kitchen ends at 3.30, where the wall to the hall begins.
struct Room
{
    const char* name;
    double left, top, right, bottom;

    TGRect Rect() const { return {At(left, top), At(right, bottom)}; }
    /// Rounded as displayed, so that the total matches.
    double Area() const { return std::round((right - left) * (bottom - top) * 10) / 10; }
};

constexpr Room kRooms[] = {
    {"Kitchen", 0.36, 0.36, 3.30, 3.48}, {"Hall", 3.42, 0.36, 5.80, 3.48},
    {"Bath", 5.92, 0.36, 8.30, 3.48},    {"Study", 8.42, 0.36, 11.24, 3.48},
    {"Living", 0.36, 3.60, 6.60, 7.84},  {"Bedroom", 6.72, 3.60, 11.24, 7.84},
};
// Refers to the element itself, because DrawFloors() recognizes the room by its address. A new
// room before it shifts the index.
constexpr const Room& kBath = kRooms[2];

// Walls, and the openings in them through their whole thickness.

struct Part
{
    double left, top, right, bottom;

    TGRect Rect() const { return {At(left, top), At(right, bottom)}; }
    // The longer side decides. For an opening this works as long as it is longer than its wall is
    // thick; a shorter one would be taken to run across the wall.
    bool IsHorizontal() const { return right - left > bottom - top; }
    /// Clockwise. The sides that follow corners 0 and 2 are the faces, the others the ends.
    TGPoint Corner(int i) const { return Rect().GetPt(IsHorizontal() ? i : i + 1); }
};

// These include the corners of the house. They are drawn before the walls between, whose ends
// cover a piece of their face lines.
constexpr Part kLongWalls[] = {{0, 0, kWidth, kWall}, {0, kDepth - kWall, kWidth, kDepth}};
/// Each of these ends at others above it.
constexpr Part kWallsBetween[] = {
    {0, kWall, kWall, kDepth - kWall},               // west
    {kWidth - kWall, kWall, kWidth, kDepth - kWall}, // east
    {kWall, 3.48, kWidth - kWall, 3.60},             // from west to east
    {3.30, kWall, 3.42, 3.48},                       // kitchen, hall
    {5.80, kWall, 5.92, 3.48},                       // hall, bath
    {8.30, kWall, 8.42, 3.48},                       // bath, study
    {6.60, 3.60, 6.72, kDepth - kWall},              // living, bedroom
};

// The edges of the north, west and east windows also stand as plain numbers in DrawDimensions(),
// so a moved window needs both places changed.
constexpr Part kWindows[] = {
    {0.90, 0, 2.50, kWall},  {6.60, 0, 7.50, kWall},
    {9.00, 0, 10.60, kWall}, {kWidth - kWall, 4.80, kWidth, 6.60},
    {0, 4.70, kWall, 6.50},  {7.70, kDepth - kWall, 10.20, kDepth},
};

/// The hinge is at a corner of the opening. The door opens to that side of the wall.
struct Door
{
    Part opening;
    double x, y;
};

// The hinge also decides the side: the entrance lies in the wall from 0 to 0.36, and its hinge at
// y = 0.36 makes it open into the hall.
constexpr Door kDoors[] = {
    {{4.10, 0, 5.10, kWall}, 4.10, kWall},    // the entrance
    {{5.80, 2.20, 5.92, 3.00}, 5.92, 3.00},   // hall, bath
    {{4.10, 3.48, 5.00, 3.60}, 4.10, 3.60},   // hall, living
    {{6.60, 3.90, 6.72, 4.80}, 6.72, 3.90},   // living, bedroom
    {{9.20, 3.48, 10.10, 3.60}, 10.10, 3.48}, // bedroom, study
};

constexpr Part kPassage{1.10, 3.48, 2.60, 3.60};                 // kitchen, living
constexpr Part kTerraceDoor{2.10, kDepth - kWall, 4.90, kDepth}; // sliding

// Looks

TGSharedResource<TGColor> Gray(double brightness)
{
    return TGSharedResource<TGColor>(TGColor(Platform::Color(brightness, brightness, brightness)));
}

/// A hatch of parallel lines at each angle, all at the same distance. The first ones start at `start`.
TGSharedResource<TGHatchRecord> LineHatch(std::initializer_list<double> angles, double distance, double pen,
                                          const TGSharedResource<TGColor>& color, double start = 0)
{
    // The group only carries the pattern into the hatch record and is part of no drawing, so its
    // lines are appended without a database.
    TGObject group(TGObjectType::grp);
    for (const double angle : angles) {
        TGObject line(TGObjectType::line);
        const TGPoint first(start, 0);
        // The length of the line gives the distance between the hatch lines, its direction the
        // angle. As y grows downward, pi / 4 runs down to the right.
        line.SetLine({first, first + TGPoint(std::cos(angle), std::sin(angle)) * distance});
        line.SetLineWidth(pen);
        line.SetPenColor(color);
        group.GroupList().Append(nullptr, line);
    }
    TGHatchRecord hatch(group);
    hatch.SetHatchType(TGHatchType::hatch);
    return TGSharedResource<TGHatchRecord>(hatch);
}

/// The hatch of a wall. A hatch starts at the edge of its object: this one so that it goes on from wall to
/// wall.
TGSharedResource<TGHatchRecord> WallHatch(const TGRect& wall)
{
    constexpr double kDistance = 1.1 * kMillimetre;
    // Measured across lines at 45 degrees, a rectangle begins at its top right corner, where (y -
    // x) / sqrt(2) is smallest.
    const double edge = (wall.top - wall.right) / std::numbers::sqrt2; // where the first line begins
    // Makes edge plus start a multiple of the distance, whatever the wall. With a distance of 3
    // and an edge of -10, fmod gives -1 and the start is 4, so the line lies at -6. For a negative
    // edge the start can exceed one distance, which only picks a later line of the same pattern.
    return LineHatch({pi / 4}, kDistance, 0.3, Gray(0.35), kDistance - std::fmod(edge, kDistance));
}

/// Adds objects with the same look to a list.
class Pencil
{
public:
    // The list is fixed here: a pencil kept across BeginLayer() or Group() goes on adding to the
    // list it was made for.
    Pencil(TGPtr<TGDB> db, TGObjectList list, double width,
           const TGSharedResource<TGColor>& color = kBlackColor())
        : mDB(db), mList(std::move(list))
    {
        mAttributes.SetPenSize(width);
        mAttributes.SetPenPattern(kBlackPat());
        mAttributes.SetPenColor(color);
        // Without Fill(), a shape shows what is below it. The frame of the sheet and the edge of
        // the roof rely on this.
        mAttributes.SetFillPattern(kNonePat());
    }

    // Like the other setters, this changes the pencil and returns a reference to it. A chain on a
    // temporary must be used up in the same statement or copied into a Pencil, as DrawFloors()
    // does.
    Pencil& Fill(const TGSharedResource<TGColor>& color)
    {
        mAttributes.SetFillPattern(kBlackPat());
        mAttributes.SetFillColor(color);
        return *this;
    }
    Pencil& Hatch(const TGSharedResource<TGHatchRecord>& hatch)
    {
        mAttributes.SetHatch(hatch);
        return *this;
    }
    Pencil& WithoutLine()
    {
        mAttributes.SetPenPattern(kNonePat());
        return *this;
    }
    /// Shows the area at the center of each object, updated after every change.
    Pencil& ShowArea()
    {
        // Has the decimals that Room::Area() rounds to, so that the label in a room agrees with
        // its row in the schedule.
        TGLiveArea label(kSquareMetres, kAreaDecimals);
        label.SetShowArea(true);
        label.SetTextSize(9);
        mAttributes.SetLiveArea(TGSharedResource<TGLiveArea>(label));
        return *this;
    }
    /// Lines that meet at a corner fill it.
    Pencil& SquareEnds()
    {
        mAttributes.SetEndCaps(TGLineCap::square);
        return *this;
    }
    Pencil& Dash(std::vector<double> lengths)
    {
        mAttributes.SetDash(TGSharedResource<TGDashedLine>(TGDashedLine(0, 0, std::move(lengths))));
        return *this;
    }

    void Line(const TGPoint& from, const TGPoint& to)
    {
        TGObject line(TGObjectType::line);
        line.SetLine({from, to});
        Add(line);
    }
    void Rect(const TGRect& rect, double cornerDiameter = 0)
    {
        TGObject object(cornerDiameter > 0 ? TGObjectType::rrect : TGObjectType::rect);
        if (cornerDiameter > 0) {
            object.SetUnRtRect(rect);
            object.SetOvalRad(cornerDiameter);
        } else {
            object.SetDataRect(rect);
        }
        Add(object);
    }
    void Oval(const TGRect& rect)
    {
        TGObject oval(TGObjectType::oval);
        oval.SetDataRect(rect);
        Add(oval);
    }
    /// Angles are clockwise from the top.
    void Arc(const TGPoint& center, double radius, double start, double sweep)
    {
        TGObject arc(TGObjectType::arc);
        // The frame of the full circle, with the radius as half its width and height. The angles,
        // in radians, choose the part that shows.
        arc.SetUnRtRect(TGRect(center, radius, radius));
        arc.SetStartAngle(start);
        arc.SetArcAngle(sweep);
        Add(arc);
    }
    void Polygon(std::vector<TGPoint> corners)
    {
        // Closes the outline unless the caller has repeated the first corner already. The list
        // must not be empty, since back() and front() need an element.
        if (corners.back() != corners.front())
            corners.push_back(corners.front());
        TGObject polygon(TGObjectType::poly);
        polygon.SetPolygonRef(TGPolygonRef(corners));
        polygon.SetClosed(true);
        Add(polygon);
    }
    // All the shape methods end here, so a new kind of shape has to set only its geometry and
    // leaves the look to the pencil.
    void Add(TGObject& object)
    {
        object.SetAttributes(mAttributes);
        mList.Append(mDB, object);
    }

private:
    TGPtr<TGDB> mDB;
    TGObjectList mList;
    TGAttributeRec mAttributes;
};

class SamplePlan
{
public:
    explicit SamplePlan(TGPtr<TGDB> db) : mDB(db) {}

    void Draw()
    {
        // Comes first: it names the layer that the next call looks for, and sets the units that
        // DrawSchedule() reads back.
        SetUpSheet();
        BeginLayer("Floors");
        DrawFloors();
        BeginLayer("Furniture");
        DrawFurniture();
        BeginLayer("Walls");
        DrawWalls();
        // Must follow the walls, since an opening is a white cover over a finished wall and not a
        // gap in it.
        BeginLayer("Windows and doors");
        DrawOpenings();
        BeginLayer("Dimensions");
        DrawDimensions();
        BeginLayer("Text");
        DrawTexts();
        BeginLayer("Sheet");
        DrawTitleBlock();
        DrawSchedule();
        // Group() returns the object in the list, so it can still be marked after it has been
        // drawn.
        SetOnePiece(Group([this] { DrawNorthArrow(); }));
        SetOnePiece(Group([this] { DrawScaleBar(); }));
        mDB->FindLayer(QStringLiteral("Floors"))->SetLocked(true); // dragging in a room would move them
        // Chosen by number and not by title as in BeginLayer(), so look at this again when the
        // order of the layers changes.
        mDB->ChangeCurrentLayer(2UL);
    }

private:
    void SetUpSheet();
    void SetUpDimensions();
    void BeginLayer(const char* name);
    // Asks for the list at the moment of the call, so the same code draws into a group when it
    // runs inside Group().
    Pencil Pen(double width, const TGSharedResource<TGColor>& color = kBlackColor())
    {
        return Pencil(mDB, List(), width, color);
    }
    // Pen() and Text() go through here and follow mGroup. Place(), Dimension(), LeftText() and
    // RightText() use the current list of the database, so what they add stays outside a group.
    TGObjectList List() const { return mGroup ? mGroup->GroupList() : mDB->CurrentList(); }
    /// What `draw` adds with Pen() and Text() becomes one group.
    TGObject& Group(const std::function<void()>& draw)
    {
        TGObject group(TGObjectType::grp);
        {
            // Restores the outer value when the block ends, even by an exception. The group is a
            // local object, so mGroup must not go on pointing to it.
            const QScopedValueRollback inside(mGroup, &group);
            draw();
        }
        // Runs after the rollback, when List() is the outer list again. Inside the block, the
        // group would be added to itself.
        return *List().Append(mDB, group);
    }

    void DrawFloors();
    void DrawWalls();
    void DrawWallBetween(const Part& wall);
    // By default the cover reaches 2.1 points beyond each face, where the line of the wall takes
    // up 0.7.
    void DrawOpening(const Part& opening, double beyondFaces = 1.5 * kCutPen);
    void DrawWindow(const Part& opening, int panes);
    void DrawDoor(const Door& door);
    void DrawOpenings();
    void DrawFurniture();
    void DrawDimensions();
    void DrawTexts();
    void DrawTitleBlock();
    void DrawSchedule();
    void DrawNorthArrow();
    void DrawScaleBar();

    TGSymbolDataRef Symbol(const char* name, const std::function<void(TGObjectList)>& draw);
    void Place(const TGSymbolDataRef& symbol, const TGPoint& place, double angle = 0, double hScale = 1,
               double vScale = 1);
    void Dimension(const TGPoint& from, const TGPoint& to, const TGPoint& offset);
    void Text(const QString& text, const TGPoint& middle, double size, bool bold = false, double angle = 0);
    void LeftText(const QString& text, const TGPoint& baseline, double size, bool bold = false);
    void RightText(const QString& text, const TGPoint& baselineEnd, double size, bool bold);

    TGPtr<TGDB> mDB;
    // While this is null, objects go straight to the current layer.
    TGObject* mGroup = nullptr; ///< the one that is being drawn
};

// The paper and its layers

void SamplePlan::SetUpSheet()
{
    mDB->SetDrawingSize(kSheet);
    mDB->SetDrawingSizeName(QStringLiteral("A3"));
    TGUnitRecord units(kMetres, 2);
    // Positions are points on the paper, and the scale turns them into real lengths: about 56.7
    // points read as 1.00 m.
    units.SetScale(kScale);
    units.SetAreaAccuracy(kAreaDecimals);
    mDB->SetDefaultUnits(units);
    StartInOwnUnits(*mDB);
    SetUpDimensions();
    // Keeps a dimension of 1.60 from being shortened to 1.6.
    mDB->SetStripTrailingZeros(false);
    mDB->SetWYSIWYG(true);
    // The drawing already has a current layer. With this title, BeginLayer() finds and uses it
    // instead of adding another above it.
    mDB->CurrentLayer()->SetName(QStringLiteral("Floors"));
}

/// Also applies to dimensions that the user adds.
void SamplePlan::SetUpDimensions()
{
    constexpr double kTextSize = 9; // files store only whole sizes for dimensions
    MiscPalSettings& tools = mDB->ToolSettings();
    TGTextStyleRecord style = tools.DTextInfo();
    style.SetFont(Platform::Font(QStringLiteral("LiberationSans"), kTextSize));
    tools.SetDTextInfo(style);
    tools.SetArcTextInfo(style);
}

void SamplePlan::BeginLayer(const char* name)
{
    const QString title = QString::fromLatin1(name);
    // Adds a layer only if none has the title. A second call with the same title goes back to the
    // existing layer.
    mDB->ChangeCurrentLayer(mDB->FindLayer(title) ? mDB->FindLayer(title) : mDB->AddLayer(title));
}

// The house

void SamplePlan::DrawFloors()
{
    const auto joints = Gray(0.72);
    const TGRect terrace(At(0.9, kDepth), At(6.1, kDepth + 2.4));
    Pen(kFinePen, Gray(0.45))
        .Fill(Gray(0.97))
        .Hatch(LineHatch({0, pi / 2}, 0.4 * kMetre, 0.25, joints))
        .Rect(terrace);
    // Hides the grid in doorways and below the tiles, too.
    Pen(kPen).WithoutLine().Fill(kWhiteColor()).Rect(TGRect(At(0, 0), At(kWidth, kDepth)));
    for (const Room& room : kRooms) {
        Pencil floor = Pen(0.25, joints).ShowArea();
        // Compares addresses, so the loop has to go by reference; a copy of the room would never
        // match. Only the bath gets tiles, 0.3 m wide.
        if (&room == &kBath)
            floor.Hatch(LineHatch({0, pi / 2}, 0.3 * kMetre, 0.25, joints));
        else
            floor.WithoutLine().Fill(kWhiteColor());
        // The area label belongs to this rectangle, so it is needed even where nothing but white
        // is seen.
        floor.Rect(room.Rect());
    }

    // The edge of the roof.
    const double eaves = 0.4;
    Pen(kFinePen, Gray(0.45))
        .Dash({7, 3})
        .Rect(TGRect(At(-eaves, -eaves), At(kWidth + eaves, kDepth + eaves)));
}

// Each wall is complete, so that it can be moved, lengthened or deleted alone. Doors and windows cover it.

void SamplePlan::DrawWalls()
{
    for (const Part& wall : kLongWalls)
        Pen(kCutPen).Fill(Gray(0.86)).Hatch(WallHatch(wall.Rect())).Rect(wall.Rect());
    for (const Part& wall : kWallsBetween)
        DrawWallBetween(wall);
}

/// At its ends, the wall has no line: there its fill reaches into its neighbor, and hides the line between
/// them.
void SamplePlan::DrawWallBetween(const Part& wall)
{
    // The neighbor's line is 1.4 points wide and so reaches 0.7 past the shared edge; 2.1 covers
    // it entirely. Between the faces the fill is 0.7 smaller on each side, so it stops at the
    // inner edge of the wall's own lines.
    constexpr double kReach = 1.5 * kCutPen, kBetweenFaces = -kCutPen / 2;
    TGRect fill = wall.Rect();
    wall.IsHorizontal() ? fill.Outset(kReach, kBetweenFaces) : fill.Outset(kBetweenFaces, kReach);
    Group([&] {
        // The hatch is worked out for the enlarged rectangle and not for the wall, because that is
        // the object whose edge it starts from.
        Pencil pencil = Pen(kCutPen).SquareEnds().Fill(Gray(0.86)).Hatch(WallHatch(fill));
        // The fill is a cover, since covers do not attract the pointer. The first member must be another,
        // which shows the look of the group: a line without length.
        pencil.Line(wall.Corner(0), wall.Corner(0));
        // Works on a copy, so that the pencil itself keeps its line for the faces.
        Pencil(pencil).WithoutLine().Rect(fill);
        // Index 1 is the fill, right after the line without length. Another member before it would
        // shift this.
        SetCover(List()[1]);
        // Only the two faces get a line. The square ends carry it 0.7 points into the neighbor, to
        // the far side of the line there, so that no notch is left in the corner.
        for (const int face : {0, 2})
            pencil.Line(wall.Corner(face), wall.Corner(face + 1));
    });
}

/// Hides the wall between two jambs, as the tools for doors and windows do.
void SamplePlan::DrawOpening(const Part& opening, double beyondFaces)
{
    TGRect hidden = opening.Rect();
    opening.IsHorizontal() ? hidden.Outset(0, beyondFaces) : hidden.Outset(beyondFaces, 0);
    Pen(kPen).WithoutLine().Fill(kWhiteColor()).Rect(hidden);
    // Takes the first object of the list, so this method must run inside Group() and before
    // anything else is drawn there. Directly on a layer, it would mark whatever that layer holds
    // first.
    SetCover(List()[0]);
    // Corners 1 to 2 and 3 to 4 are the ends of the opening. In a vertical part Corner(4) asks for
    // point 5 of the rectangle, so the numbering has to go on around it.
    for (const int jamb : {1, 3})
        Pen(kCutPen).SquareEnds().Line(opening.Corner(jamb), opening.Corner(jamb + 1));
}

void SamplePlan::DrawWindow(const Part& opening, int panes)
{
    // That is 0.84 points, just more than the 0.7 by which the wall's line stands out from the
    // face.
    DrawOpening(opening, 0.6 * kCutPen); // its own lines follow the faces
    const TGRect rect = opening.Rect();
    Pen(kPen).Fill(kWhiteColor()).Rect(rect);
    const TGPoint middle = rect.MidPt();
    Pencil glass = Pen(kFinePen);
    // Two lines along the opening, 2 cm to each side of its middle.
    for (const double side : {-0.02, 0.02}) {
        const double place = side * kMetre;
        if (opening.IsHorizontal())
            glass.Line({rect.left, middle.v + place}, {rect.right, middle.v + place});
        else
            glass.Line({middle.h + place, rect.top}, {middle.h + place, rect.bottom});
    }
    // Posts stand between panes and not at the ends: three panes give posts at 1/3 and 2/3 of the
    // length, two give one in the middle. Each is 6 cm square and comes after the glass to cover
    // it.
    for (int post = 1; post < panes; ++post) {
        const double part = double(post) / panes, half = 0.03 * kMetre;
        const TGPoint place = opening.IsHorizontal() ? TGPoint(rect.left + part * rect.Width(), middle.v)
                                                     : TGPoint(middle.h, rect.top + part * rect.Height());
        Pen(kPen).Fill(kWhiteColor()).Rect(TGRect(place, half, half));
    }
}

void SamplePlan::DrawDoor(const Door& door)
{
    DrawOpening(door.opening);
    // The way to the center is half the door's width along the wall and half the wall's thickness
    // across it, both with a sign. For the entrance, with the hinge at (4.10, 0.36) and the center
    // at (4.60, 0.18), it is (0.50, -0.18) in meters.
    const TGPoint hinge = At(door.x, door.y), toMiddle = door.opening.Rect().MidPt() - hinge;
    const bool isHorizontal = door.opening.IsHorizontal();
    // Twice the part along the wall leads from the hinge to the other jamb: (1.00, 0) for the
    // entrance.
    const TGPoint closed = isHorizontal ? TGPoint(2 * toMiddle.h, 0) : TGPoint(0, 2 * toMiddle.v);
    const double width = closed.Length();
    // The leaf swings away from the middle of the wall, hence the minus sign: for the entrance,
    // -0.18 gives +1.00, down into the hall.
    const TGPoint open = isHorizontal ? TGPoint(0, std::copysign(width, -toMiddle.v))
                                      : TGPoint(std::copysign(width, -toMiddle.h), 0);
    // The arc is swept clockwise, so it starts at the position from which the other one is a
    // quarter turn clockwise. That is the closed leaf for all doors in the table but the one
    // between living and bedroom, which starts at the open leaf.
    const TGPoint start = closed.Cross(open) > 0 ? closed : open;
    // atan2 counts from the right and Arc() from the top, so a quarter turn is added. The closed
    // entrance door points right, which gives 0 + pi / 2.
    Pen(kFinePen, Gray(0.4)).Arc(hinge, width, std::atan2(start.v, start.h) + pi / 2, pi / 2);
    // The open leaf, with 4.5 percent of its width as thickness: about 4 cm for a door of 0.90 m.
    Pen(kPen).Fill(kWhiteColor()).Rect(TGRect(hinge, hinge + open + closed * 0.045));
}

void SamplePlan::DrawOpenings()
{
    // Only the south window, 2.50 m wide, gets three panes. For the windows in the west and east
    // walls, right - left is the thickness of the wall, and they get two.
    for (const Part& window : kWindows)
        Group([&] { DrawWindow(window, window.right - window.left > 2 ? 3 : 2); });
    Group([this] { DrawWindow(kTerraceDoor, 3); });
    Group([this] { DrawOpening(kPassage); });
    for (const Door& door : kDoors) {
        // The same marks as the door tool's, by which others know the closed door.
        TGObject& group = Group([&] { DrawDoor(door); });
        const TGPoint size = door.opening.Rect().Size();
        SetHingedLeaves(group, 1);
        // The last number is the thickness of the wall relative to the width of the door: 0.36 /
        // 1.00 for the entrance, 0.12 / 0.80 = 0.15 for the bath. Smaller through larger side fits
        // walls of both directions.
        SetDoorwayPlace(group, {0, 0, 1, std::min(size.h, size.v) / std::max(size.h, size.v)});
    }
}

// The furniture

void SamplePlan::DrawFurniture()
{
    const auto tone = Gray(0.3);
    // Measures from the origin of a symbol and not from the corner of the house, so it scales
    // without At().
    const auto box = [](double left, double top, double right, double bottom) {
        return TGRect(TGPoint(left, top) * kMetre, TGPoint(right, bottom) * kMetre);
    };
    // Makes a new pencil for each list, since every symbol has its own. The white fill lets a
    // later shape hide the earlier ones below it, as the pillows do with the bed.
    const auto pencil = [&](TGObjectList list) {
        Pencil made(mDB, std::move(list), kFinePen, tone);
        made.Fill(kWhiteColor());
        return made;
    };

    // Place() sets down the origin of a symbol and turns the symbol around it. Here the origin is
    // the middle of the seat, with the back on the upper side, so an unturned chair faces down the
    // sheet.
    const TGSymbolDataRef chair = Symbol("Chair", [&](TGObjectList list) {
        pencil(list).Rect(box(-0.22, -0.22, 0.22, 0.22), 0.12 * kMetre);
        pencil(list).Rect(box(-0.22, -0.26, 0.22, -0.19), 0.05 * kMetre);
    });
    const TGSymbolDataRef bed = Symbol("Double bed", [&](TGObjectList list) {
        pencil(list).Rect(box(-0.9, 0, 0.9, 2.05), 0.08 * kMetre);
        for (const double side : {-0.45, 0.45})
            pencil(list).Rect(box(side - 0.34, 0.1, side + 0.34, 0.52), 0.16 * kMetre);
        pencil(list).Line(TGPoint(-0.9, 0.68) * kMetre, TGPoint(0.9, 0.68) * kMetre);
        pencil(list).Line(TGPoint(0.1, 0.68) * kMetre, TGPoint(0.9, 1.1) * kMetre);
    });
    const TGSymbolDataRef sofa = Symbol("Sofa", [&](TGObjectList list) {
        pencil(list).Rect(box(0, 0, 2.2, 0.9), 0.16 * kMetre);
        for (const double seat : {0.2, 0.8, 1.4})
            pencil(list).Rect(box(seat, 0.24, seat + 0.6, 0.88), 0.1 * kMetre);
    });
    // The back edge is at y = 0, as for the bed, the sofa and the sink, so that the origin can be
    // placed right at a wall.
    const TGSymbolDataRef toilet = Symbol("Toilet", [&](TGObjectList list) {
        pencil(list).Oval(box(-0.18, 0.14, 0.18, 0.64));
        pencil(list).Rect(box(-0.2, 0, 0.2, 0.18), 0.05 * kMetre);
    });
    const TGSymbolDataRef basin = Symbol("Sink", [&](TGObjectList list) {
        pencil(list).Rect(box(-0.3, 0, 0.3, 0.48), 0.12 * kMetre);
        pencil(list).Oval(box(-0.22, 0.12, 0.22, 0.42));
        pencil(list).Oval(box(-0.025, 0.05, 0.025, 0.1));
    });
    const TGSymbolDataRef bathtub = Symbol("Bathtub", [&](TGObjectList list) {
        pencil(list).Rect(box(0, 0, 0.75, 1.7));
        pencil(list).Rect(box(0.07, 0.07, 0.68, 1.63), 0.5 * kMetre);
        pencil(list).Oval(box(0.35, 0.2, 0.4, 0.25));
    });
    const TGSymbolDataRef hob = Symbol("Cooktop", [&](TGObjectList list) {
        pencil(list).Rect(box(0, 0, 0.6, 0.52));
        for (const auto& [x, y, radius] :
             {std::tuple{0.16, 0.15, 0.08}, {0.44, 0.15, 0.1}, {0.16, 0.38, 0.1}, {0.44, 0.38, 0.08}})
            pencil(list).Oval(TGRect(TGPoint(x, y) * kMetre, radius * kMetre, radius * kMetre));
    });
    const TGSymbolDataRef tree = Symbol("Tree", [&](TGObjectList list) {
        const auto green = Gray(0.55);
        Pencil crown(mDB, list, kFinePen, green);
        crown.Oval(box(-0.9, -0.9, 0.9, 0.9));
        for (int branch = 0; branch < 12; ++branch) {
            // Long and short branches take turns every 30 degrees.
            const double angle = branch * pi / 6, reach = branch % 2 ? 0.55 : 0.8;
            crown.Line({0, 0}, TGPoint(std::cos(angle), std::sin(angle)) * reach * kMetre);
        }
        Pencil(mDB, list, kFinePen, green).Fill(green).Oval(box(-0.05, -0.05, 0.05, 0.05));
    });

    // The two points are also the ends of the diagonal, so their order decides how it runs: from
    // bottom left to top right in the kitchen, from top left to bottom right for the other two.
    const auto cupboard = [&](const TGPoint& corner, const TGPoint& opposite) {
        Group([&] {
            pencil(List()).Rect(TGRect(corner, opposite));
            pencil(List()).Line(corner, opposite);
        });
    };

    // Kitchen: a worktop along two walls, with a sink and a hob.
    Pencil worktop = pencil(mDB->CurrentList());
    worktop.Polygon(
        {At(0.36, 0.36), At(3.30, 0.36), At(3.30, 0.96), At(0.96, 0.96), At(0.96, 3.0), At(0.36, 3.0)});
    Group([&] {
        pencil(List()).Rect(TGRect(At(1.25, 0.44), At(2.05, 0.88)), 0.08 * kMetre);
        pencil(List()).Rect(TGRect(At(1.30, 0.49), At(1.66, 0.83)), 0.06 * kMetre);
    });
    Place(hob, At(0.92, 1.7), pi / 2);
    cupboard(At(2.70, 0.96), At(3.30, 0.36));

    // Hall: a wardrobe.
    cupboard(At(5.20, 0.36), At(5.80, 1.80));

    // Bath.
    Place(bathtub, At(7.55, 0.36));
    Place(basin, At(6.40, 0.36));
    // A quarter turn clockwise makes the depth of the symbol run to the left: from the wall at
    // 8.30 to 7.66.
    Place(toilet, At(8.30, 2.9), pi / 2);

    // Study: a desk at the window.
    worktop.Rect(TGRect(At(9.0, 0.42), At(10.7, 1.12)));
    Place(chair, At(9.85, 1.15), pi);
    Group([&] {
        pencil(List()).Rect(TGRect(At(8.42, 1.5), At(8.77, 3.3)));
        for (const double shelf : {2.1, 2.7})
            pencil(List()).Line(At(8.42, shelf), At(8.77, shelf));
    });

    // Living: sofa and table at the west window, the dining table near the kitchen.
    Place(sofa, At(0.42, 7.3), -pi / 2);
    worktop.Rect(TGRect(At(1.75, 5.6), At(2.35, 6.7)), 0.06 * kMetre);
    worktop.Rect(TGRect(At(4.2, 5.2), At(5.9, 6.1)), 0.04 * kMetre);
    for (const double x : {4.65, 5.45}) {
        Place(chair, At(x, 5.02));
        Place(chair, At(x, 6.28), pi);
    }

    // Bedroom.
    Place(bed, At(11.18, 6.88), pi / 2);
    worktop.Rect(TGRect(At(10.78, 5.56), At(11.18, 5.92)));
    cupboard(At(6.72, 5.2), At(7.32, 7.84));

    // Terrace.
    Place(tree, At(7.4, kDepth + 1.5));
    Place(tree, At(9.3, kDepth + 1.2), 0.4, 0.8, 0.8);
    worktop.Oval(TGRect(At(4.4, kDepth + 1.2), 0.45 * kMetre, 0.45 * kMetre));
    // Offsets from the middle of the terrace table. The turns put the backs of the chairs on the
    // outside.
    for (const auto& [x, y, angle] : {std::tuple{-0.62, 0.0, -pi / 2}, {0.62, 0.0, pi / 2}})
        Place(chair, At(4.4 + x, kDepth + 1.2 + y), angle);
}

TGSymbolDataRef SamplePlan::Symbol(const char* name, const std::function<void(TGObjectList)>& draw)
{
    TGSymbolDataRef symbol;
    symbol.SetName(QString::fromLatin1(name));
    symbol.SetScale(kScale);
    // The shapes are in points at the scale set above, like the drawing itself. The symbol is
    // complete before it is added to the database.
    draw(symbol.List());
    mDB->AddSymbol(symbol);
    return symbol;
}

void SamplePlan::Place(const TGSymbolDataRef& symbol, const TGPoint& place, double angle, double hScale,
                       double vScale)
{
    TGObject instance(TGObjectType::user);
    instance.UserData().SetSymbolData(symbol);
    instance.SetSymbolPt(place);
    instance.SetSymbolAngle(angle);
    instance.SetSymHScale(hScale);
    instance.SetSymVScale(vScale);
    mDB->CurrentList().Append(mDB, instance);
}

// Dimensions and texts

void SamplePlan::DrawDimensions()
{
    // Draws one dimension between each place and the next, so ten places give nine. The side is
    // the coordinate of the measured points across the chain, and a negative distance puts the
    // dimensions above or to the left of them.
    const auto chain = [this](std::initializer_list<double> places, bool along, double distance,
                              double side) {
        const double* from = places.begin();
        for (const double* to = from + 1; to != places.end(); from = to++) {
            if (along)
                Dimension(At(*from, side), At(*to, side), {0, distance * kMetre});
            else
                Dimension(At(side, *from), At(side, *to), {distance * kMetre, 0});
        }
    };
    // The edges of the north windows and of the entrance, in ascending order. The parts add up to
    // the 11.60 of the outer chain.
    chain({0, 0.90, 2.50, 4.10, 5.10, 6.60, 7.50, 9.00, 10.60, kWidth}, true, -0.75, 0);
    chain({0, kWidth}, true, -1.35, 0);
    chain({0, 4.70, 6.50, kDepth}, false, -0.75, 0);
    chain({0, kDepth}, false, -1.35, 0);
    chain({0, 4.80, 6.60, kDepth}, false, 0.75, kWidth);
}

void SamplePlan::Dimension(const TGPoint& from, const TGPoint& to, const TGPoint& offset)
{
    constexpr double kGap = 0.15, kBeyond = 1.5 * kMillimetre;

    TGObject group(TGObjectType::grp);
    group.SetSpecialGroupKind(TGGroupType::linearDim);
    TGObject dimension(TGObjectType::dimLine);
    InitDimHandle(mDB, dimension);
    dimension.SetLine({from + offset, to + offset});
    const TGSharedResource<TGLineEndType> slash(TGLineEndType({3.2, 3.2}, TGArrowType::slash, 0));
    // Starts from the look that the dimension has after InitDimHandle(), and changes only the
    // line, the arrows and the fill.
    TGAttributeRec look = dimension.Attributes();
    look.SetPenSize(kFinePen);
    look.SetArrow1(slash);
    look.SetArrow2(slash);
    look.SetArrowAtStart(true);
    look.SetArrowAtEnd(true);
    look.SetFillPattern(kNonePat());
    dimension.SetAttributes(look);
    DimLine(mDB, dimension, kScale);

    // The members have fixed positions; the last two are for outside arrows.
    TGObjectList members = group.GroupList();
    members.Append(mDB, dimension);
    Pencil witness(mDB, members, kFinePen);
    // Points away from the house with length 1. The offset must not be zero, since it would have
    // no direction.
    const TGPoint direction = offset / LineLength({}, offset);
    // The gap is a real length, the end one on paper: a witness line starts 0.15 m, or 8.5 points,
    // off the wall and ends 1.5 mm beyond the dimension line.
    for (const TGPoint& end : {from, to})
        witness.Line(end + direction * kGap * kMetre, end + offset + direction * kBeyond);
    members.Append(mDB, TGObject());
    members.Append(mDB, TGObject());
    mDB->CurrentList().Append(mDB, group);
}

void SamplePlan::Text(const QString& text, const TGPoint& middle, double size, bool bold, double angle)
{
    TGObject caption;
    const Platform::Font font(bold ? QStringLiteral("LiberationSans-Bold") : QStringLiteral("LiberationSans"),
                              size);
    CreateTextObject(text, font, size, Platform::TextAlignment::Center, middle, angle, caption);
    List().Append(mDB, caption);
}

void SamplePlan::LeftText(const QString& text, const TGPoint& baseline, double size, bool bold)
{
    TGObject caption;
    CreateTextObject(text, size, bold, false, 0, baseline, caption);
    mDB->CurrentList().Append(mDB, caption);
}

void SamplePlan::RightText(const QString& text, const TGPoint& baselineEnd, double size, bool bold)
{
    TGObject caption;
    CreateTextObject(text, size, bold, false, 0, baselineEnd, caption);
    TGText& aligned = *caption.TextData();
    aligned.SetAlignment(Platform::TextAlignment::Right);
    // The text was created at the wanted end, so it has to move until its right edge is there: if
    // the bounds end 40 points too far right, it shifts by -40. The alignment is set first, as the
    // bounds are measured with it.
    aligned.Offset({baselineEnd.h - aligned.Bounds().right, 0});
    mDB->CurrentList().Append(mDB, caption);
}

void SamplePlan::DrawTexts()
{
    // The area label takes the center of the room, so the name goes about 16 points above it.
    const TGPoint aboveArea(0, -0.28 * kMetre);
    for (const Room& room : kRooms)
        Text(QString::fromLatin1(room.name), room.Rect().MidPt() + aboveArea, 11, true);
    Text(QStringLiteral("Terrace"), At(2.2, kDepth + 1.3), 11, true);
}

// Title block, floor areas, north arrow and scale bar

void SamplePlan::DrawTitleBlock()
{
    Pen(kCutPen).Rect(kFrame);
    const TGRect& block = kTitleBlock;
    Pen(kCutPen).Rect(block);
    Pencil rule = Pen(kFinePen);
    // Splits the 40 mm of the block into 22 for the titles and 18 for the fields.
    const double middle = block.top + 22 * kMillimetre;
    rule.Line({block.left, middle}, {block.right, middle});
    for (const double part : {1 / 3.0, 2 / 3.0}) {
        const double place = block.left + part * block.Width();
        rule.Line({place, middle}, {place, block.bottom});
    }
    const double inset = 3 * kMillimetre;
    LeftText(QStringLiteral("House in the Orchard"), {block.left + inset, block.top + 9 * kMillimetre}, 15,
             true);
    LeftText(QStringLiteral("Ground floor plan"), {block.left + inset, block.top + 17 * kMillimetre}, 11);
    // Scale and paper size are plain text here and have to be kept in step with kScale and
    // SetUpSheet() by hand.
    const std::pair<const char*, const char*> fields[] = {
        {"Scale", "1 : 50"}, {"Sheet", "A3"}, {"Drawing", "A-101"}};
    double left = block.left + inset;
    for (const auto& [title, value] : fields) {
        LeftText(QString::fromLatin1(title), {left, middle + 5 * kMillimetre}, 6.5);
        LeftText(QString::fromLatin1(value), {left, middle + 13 * kMillimetre}, 12, true);
        left += block.Width() / 3;
    }
}

void SamplePlan::DrawSchedule()
{
    // The table runs from 317 to 398 mm across the sheet. The dimension line east of the house is
    // at 309 mm, so there is little room to widen it.
    constexpr double kRow = 6 * kMillimetre, kLeft = kTitleBlock.left + 12 * kMillimetre,
                     kRight = kFrame.right - 12 * kMillimetre;
    double y = At(0, 0).v;
    Pencil rule = Pen(kFinePen, Gray(0.5));
    TGUnitRecord units = mDB->EffectiveUnits();
    units.SetAreaUnits(kSquareMetres);
    // Shares y with the code around it: the baseline of the next row, which each call moves down
    // by one row.
    const auto row = [&](const QString& name, double area, bool bold) {
        LeftText(name, {kLeft, y}, 8, bold);
        // The units carry the scale, so the area goes in as square points on paper: 9.2 square
        // meters are about 29,570 of them.
        RightText(AreaToString(units, area * kMetre * kMetre), {kRight, y}, 8, bold);
        rule.Line({kLeft, y + 0.3 * kRow}, {kRight, y + 0.3 * kRow});
        y += kRow;
    };
    LeftText(QStringLiteral("Floor areas"), {kLeft, y}, 11, true);
    Pen(kPen).Line({kLeft, y + 0.4 * kRow}, {kRight, y + 0.4 * kRow});
    y += 1.4 * kRow;
    double total = 0;
    for (const Room& room : kRooms) {
        row(QString::fromLatin1(room.name), room.Area(), false);
        // Adds the rounded areas, so the last row is the sum of the numbers shown above it.
        total += room.Area();
    }
    row(QStringLiteral("Ground floor"), total, true);
}

void SamplePlan::DrawNorthArrow()
{
    const TGPoint center(kFrame.right - 24 * kMillimetre, kTitleBlock.top - 42 * kMillimetre);
    const double radius = 9 * kMillimetre;
    Pen(kPen).Oval(TGRect(center, radius, radius));
    const TGPoint tip = center - TGPoint(0, radius), foot = center + TGPoint(0, radius * 0.55);
    // The halves share the edge from tip to foot, black in the west and white in the east. Their
    // lower corners are at sqrt(0.55 * 0.55 + 0.8 * 0.8) = 0.97 of the radius, just inside the
    // circle.
    Pen(kFinePen).Fill(kBlackColor()).Polygon({tip, center + TGPoint(-radius * 0.55, radius * 0.8), foot});
    Pen(kFinePen).Fill(kWhiteColor()).Polygon({tip, center + TGPoint(radius * 0.55, radius * 0.8), foot});
    Text(QStringLiteral("N"), tip - TGPoint(0, 1.5 * kMillimetre), 11, true);
}

void SamplePlan::DrawScaleBar()
{
    const TGPoint start(kTitleBlock.left + 12 * kMillimetre, kTitleBlock.top - 14 * kMillimetre);
    const double height = 2 * kMillimetre;
    // Four fields of one real meter, 20 mm each on paper. They are built from kMetre and so follow
    // a change of kScale.
    for (int metre = 0; metre < 4; ++metre) {
        const TGPoint left = start + TGPoint(metre * kMetre, 0);
        Pen(kFinePen)
            .Fill(metre % 2 ? kWhiteColor() : kBlackColor())
            .Rect(TGRect(left, left + TGPoint(kMetre, height)));
        // Each number belongs to the left edge of its field; the end of the last one gets its own
        // text with the unit.
        Text(QString::number(metre), left - TGPoint(0, kMillimetre), 6.5);
    }
    Text(QStringLiteral("4 m"), start + TGPoint(4 * kMetre, -kMillimetre), 6.5);
}

} // namespace

// Meant for a new drawing: the current layer is renamed to Floors, and layers that already have
// one of the titles are drawn into again.
void DrawSamplePlan(TGPtr<TGDB> db)
{
    SamplePlan(db).Draw();
}

// Needs the application, Strokeworks and the file translators to be set up, as main() does. The
// result is that of the writer.
bool SaveSamplePlan(const QString& path)
{
    TGDrawingDocument document;
    Platform::PageFormat& page = document.PrintInfo()->format;
    page.paperName = QStringLiteral("A3");
    // The size is given upright, 297 by 420 mm, with the sides swapped; the orientation below
    // makes the page wide.
    page.paperSize = QSizeF(kSheet.v, kSheet.h);
    page.printerMargins = {}; // not needed: the frame is inside the printable area
    page.orientation = Platform::PageFormat::Orientation::Landscape;
    DrawSamplePlan(document.DB());
    // Drops the undo steps that the drawing may have left, before the file is written.
    document.DB()->ClearUndo();
    return WriteFileWithXTNLTranslator(TessagramTranslator(), document.DB(), QUrl::fromLocalFile(path));
}
