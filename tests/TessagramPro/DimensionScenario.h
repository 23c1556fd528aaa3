#pragma once

#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Tools/Dimensions/DimensionDialog.h"
#include "TessagramPro/Tools/Dimensions/FavoriteDimensions.h"
#include "Tessagramdb/Text/TGText.h"

#include <QScopedValueRollback>

/// At scale 1, with values in inches: 72 units are "1.0".
class DimensionScenario : public ProceduralScenario
{
protected:
    explicit DimensionScenario(bool settingsAreChanged = true)
    {
        db->SetEffectiveScale(1);
        db->SetStripLeadingZeros(true); // a metric desktop would start without
        gDimSmartLayer = {};
        if (!settingsAreChanged)
            return;
        gDimLineSet = {};
        Choose(lineToolID); // from now on they count as somebody's choice
        Choose(selectionToolID);
        gDimLineSet.DualDims = false;
    }

    void ClickThrough(const std::vector<TGPoint>& points)
    {
        for (const TGPoint& point : points)
            Clicking(point);
        player->Run();
    }

    /// Of all dimensions and notes, at any depth, without the marks around their values.
    QStringList Values() const
    {
        QStringList values;
        for (const TGObject& object : Objects())
            CollectValues(object, values);
        return values;
    }
    /// The measuring lines and arcs.
    std::vector<TGObject> Measures() const
    {
        std::vector<TGObject> measures;
        for (const TGObject& object : Objects()) {
            const TGObject first = object.WhatObjInSet(TGObjectType::grp) ? object.GroupList()[0] : object;
            if (first.WhatObjInSet(TGObjectType::dimLine, TGObjectType::dimArc))
                measures.push_back(first);
        }
        return measures;
    }

private:
    static void CollectValues(const TGObject& object, QStringList& values)
    {
        if (object.WhatObjInSet(TGObjectType::dimLine, TGObjectType::dimArc))
            values << object.DimText().remove(u'^').replace(u'\x02', u'|');
        else if (object.WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp))
            for (const TGObject& member : LiveObjects(object.GroupList()))
                CollectValues(member, values);
        else if (object.TextData())
            values << object.TextData()->GetText();
    }

    const QScopedValueRollback<aDimLineRec> mSettings{gDimLineSet};
    const QScopedValueRollback<aSmartLayer> mLayer{gDimSmartLayer};
};
