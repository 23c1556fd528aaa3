/*
 * Turns positions into the text that dimension points show. The functions for x, y and height
 * subtract the zero point of the given units and format the difference; AssembleDimPtStr calls
 * them for the coordinates that are switched on, gathers the results into rows, and puts the
 * user's lines above them.
 */
#include "TessagramPro/Tools/DimensionPoints/DimensionPointTexts.h"

#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/LengthText.h"

#include <QStringList>

namespace {

/// Formats a length like dimensions in the drawing, not like coordinates on screen.
QString Written(const TGUnitRecord& units, double length)
{
    return UnitsToString(units, length, LengthForm::drawn);
}

/// Returns the text in one unit, or in both for dual values.
template <typename Text>
QString InUnits(const DimensionPointLabel& label, QChar separator, Text text)
{
    if (!label.dual)
        return text(label.main);
    // The second value is in brackets, as in "2 [ 5 ]" with a space as separator.
    return text(label.top) + separator + u"[ "_qs + text(label.bottom) + u" ]"_qs;
}

// One line of coordinates. Its prefix is that of the value that started it; values added later
// lose theirs.
struct Row
{
    QString prefix;
    QStringList values;
};

} // namespace

QString GetXString(TGPtr<TGDB>, const TGUnitRecord& units, double h)
{
    return Written(units, h - units.ZeroPt().h);
}

QString GetYString(TGPtr<TGDB> db, const TGUnitRecord& units, double v)
{
    // With the zero point at 100, a v of 130 gives 30, or -30 if the axis is flipped. Without a
    // drawing it counts down.
    const double down = v - units.ZeroPt().v;
    return Written(units, db && db->VerticalAxisFlipped() ? -down : down);
}

QString GetHeightString(TGPtr<TGDB>, const TGUnitRecord& units, double v)
{
    return Written(units, units.ZeroPt().v - v);
}

QString PrefixBefore(const QString& value, const QString& prefix)
{
    return value.startsWith(u'-') && prefix.endsWith(u'+') ? prefix.chopped(1) : prefix;
}

QString GetZString(const DimensionPointLabel& label)
{
    // The height is converted once, with the main units, even if the text then shows it in the top
    // and bottom units.
    const double height = ScaleToLocal(label.main, label.z);
    return InUnits(label, label.showY ? u' ' : u'\r',
                   [height](const TGUnitRecord& units) { return Written(units, height); });
}

QString AssembleDimPtStr(TGPtr<TGDB> db, const DimensionPointLabel& label)
{
    std::vector<Row> rows;
    const auto add = [&rows](bool onNewLine, const QString& prefix, const QString& value) {
        // The first value starts a row even if no new line was asked for, so y or z can stand
        // alone.
        if (onNewLine || rows.empty())
            rows.push_back({prefix, {}});
        rows.back().values << value;
    };
    const bool inParentheses = !label.newLineForY && (label.showX || label.showY);
    if (label.showX)
        add(true, inParentheses ? QString() : label.xPrefix,
            InUnits(label, u' ', [&](const auto& units) { return GetXString(db, units, label.point.h); }));
    if (label.showY)
        add(label.newLineForY, inParentheses ? QString() : label.yPrefix,
            InUnits(label, u' ', [&](const auto& units) { return GetYString(db, units, label.point.v); }));
    if (label.showZ)
        add(label.newLineForZ, label.showY ? label.zPrefix : QString(), GetZString(label));

    QStringList lines{label.line1, label.line2};
    lines.removeAll(QString());
    for (const Row& row : rows) {
        // For x = 10, y = 20 and z = 5, with a new line only for z and the prefix "Z", the rows
        // are "(10;  20)" and "Z 5". Without that new line, z joins the first row, inside the
        // parentheses.
        const QString values = row.values.join(u";  "_qs);
        if (inParentheses && &row == &rows.front())
            lines << u'(' + values + u')';
        else
            lines << (row.prefix.isEmpty() ? values : row.prefix + u' ' + values);
    }
    return lines.join(u'\r');
}
