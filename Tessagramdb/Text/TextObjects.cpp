/*
 * Gives an object access to its text and keeps texts readable when they are flipped.
 * InitTextReadingDirection() adds matching entries to parallel vectors for each text, and
 * PreserveTextReadingDirection() compares them by index, so their order must not change in
 * between.
 */
#include "Tessagramdb/Text/TextObjects.h"

#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Object/ObjectMapping.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/TGText.h"

TGTextDataRef TGObject::TextData() const
{
    const auto* text = RecordAs<TGTextDataRef>();
    return text ? *text : TGTextDataRef::None();
}

void TGObject::SetTextData(const TGTextDataRef& data)
{
    ReplaceRecord(data);
}

double MapTextAngle(double angle, const TGRect&, const TGRect& from, const TGRect& to)
{
    return MapTurnedAngle(angle, from, to);
}

bool ReadsLeftToRight(double angle)
{
    constexpr double kUpright = 1e-9;
    const double cosine = std::cos(angle);
    // For a vertical text the cosine is only a rounding error, so the sine decides: π/2 counts as
    // left to right, 3π/2 does not.
    return std::abs(cosine) < kUpright ? std::sin(angle) > 0 : cosine > 0;
}

void InitTextReadingDirection(const TGObjectSpec& object, std::vector<TGObjectSpec>& texts,
                              std::vector<bool>& leftToRight, std::vector<double>& angles)
{
    const TGText* text = object->TextData();
    if (!text)
        return;
    texts.push_back(object);
    leftToRight.push_back(ReadsLeftToRight(text->Angle()));
    angles.push_back(text->Angle());
}

void PreserveTextReadingDirection(std::vector<TGObjectSpec>& texts, std::vector<bool>& leftToRight,
                                  std::vector<double>&)
{
    for (std::size_t i = 0; i < texts.size() && i < leftToRight.size(); ++i) {
        TGText* text = texts[i]->TextData();
        if (!text || text->TrueFlip() || ReadsLeftToRight(text->Angle()) == leftToRight[i])
            continue;
        // A text at 0 that flipping has turned to π gets another half turn and reads as before.
        double angle = text->Angle() + std::numbers::pi;
        MakeAnglePositive(angle);
        texts[i]->SetRotationAngle(angle);
    }
}
