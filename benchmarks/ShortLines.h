/*
 * Supplies the lines, the page and the pen widths that the drawing benchmarks share, so that their
 * times can be compared. Lines creates the strokes, and kLinesInOnePen and kWidths determine when
 * the pen changes and to what. BarePainter draws all this with nothing but a QPainter and gives
 * the time to compare with.
 */
#pragma once

#include "QuorCommon/TGLine.h"

#include <QImage>
#include <QPainter>
#include <benchmark/benchmark.h>

#include <random>
#include <vector>

// Short lines for all benchmarks that are compared with a QPainter, always the same and in the same pens.

constexpr int kPageSide = 1000;
constexpr std::size_t kLinesInOnePen = 100;
constexpr double kWidths[] = {0.5, 1, 2};

inline QImage Page()
{
    return QImage(kPageSide, kPageSide, QImage::Format_ARGB32_Premultiplied);
}

inline std::vector<TGLine> Lines(std::size_t count, double side)
{
    // The fixed seed makes each call return the same lines.
    std::mt19937 random(1);
    std::uniform_real_distribution<double> place(0, side), length(-8, 8);
    std::vector<TGLine> lines(count);
    for (TGLine& line : lines) {
        line.p1 = {place(random), place(random)};
        // Only the start is kept within `side`. A line that starts at 999 may end at nearly 1007.
        line.p2 = line.p1 + TGPoint(length(random), length(random));
    }
    return lines;
}

/// For comparison with the drawing classes.
inline void BarePainter(benchmark::State& state)
{
    const std::vector<TGLine> lines = Lines(100'000, kPageSide);
    QImage page = Page();
    for (auto _ : state) {
        QPainter painter(&page);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.fillRect(page.rect(), Qt::white);
        for (std::size_t i = 0; i < lines.size(); ++i) {
            if (i % kLinesInOnePen == 0)
                painter.setPen(QPen(Qt::black, kWidths[i / kLinesInOnePen % 3], Qt::SolidLine, Qt::RoundCap,
                                    Qt::SvgMiterJoin));
            painter.drawLine(QLineF(lines[i].p1, lines[i].p2));
        }
    }
}
