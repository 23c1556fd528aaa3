#pragma once

#include "Person.h"

#include <QPolygonF>

namespace People {

/// One row of the table: a scene, and the box and the number of points that its outline has.
struct Figure
{
    /// In inches, of which 72 are 1 in the data.
    double width = 0;
    double height = 0;
    int pointCount = 0;
    std::vector<Person> people;
    /// An animal or a machine. People keep their poses exactly beside it.
    Sketch (*thing)() = nullptr;
    /// Where the middle of the box's lower edge lies in the data.
    QPointF base;
};

struct FigureGroup
{
    const char* name;
    std::vector<Figure> figures;
};

const std::vector<FigureGroup>& FigureGroups();

/// The outline in the frame of the data: 1 is six feet, y runs downwards. Where the scene cannot be brought
/// into its box it is empty, and `fault` says why.
QPolygonF OutlineOf(const Figure& figure, QString& fault);

} // namespace People
