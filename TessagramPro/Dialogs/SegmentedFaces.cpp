/*
 * Makes the faces of segmented controls from short tables of labels or picture names, each with a
 * tip. Pictures() gives a button face with a picture in each segment, Labels() a blank face with
 * texts and a function for their color. The position in a table is the segment's number, to which
 * a setting is bound, so reordering a table changes what the numbers mean.
 */
#include "TessagramPro/Dialogs/SegmentedFaces.h"

#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Settings/SizeUnit.h"

namespace {

struct Entry
{
    QString shown; // a label, or the name of a picture
    QString tip;
};

SegmentedFace Pictures(const std::vector<Entry>& entries)
{
    std::vector<ButtonSegment> segments;
    for (const auto& [picture, tip] : entries)
        segments.push_back({GetTessagramProLocalizedNSString(tip), ButtonPicture(qPrintable(picture)), {}});
    return ButtonFace(segments);
}

SegmentedFace Labels(const std::vector<Entry>& entries, std::function<Platform::Color(size_t)> color)
{
    SegmentedFace face(kBlankButton);
    for (const auto& [label, tip] : entries) {
        face.segments.push_back({GetTessagramProLocalizedNSString(tip), {}, {}});
        face.labels.append(GetTessagramProLocalizedNSString(label));
    }
    face.labelColor = std::move(color);
    return face;
}

Platform::Color MeasureColor(bool isEnglish)
{
    return isEnglish ? NSEnglishMeasureColor() : NSMetricMeasureColor();
}

// For rows whose units all belong to one system: the color is the same in each segment.
auto AllIn(bool isEnglish)
{
    return [isEnglish](size_t) { return MeasureColor(isEnglish); };
}

} // namespace

QString SegmentedFace::Label(size_t segment) const
{
    // A face that has only pictures has no labels, so the tip takes their place. If the text is
    // still empty, the number counted from 1 is used: segment 0 becomes "1". The segment must
    // exist, since the tip is looked up even if there is a label.
    const QString label = labels.value(qsizetype(segment), segments[segment].tip);
    return label.isEmpty() ? QString::number(segment + 1) : label;
}

SegmentedFace NormalHiddenBtn()
{
    return Pictures({{"Line", "Normal Line Style"}, {"HiddenLine", "Hidden Line Style"}});
}

SegmentedFace ReversedTextBtn()
{
    return Pictures({{"BlackText", "Black Text"}, {"WhiteText", "White Text"}});
}

SegmentedFace TextBubble12SizeBtn()
{
    return Pictures({{"PlainBalloon", "Plain Balloon"}, {"DividedBalloon", "Divided Balloon"}});
}

SegmentedFace EngOrMetricBtn(bool isEnglishMeasure)
{
    // Segment 0 has the color of the drawing's system, segment 1 that of the other. In a metric
    // drawing, segment 0 compares false with true and gets the metric color; segment 1 compares
    // false with false and gets the English one.
    return Labels(
        {{isEnglishMeasure ? "Inches" : "Metric", "The Drawing's System of Measure"},
         {isEnglishMeasure ? "Metric" : "Inches", "The Other System of Measure"}},
        [isEnglishMeasure](size_t segment) { return MeasureColor(isEnglishMeasure == (segment == 0)); });
}

SegmentedFace SizeUnitBtn()
{
    // The segment's number is cast to the unit, so the entries must stay in the order of
    // aFWSizeUnit.
    return Labels({{"pt", "Points"}, {"mm", "Millimeters"}, {"in", "Inches"}},
                  [](size_t segment) { return ColorOf(aFWSizeUnit(segment)); });
}

SegmentedFace EngUnitBtn()
{
    return Labels({{"in", "Inches"},
                   {"ft", "Feet"},
                   {"mi", "Miles"},
                   {"½\"", "Fractional Inches"},
                   {"1'-2\"", "Feet and Inches"}},
                  AllIn(true));
}

SegmentedFace MetricUnitBtn()
{
    return Labels({{"mm", "Millimeters"}, {"cm", "Centimeters"}, {"m", "Meters"}, {"km", "Kilometers"}},
                  AllIn(false));
}

SegmentedFace DecimalBtn(bool isEnglish)
{
    constexpr int kMostDecimals = 6;
    // This entry comes first so that the position equals the number of decimals. Segment 3, for
    // example, has the label "3" and the tip "0.000".
    std::vector<Entry> entries{{"0", "No Decimals"}};
    for (int decimals = 1; decimals <= kMostDecimals; ++decimals)
        entries.push_back({QString::number(decimals), u"0."_qs + QString(decimals, u'0')});
    return Labels(entries, AllIn(isEnglish));
}

SegmentedFace FractionsBtn()
{
    constexpr int kFinest = 512;
    std::vector<Entry> entries;
    // Doubling from 2 to 512 gives nine segments: segment 0 is 1/2, segment 2 is 1/8 and segment 8
    // is 1/512.
    for (int denominator = 2; denominator <= kFinest; denominator *= 2)
        entries.push_back({QString::number(denominator), u"1/%1"_qs.arg(denominator)});
    return Labels(entries, AllIn(true));
}

SegmentedFace ToleranceStyleBtn(std::function<bool()> isMetric)
{
    return Labels({{"None", "No Tolerance"},
                   {"±", "Symmetric Tolerance"},
                   {"+ −", "Two Deviations"},
                   {"Limits", "Upper and Lower Limit"}},
                  [isMetric](size_t) { return MeasureColor(!isMetric()); });
}
