#pragma once

#include "Person.h"

#include <QPolygonF>

namespace People {

/// A row of the table of figures: a scene, and the size and the number of points of its outline.
struct Figure
{
    /// In inches. 72 inches are 1 in the data.
    double width = 0;
    double height = 0;
    int pointCount = 0;
    std::vector<Person> people;
    /// Draws an animal or a machine. If it is set, the poses of the people are not adjusted.
    Sketch (*thing)() = nullptr;
    /// The position in the data of the center of the outline's lower edge.
    QPointF base;
};

struct FigureGroup
{
    const char* name;
    std::vector<Figure> figures;
};

const std::vector<FigureGroup>& FigureGroups();

/// Returns the outline in the coordinates of the data: 1 is six feet, and y grows downward. If the scene
/// can't be fitted to its size, returns an empty outline and sets `fault` to the reason.
QPolygonF OutlineOf(const Figure& figure, QString& fault);

} // namespace People
