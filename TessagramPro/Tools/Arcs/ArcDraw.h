#pragma once

#include "TessagramPro/Tools/Arcs/ArcSetter.h"
#include "TessagramPro/Tools/Arcs/ThreePointDraw.h"
#include "TessagramPro/Typing/CoupledEdits.h"

#include <optional>

/// Draws an arc by its center, its start and the direction of its end. The arc follows the pointer around the
/// center.
class ArcDraw : public ThreePointDraw
{
public:
    explicit ArcDraw(TGPtr<TGDB> db) : ThreePointDraw(db), mEdit(db) {}

protected:
    void InitOurObject() override;
    void SetOurObject() override;
    void DrawOurObject(TGStrokeworks* env) const override;
    void PlaceOurObject() override;

    void SetUpLineEdit() override;
    void ShowLineInfo() override;
    bool EditLineInfo() override;
    void SetUpObjectEdit() override;
    void ShowObjectInfo() override;
    bool EditObjectInfo() override;

    FernArcEdit mEdit;

private:
    std::optional<ArcSetter> mSetter;
};
