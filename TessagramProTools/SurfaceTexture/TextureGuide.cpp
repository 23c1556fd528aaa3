/*
 * Shows a dialog with a chart of processes against roughness grades, and beside it drawn samples
 * of machined surfaces. Both views read the same settings record, and only a click in the chart
 * changes it. The click sets the grade and then calls back to the dialog, whose update functions
 * repaint the two views. The chart has columns only for preferred grades, so ColumnOf and GradeOf
 * translate between a column and an index in kTextureGrades. The column of the chosen grade also
 * sets how coarse the marks in the samples are.
 */
#include "TessagramProTools/SurfaceTexture/TextureGuide.h"

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramProTools/PlugIn.h"
#include "TessagramProTools/SurfaceTexture/SurfaceTextureRec.h"

#include <QMouseEvent>
#include <QPainter>

#include <random>

namespace {

constexpr double kRowHeight = 14;
constexpr double kColumnWidth = 37;
constexpr double kFirstColumn = 18; ///< finer surfaces are to its left
// Must not exceed the number of preferred grades in kTextureGrades, because GradeOf searches until
// it finds the grade of a column.
constexpr int kColumns = 11;        ///< one for each grade of the short series
// X turns this into 18 + 100 * 37 = 3718 and then limits it to the right edge, so any column far
// enough outside would do.
constexpr double kBeyond = 100;     ///< to the right of all columns
const QColor kPaper(255, 255, 198), kRare(214, 214, 214), kUsual(150, 205, 140), kShade(0, 0, 0, 20);

/// In columns. Numbers below 0, and kBeyond, stand for the edges of the chart.
struct Process
{
    const char* name;
    // The usual range lies within the rare one in each row. It is painted second, so the rare
    // color remains only at the ends.
    double rareFrom, rareTo;
    double usualFrom, usualTo;
    // The column at which the name begins, chosen for each row apart from its bars.
    double label;
} const kProcesses[] = {
    {"broaching, reaming", 4, 8, 5, 7, 1},
    {"milling", 3, 10, 5, 8, 1},
    {"drilling, chemical milling", 5, 9, 6, 8, 1},
    {"electrical discharge machining", 5, 9, 6, 7.5, 1},
    {"electro-chemical", 1, 9, 3, 7, 3},
    {"boring, turning", 0, 10, 4, 8, 4},
    {"barrel finishing", 1, 7, 3, 5, 7},
    {"electrolytic grinding", 2, 5, 3, 4.5, 5},
    {"roller burnishing", 2, 5, 3, 4, 5},
    {"electron beam, laser", 3, 8, 5, 8, 0},
    {"grinding", 0, 8, 2, 6, 8},
    {"honing", 0, 6, 2, 5, 6},
    {"electro-polish", -1, 6, 2, 5, 6},
    {"polishing", -1, 5, 2, 4, 5},
    {"lapping", -1, 5, 1, 4, 5},
    {"superfinishing", -1, 5, 0, 3, 5},
    {"sand casting, hot rolling", 8, kBeyond, 9, 10, 4},
    {"forging", 6, 10, 7, 9, 4},
    {"perm mold casting", 5, 8, 6, 7, 2},
    {"investment casting", 4, 8, 6, 7, 1},
    {"extruding", 4, 9, 5, 7, 2},
    {"cold rolling, drawing", 3, 8, 5, 7, 0},
    {"die casting", 4, 7, 5, 6, 2},
    {"flame cutting", 6, kBeyond, 7, 10, 4},
    {"snagging", 7, kBeyond, 8, 10, 5},
    {"sawing", 5, kBeyond, 6, 10, 4},
    {"planing, shaping", 4, 10, 6, 9, 1},
};

int ColumnOf(aTextureUnit grade)
{
    // Counts the preferred grades up to and including this one. If only grades 0 and 3 are
    // preferred, grades 0 to 3 give columns 0, 0, 0 and 1: a grade between two columns belongs to
    // the one on its left. The limit at the end is for grades before the first preferred one,
    // which would give -1.
    int column = -1;
    for (aTextureUnit each = 0; each <= grade; ++each)
        column += kTextureGrades[size_t(each)].isPreferred;
    return std::max(column, 0);
}

aTextureUnit GradeOf(int column)
{
    // Finds the first preferred grade that reaches the column; with grades 0 and 3 preferred,
    // column 1 gives 3. The test for preferred grades is needed as well, since ColumnOf also gives
    // 0 for a grade before the first preferred one. The column must exist, as nothing else ends
    // the loop.
    aTextureUnit grade = 0;
    while (!kTextureGrades[size_t(grade)].isPreferred || ColumnOf(grade) < column)
        ++grade;
    return grade;
}

/// A chart of processes and the grades that they achieve.
class GuideView : public QWidget
{
public:
    GuideView(SurfaceTextureRec& settings, std::function<void()> changed)
        : mSettings(settings), mChanged(std::move(changed))
    {
        // The width is 2 * 18 + 37 * 10 + 4 = 410. The height has room for the header, the
        // processes, a small gap and the legend, with a quarter of a row to spare.
        setFixedSize(int(kFirstColumn * 2 + kColumnWidth * (kColumns - 1)) + 4,
                     int(kRowHeight * (std::size(kProcesses) + 2.5)));
    }

protected:
    void paintEvent(QPaintEvent*) override;
    void mousePressEvent(QMouseEvent* event) override
    {
        // Rounds to the nearest column, as the columns are centered on their positions. A click at
        // x = 130 gives 3.03 and so column 3; one at x = 409 gives 10.57, which rounds to 11 and
        // is limited to 10.
        const double column = (event->position().x() - kFirstColumn) / kColumnWidth;
        mSettings.SetTheUnit(GradeOf(std::clamp(qRound(column), 0, kColumns - 1)));
        // Called after the grade is set, so that whatever is repainted shows the new one.
        mChanged();
    }

private:
    double X(double column) const
    {
        // Brings the columns that stand for the edges into the widget: -1 would be at -19 and
        // becomes 1, and kBeyond becomes the width less 1.
        return std::clamp(kFirstColumn + column * kColumnWidth, 1.0, width() - 1.0);
    }
    void DrawBar(QPainter& painter, double row, double from, double to, const QColor& color) const
    {
        // One pixel is left free above and below, which separates the bars of neighboring rows by
        // two.
        painter.fillRect(QRectF(X(from), row * kRowHeight + 1, X(to) - X(from), kRowHeight - 2), color);
    }
    void DrawLabel(QPainter& painter, double row, double column, const QString& text) const
    {
        const QRectF place(X(column) + 4, row * kRowHeight, width(), kRowHeight);
        painter.drawText(place, Qt::AlignLeft | Qt::AlignVCenter | Qt::TextSingleLine, text);
    }

    SurfaceTextureRec& mSettings;
    std::function<void()> mChanged;
};

void GuideView::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.fillRect(rect(), kPaper);
    QFont font = painter.font();
    font.setPixelSize(11);
    painter.setFont(font);
    painter.setPen(Qt::black);
    for (int column = 0; column < kColumns; ++column)
        painter.drawText(QRectF(X(column) - kColumnWidth / 2, 0, kColumnWidth, kRowHeight), Qt::AlignCenter,
                         mSettings.UnitHeightStr(GradeOf(column)));
    double row = 1;
    for (const Process& process : kProcesses) {
        DrawBar(painter, row, process.rareFrom, process.rareTo, kRare);
        DrawBar(painter, row, process.usualFrom, process.usualTo, kUsual);
        // The row advances only here, after both bars and the name have used it.
        DrawLabel(painter, row++, process.label, GetLocalizedNSString(QString::fromUtf8(process.name)));
    }
    // Sets the legend apart from the last process. Its two bars use the same colors as the chart.
    row += 0.25;
    DrawBar(painter, row, -1, 5, kUsual);
    DrawLabel(painter, row, 1, GetLocalizedNSString(u"average application"_qs));
    DrawBar(painter, row, 5, kBeyond, kRare);
    DrawLabel(painter, row, 6, GetLocalizedNSString(u"less frequent application"_qs));

    for (int column = 0; column < kColumns; ++column) {
        // Shades every column except the chosen ones, over the finished chart, with a color thin
        // enough for the bars to show through. For a range, only its two ends stay lit, not the
        // columns between them.
        const bool isLit =
            column == ColumnOf(mSettings.mTheUnit) ||
            (mSettings.mTheStyle == aTextureStyle::range && column == ColumnOf(mSettings.mOtherUnit));
        if (!isLit)
            painter.fillRect(QRectF(X(column) - kColumnWidth / 2, 0, kColumnWidth, height()), kShade);
    }
}

/// Draws the marks that a tool leaves, at distances of `step`. The random numbers are the same each time, so
/// that the sample never changes.
using DrawMarks = void (*)(QPainter& painter, QSizeF size, double step, std::mt19937& random);

double Between(std::mt19937& random, double low, double high)
{
    return std::uniform_real_distribution(low, high)(random);
}

void DrawScratches(QPainter& painter, QSizeF size, double step, std::mt19937& random)
{
    // Finer surfaces get more and shorter scratches: a step of 1.3 gives 391 of them, a step of
    // 10.3 only 79.
    for (int count = int(900 / (step + 1)); count > 0; --count) {
        // With parentheses, the order of the random numbers would depend on the compiler.
        const QPointF middle{Between(random, 0, size.width()), Between(random, 0, size.height())};
        const double angle = Between(random, 0, 3.14), half = 2 + step;
        const QPointF arm(half * std::cos(angle), half * std::sin(angle));
        painter.drawLine(middle - arm, middle + arm);
    }
}

template <bool upright>
void DrawGrooves(QPainter& painter, QSizeF size, double step, std::mt19937& random)
{
    // Upright grooves are spaced across the width and run along the height; the others swap the
    // two.
    const double across = upright ? size.width() : size.height(),
                 along = upright ? size.height() : size.width();
    // Each gap differs by up to a tenth from the step, so that the grooves look cut and not ruled.
    // The step must be above 0 for the loop to end.
    for (double place = 0; place < across; place += step * Between(random, 0.9, 1.1))
        painter.drawLine(upright ? QLineF(place, 0, place, along) : QLineF(0, place, along, place));
}

void DrawGroundLines(QPainter& painter, QSizeF size, double step, std::mt19937& random)
{
    for (int count = int(500 / (step + 1)); count > 0; --count) {
        // Lines may begin up to 20 to the left of the sample, so that some are cut by that edge as
        // they are by the right one.
        const double y = Between(random, 0, size.height()), x = Between(random, -20, size.width());
        painter.drawLine(QLineF(x, y, x + Between(random, 10, 45), y));
    }
}

void DrawSweeps(QPainter& painter, QSizeF size, double step, std::mt19937&)
{
    // Each arc is the right half of an ellipse twice as high as the sample and centered on it, so
    // its ends lie outside. Qt counts angles in sixteenths of a degree. The first place is one
    // radius to the left, where the arc just touches the left edge.
    const double radius = size.height();
    for (double place = -radius; place < size.width(); place += step)
        painter.drawArc(QRectF(place, -radius / 2, radius, 2 * radius), -90 * 16, 180 * 16);
}

const struct
{
    const char* name;
    DrawMarks draw;
} kSurfaces[] = {
    {"lapping", DrawScratches},       {"reaming", DrawGrooves<false>},
    {"grinding", DrawGroundLines},    {"horizontal milling", DrawGrooves<true>},
    {"vertical milling", DrawSweeps}, {"turning", DrawGrooves<true>},
};

class SurfacesView : public QWidget
{
public:
    explicit SurfacesView(const SurfaceTextureRec& settings) : mSettings(settings)
    {
        // The same height as the chart, so that the two views line up.
        setFixedSize(130, int(kRowHeight * (std::size(kProcesses) + 2.5)));
    }

protected:
    void paintEvent(QPaintEvent*) override
    {
        const double height = this->height() / double(std::size(kSurfaces));
        // Runs from 1.3 for the first column to 10.3 for the last. Only the first grade of a range
        // counts.
        const double step = 1.3 + 0.9 * ColumnOf(mSettings.mTheUnit);
        QPainter painter(this);
        painter.setRenderHint(QPainter::Antialiasing);
        QRectF place(0, 0, width(), height);
        for (const auto& surface : kSurfaces) {
            // Each surface starts its own sequence, so adding or reordering surfaces does not
            // change how the others look.
            std::mt19937 random(1);
            painter.setPen(palette().color(QPalette::WindowText));
            painter.drawText(place, Qt::AlignLeft | Qt::AlignTop,
                             GetLocalizedNSString(QString::fromUtf8(surface.name)));
            const QRectF sample = place.adjusted(0, fontMetrics().height() + 1, 0, -6);
            painter.save();
            // The marks go beyond the sample on purpose, and would otherwise cover the names and
            // the neighboring samples.
            painter.setClipRect(sample);
            painter.fillRect(sample, QColor(196, 200, 204));
            painter.translate(sample.topLeft());
            // Coarser marks are also thicker, from about 0.46 to 1.59 in the last column, just
            // below the limit.
            painter.setPen(QPen(QColor(96, 100, 106), std::min(1.6, 0.3 + step / 8)));
            surface.draw(painter, sample.size(), step, random);
            painter.restore();
            place.translate(0, height);
        }
    }

private:
    const SurfaceTextureRec& mSettings;
};

} // namespace

void ShowTextureGuide(TGPtr<TGDB> db, SurfaceTextureRec& settings)
{
    FWDialog dialog(db, GetLocalizedNSString(u"Roughness of Processes"_qs));
    // The action is empty because the view has already changed the settings when it calls this;
    // what remains is for the dialog to respond.
    auto* const chart = new GuideView(settings, [&dialog] { dialog.Act([] {}); });
    auto* const surfaces = new SurfacesView(settings);
    dialog.Edit(settings);
    dialog.line({"mGuide", {}}, [&] {
        dialog.custom({"mGuideView", {}}, chart, [chart] { chart->update(); });
        dialog.custom({"mSurfaces", {}}, surfaces, [surfaces] { surfaces->update(); });
    });
    dialog.RunDialog();
}
