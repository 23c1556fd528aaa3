/*
 * Does the index arithmetic for polygons with three points per node, keeps handles and closing
 * nodes in step, and finds the point under a click.
 */
#include "Tessagramdb/Geometry/BezierNodes.h"

namespace {

constexpr int kNodeSize = 3;
constexpr double kPickPixels = 4;

void CopyNode(TGPolygonRef& polygon, int from, int to)
{
    for (int i = 0; i < kNodeSize; ++i)
        polygon.SetPoint(to + i, polygon.GetPoint(from + i));
}

} // namespace

bool IsMainNode(int index)
{
    // The remainder of a negative index can be negative in C++, so the node size is added: -2
    // gives -2 + 3 = 1 and counts as a node.
    return (index % kNodeSize + kNodeSize) % kNodeSize == 1;
}

int MainNode(int index)
{
    return index / kNodeSize * kNodeSize + 1;
}

int BezSegNum(int index)
{
    // Handles 2 and 3 both give 1, since they shape the curve between nodes 1 and 4; node 4 gives
    // 2.
    return (index - 1) / kNodeSize + 1;
}

int LastBezSegment(const TGPolygonRef& polygon)
{
    return polygon.LastIndex() / kNodeSize;
}

void SyncFstLst(TGPolygonRef polygon)
{
    if (polygon.size() >= kNodeSize)
        CopyNode(polygon, 0, polygon.size() - kNodeSize);
}

void SyncLstLst(TGPolygonRef polygon)
{
    if (polygon.size() >= kNodeSize)
        CopyNode(polygon, polygon.size() - kNodeSize, 0);
}

void FstCoLinearPt(const TGPoint& node, const TGPoint& handle, TGPoint& opposite)
{
    opposite = node + (node - handle);
}

void PivotPt(const TGPoint& node, const TGPoint& handle, TGPoint& opposite)
{
    // A handle at the position of its node has no direction, so the opposite one stays where it is.
    if (handle != node)
        opposite = node + (node - handle).Normalized() * LineLength(node, opposite);
}

bool SearchPt(const TGPoint& click, const TGPolygonRef& polygon, int& index, bool handlesOnly, double scale)
{
    // The reach shrinks as the scale grows, so that it stays the same on the screen: 2 units at a
    // scale of 2.
    const TGRect reach(click, kPickPixels / scale, kPickPixels / scale);
    const auto search = [&](bool nodes) {
        for (int i = 0; i < polygon.size(); ++i) {
            if (IsMainNode(i) == nodes && reach.Contains(polygon.GetPoint(i))) {
                index = i;
                return true;
            }
        }
        return false;
    };
    return (!handlesOnly && search(true)) || search(false);
}
