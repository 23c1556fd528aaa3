/*
 * Enters a closed contour with the spline tool, corrects it during the entry, saves it and opens
 * the file again. The list `nodes` is kept in step with the drawing and serves as the expected
 * course throughout. RunsThrough picks the nodes out of the curve and compares them with that
 * list.
 */
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "TessagramPro/ProceduralScenario.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"

#include <QTemporaryDir>

namespace {

/// Draws a contour line through points that a surveyor measured.
class Contour : public ProceduralScenario
{
protected:
    static TGObject Curve(const TGObject& spline) { return spline.GroupList()[0]; }
    static testing::AssertionResult RunsThrough(const TGObject& spline, const std::vector<TGPoint>& nodes)
    {
        std::vector<TGPoint> found;
        const std::vector<TGPoint> points = Curve(spline).PolygonRef().Points();
        // The nodes stand at 1, 4, 7 and so on, and the two points between neighbouring nodes are
        // passed over.
        for (size_t index = 1; index < points.size(); index += 3)
            found.push_back(points[index]);
        return SameShapes({PolyShape(found)}, {PolyShape(nodes)});
    }
};

TEST_F(Contour, RunsThroughMeasuredPointsAndIsCorrectedPointByPoint)
{
    // In inches from the corner of the drawing.
    const TGPoint measured[] = {{1, 3},   {2, 2}, {3, 1.5}, {4, 1}, {5, 1.5}, {6, 2},
                                {6.5, 3}, {6, 4}, {5, 4.5}, {4, 5}, {3, 4.5}, {2, 4}};
    std::vector<TGPoint> nodes;
    for (const TGPoint& point : measured)
        nodes.push_back(point * 72);
    // The first node is repeated at the end, because the curve is closed by a click on its start.
    nodes.push_back(nodes.front());
    const TGPoint aside(10, -15);

    Choose(fwSplineToolID);
    Clicking(nodes.front()).Move(At(nodes.front() + TGPoint(30, 30)));
    for (size_t index = 1; index < std::size(measured); ++index)
        Typing({QString::number(measured[index].h) + "\"", QString::number(measured[index].v) + "\""});
    Clicking(nodes.front()).Run();
    ASSERT_EQ(Objects().size(), 1u);
    EXPECT_TRUE(Curve(Objects()[0]).Closed());
    EXPECT_TRUE(RunsThrough(Objects()[0], nodes));

    // Moves three points, and undoes the last two moves.
    player->KeyDown(Qt::Key_Alt);
    Clicking(nodes[3]).KeyUp(Qt::Key_Alt);
    for (const size_t moved : {3, 5, 7})
        Dragging(nodes[moved], nodes[moved] + aside);
    player->KeyDown(Qt::Key_Control);
    Tapping(Qt::Key_Z), Tapping(Qt::Key_Z).KeyUp(Qt::Key_Control);

    // Saving during the entry must lose nothing.
    const QTemporaryDir folder;
    const QString path = folder.filePath("contour.tx10");
    document->setFile(path, TessagramTranslator());
    player->KeyDown(Qt::Key_Control);
    Tapping(Qt::Key_S).KeyUp(Qt::Key_Control).Run();
    // Nodes 3, 5 and 7 were moved and the last two moves undone, so only node 3 differs.
    nodes[3] += aside;
    EXPECT_FALSE(InEntry());
    EXPECT_FALSE(document->isEdited());
    EXPECT_TRUE(RunsThrough(Objects()[0], nodes));

    // The player is released before the documents it has been acting on are closed.
    player.reset();
    CloseAll();
    TGDocument* const again = OpenDocument(path);
    ASSERT_TRUE(again);
    EXPECT_TRUE(RunsThrough(again->DB()->CurrentList()[0], nodes));
}

} // namespace
