/*
 * Builds a list of filled-in drawing objects for tests that have to treat many kinds alike. Simple
 * shapes come first, because the groups and the symbol further down take their members from them
 * by index. The order therefore matters: a sample inserted near the start changes those members,
 * and a test that lays the samples out by index sees them move.
 */
#pragma once

#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

/// One object of every kind that a drawing can contain, none of them at a special position.
inline std::vector<TGObject> SampleObjects()
{
    using T = TGObjectType;
    std::vector<TGObject> samples;
    const auto add = [&samples](T type) -> TGObject& { return samples.emplace_back(type); };
    const TGRect wide(10, 20, 110, 70);
    const TGRect circle(30, 40, 90, 100);

    add(T::line).SetLine({{100, 20}, {40, 90}});
    add(T::guideLine).SetLine({{0, 5}, {200, 90}});
    TGObject& dimension = add(T::dimLine);
    dimension.SetLine({{20, 30}, {120, 60}});
    dimension.SetTextRect({60, 40, 90, 52});
    // A hexadecimal escape takes in all hexadecimal digits that follow it, so no digit and no
    // letter from a to f may stand directly after \x02. The two marked parts agree with the
    // tolerances 1 and -2 set below.
    dimension.SetDimText("about ^100^\x02+1\x02\x02-2\x02 mm");
    dimension.SetNumTolerances(2);
    dimension.SetTolerance1(1);
    dimension.SetTolerance2(-2);
    dimension.SetDimFlags(0x101);

    add(T::rect).SetDataRect(wide);
    add(T::oval).SetDataRect(wide);
    for (const T type : {T::rtRect, T::rOval, T::rrect, T::rtArc}) {
        TGObject& turned = add(type);
        turned.SetUnRtRect(wide);
        turned.SetRotationAngle(0.4);
    }
    // The loop ends with rrect and rtArc, so the radius goes to the last sample but one, and the
    // angles go to the last.
    samples[samples.size() - 2].SetOvalRad(16);
    samples.back().SetStartAngle(0.5);
    samples.back().SetArcAngle(2.5);
    TGObject& arc = add(T::arc);
    arc.SetUnRtRect(circle);
    arc.SetStartAngle(5.5);
    // The sweep is negative: the arc runs back from 5.5 to 4 radians.
    arc.SetArcAngle(-1.5);
    TGObject& angle = add(T::dimArc);
    angle.SetUnRtRect(circle);
    angle.SetStartAngle(1);
    angle.SetArcAngle(2);
    angle.SetTextRect({95, 60, 120, 72});

    add(T::poly).SetPolygonRef(TGPolygonRef({{10, 10}, {80, 20}, {60, 70}}));
    samples.back().SetClosed(true);
    add(T::smooth).SetPolygonRef(TGPolygonRef({{10, 10}, {80, 20}, {60, 70}, {0, 90}}));
    const TGPolygonRef curve({{10, 20}, {10, 20}, {40, 0}, {60, 90}, {90, 60}, {90, 60}});
    add(T::bez).SetPolygonRef(curve);
    TGPath path;
    path.MoveTo({10, 10});
    path.LineTo({60, 15});
    path.CurveTo({90, 20}, {90, 60}, {50, 70});
    path.ClosePath();
    add(T::kPath).SetPath(path);
    add(T::vector).VectorData().Points() = {{10, 10}, {90, 12}, {10, 30}, {90, 32}};
    TGObject& point = add(T::point);
    point.SetDataPoint({33, 44});
    point.SetPointStyle(5);
    point.SetPointSize(9);

    QImage image(5, 3, QImage::Format_ARGB32);
    image.fill(Qt::red);
    TGObject& bitmap = add(T::bits);
    bitmap.SetImage(image);
    TGPDFDataRef pdf;
    pdf.SetPDFData("%PDF-1.4 a page");
    add(T::pdf).SetPDFData(pdf);
    TGPICTDataRef picture;
    picture.SetPictureData("an old picture");
    add(T::pict).SetPICTData(picture);
    // The last three samples are now the bitmap, the PDF and the picture. The loop counts from the
    // end, so it has to run before another sample is added.
    for (std::size_t i = samples.size() - 3; i < samples.size(); ++i) {
        samples[i].SetDestRect({0, 0, 200, 100});
        samples[i].SetCropRect(wide);
        samples[i].SetRotationAngle(0.3);
    }

    TGObject& group = add(T::grp);
    group.GroupList().Append(nullptr, samples[0]);
    // Index 5 is the turned rtRect, the first sample from the loop above; index 0 is the line.
    group.GroupList().Append(nullptr, samples[5]);
    TGObject& external = add(T::xtnlGrp);
    external.SetXTNLObjectUUID(TGUUID("8fa3f504-9bcb-11ec-b4e7-787b8abf1d03"));
    external.GroupData().SetData("what the plug-in keeps");
    external.GroupList().Append(nullptr, samples[3]);

    TGSymbolDataRef door;
    door.SetName("Door");
    door.SetOrigin({10, 20});
    door.List().Append(nullptr, samples[0]);
    door.List().Append(nullptr, samples[3]);
    TGObject& symbol = add(T::user);
    symbol.UserData().SetSymbolData(door);
    symbol.SetSymbolPt({70, 80});
    symbol.SetSymbolAngle(0.7);
    // Scales of different sign, together with the angle and the point away from the origin, let a
    // test notice when a part of the placement gets lost.
    symbol.SetSymHScale(2);
    symbol.SetSymVScale(-2);

    TGReferenceDataRef site;
    site.SetDisplayName("Site");
    site.SetLayerNames({"Walls"});
    site.SetObjList(TGObjectList(nullptr, group));
    site.SetClipMask(TGPolygonRef(TGRect(0, 0, 150, 120)));
    add(T::kRef).SetReferenceData(site);
    add(T::kAdvText).SetTextRect({10, 20, 110, 40});
    samples.back().SetRotationAngle(0.2);
    return samples;
}
