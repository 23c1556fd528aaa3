/*
 * Holds the profiles of 13 moldings as constant tables and hands them out by number. Each kStops
 * table is a gradient across the molding, given as tones relative to a single color, so one table
 * serves any color the user picks. kMouldings joins such a table with the places of the stripes
 * and thin lines. In each table the places ascend from 0 to 1, and the gradient relies on that
 * order. All of it is static, so a returned reference, and the span in it, stay valid as long as
 * the program runs.
 */
#include "TessagramProTools/PictureFrame/FrameMouldings.h"

namespace {

using enum MouldingTone;

// A round bar: lightest in the middle and darker toward both edges.
constexpr Moulding::Stop kStops0[] = {{kDark2, 0}, {kBase, 0.2}, {kLight, 0.5}, {kBase, 0.8}, {kDark2, 1}};
// The same tone at two neighboring stops keeps the color flat between them, here from 0.25 to
// 0.75.
constexpr Moulding::Stop kStops1[] = {{kDark5, 0}, {kBase, 0.25}, {kBase, 0.75}, {kDark5, 1}};
// A dark hollow between two flat bands. The bands, from 0.06 to 0.18 and from 0.82 to 0.96, leave
// room for the stripes of this molding at 0.1 to 0.14 and 0.86 to 0.9.
constexpr Moulding::Stop kStops2[] = {{kDark5, 0},    {kBase, 0.06},  {kBase, 0.18},  {kDark1, 0.2},
                                      {kDark2, 0.22}, {kDark3, 0.26}, {kDark4, 0.33}, {kDark5, 0.44},
                                      {kDark5, 0.56}, {kDark4, 0.67}, {kDark3, 0.74}, {kDark2, 0.78},
                                      {kDark1, 0.8},  {kBase, 0.82},  {kBase, 0.96},  {kDark5, 1}};
constexpr Moulding::Stop kStops3[] = {{kDark5, 0},    {kDark3, 0.08}, {kDark2, 0.12}, {kBase, 0.14},
                                      {kDark5, 0.16}, {kDark3, 0.18}, {kDark2, 0.2},  {kBase, 0.3},
                                      {kDark2, 0.88}, {kDark3, 0.92}, {kDark5, 0.94}, {kDark5, 1}};
// Stops that lie close together make an almost hard edge: black turns into the base color between
// 0.025 and 0.03. This is the only table that uses kBlack.
constexpr Moulding::Stop kStops4[] = {{kBlack, 0},     {kBlack, 0.025}, {kBase, 0.03},  {kBase, 0.09},
                                      {kBlack, 0.095}, {kBlack, 0.12},  {kLight, 0.14}, {kBase, 0.16},
                                      {kDark2, 0.18},  {kDark3, 0.22},  {kDark4, 0.34}, {kDark2, 0.37},
                                      {kDark3, 0.4},   {kDark4, 0.64},  {kDark5, 0.76}, {kDark4, 1}};
constexpr Moulding::Stop kStops5[] = {{kBase, 0},     {kDark1, 0.2}, {kDark2, 0.4},  {kBase, 0.48},
                                      {kDark2, 0.56}, {kDark3, 0.6}, {kDark3, 0.71}, {kDark2, 0.72},
                                      {kBase, 0.76},  {kDark3, 0.8}, {kDark3, 1}};
// The profile of kStops5 with deeper grooves: kDark5 takes the place of kDark3. A change to the
// shape of one usually belongs in the other too.
constexpr Moulding::Stop kStops6[] = {{kBase, 0},     {kDark1, 0.2}, {kDark2, 0.4}, {kBase, 0.48},
                                      {kDark2, 0.56}, {kDark5, 0.6}, {kDark5, 0.7}, {kDark2, 0.72},
                                      {kBase, 0.76},  {kDark5, 0.8}, {kDark5, 1}};
constexpr Moulding::Stop kStops7[] = {{kDark2, 0},    {kBase, 0.025}, {kDark1, 0.067}, {kBase, 0.15},
                                      {kDark1, 0.24}, {kDark2, 0.43}, {kBase, 0.49},   {kDark2, 0.56},
                                      {kDark1, 0.6},  {kDark3, 0.64}, {kDark3, 0.78},  {kBase, 0.82},
                                      {kDark3, 0.86}, {kDark3, 0.92}, {kBase, 0.96},   {kDark2, 1}};
// Follows kStops7 with kDark5 for kDark3, but without the stops at 0.15 and 0.24, so the tone
// falls evenly from 0.067 to 0.43.
constexpr Moulding::Stop kStops8[] = {{kDark2, 0},    {kBase, 0.025}, {kDark1, 0.067}, {kDark2, 0.43},
                                      {kBase, 0.49},  {kDark2, 0.56}, {kDark1, 0.6},   {kDark5, 0.64},
                                      {kDark5, 0.78}, {kBase, 0.82},  {kDark5, 0.86},  {kDark5, 0.92},
                                      {kBase, 0.96},  {kDark2, 1}};
constexpr Moulding::Stop kStops9[] = {{kDark5, 0},    {kBase, 0.02},  {kDark3, 0.04}, {kDark3, 0.2},
                                      {kBase, 0.22},  {kDark1, 0.24}, {kDark1, 0.58}, {kBase, 0.6},
                                      {kDark1, 0.62}, {kDark3, 0.72}, {kDark3, 0.82}, {kBase, 0.84},
                                      {kDark3, 0.86}, {kDark3, 1}};
// Has the same places as kStops9, with kDark5 for kDark3.
constexpr Moulding::Stop kStops10[] = {{kDark5, 0},    {kBase, 0.02},  {kDark5, 0.04}, {kDark5, 0.2},
                                       {kBase, 0.22},  {kDark1, 0.24}, {kDark1, 0.58}, {kBase, 0.6},
                                       {kDark1, 0.62}, {kDark5, 0.72}, {kDark5, 0.82}, {kBase, 0.84},
                                       {kDark5, 0.86}, {kDark5, 1}};
constexpr Moulding::Stop kStops11[] = {
    {kDark5, 0},    {kDark1, 0.02}, {kBase, 0.04}, {kBase, 0.15},  {kDark2, 0.16}, {kDark2, 0.21},
    {kDark3, 0.22}, {kDark3, 0.28}, {kDark5, 0.3}, {kDark3, 0.32}, {kDark1, 0.42}, {kBase, 0.5},
    {kDark1, 0.58}, {kDark3, 0.68}, {kDark5, 0.7}, {kDark3, 0.72}, {kDark2, 0.74}, {kDark3, 0.76},
    {kDark3, 0.8},  {kDark1, 0.86}, {kBase, 0.9},  {kDark2, 0.92}, {kDark5, 1}};
constexpr Moulding::Stop kStops12[] = {{kBase, 0},     {kBase, 0.24},  {kDark5, 0.33}, {kDark1, 0.41},
                                       {kDark5, 0.54}, {kDark1, 0.57}, {kDark5, 0.6},  {kDark1, 0.64},
                                       {kDark5, 0.81}, {kDark1, 0.83}, {kDark5, 0.86}, {kDark2, 0.88},
                                       {kDark2, 1}};

// The position in this array is the number of the molding, and PictureFrameJob treats 0, 2 and 12
// specially, so entries must not be reordered. A stripe names its inner place first, which is the
// larger one. Number 2, for example, has stripes from 0.1 to 0.14 and from 0.86 to 0.9, with white
// lines at 0.24 and 0.76.
constexpr Moulding kMouldings[] = {
    {0.2, {0.13, 0.07}, 0, {0.93, 0.87}, 0, kStops0},     {0.5, {0.13, 0.07}, 0, {0.93, 0.87}, 0, kStops1},
    {0.5, {0.14, 0.1}, 0.24, {0.9, 0.86}, 0.76, kStops2}, {0.5, {0.04, 0}, 0, {1, 0.96}, 0, kStops3},
    {0.5, {0.0935, 0.0265}, 0.8, {1, 0.933}, 0, kStops4}, {0.3, {0.067, 0}, 0, {1, 0.933}, 0, kStops5},
    {0.5, {0.067, 0}, 0, {1, 0.933}, 0, kStops6},         {0.2, {0.067, 0}, 0, {1, 0.933}, 0, kStops7},
    {0.2, {0.067, 0}, 0, {1, 0.933}, 0, kStops8},         {0.3, {0.04, 0}, 0, {0.86, 0.82}, 0, kStops9},
    {0.5, {0.04, 0}, 0, {0.86, 0.82}, 0, kStops10},       {0.5, {0.04, 0}, 0, {0.92, 0.88}, 0, kStops11},
    {0.2, {0.067, 0}, 0, {0.873, 0.807}, 0, kStops12},
};

} // namespace

const Moulding& GetMoulding(int number)
{
    // The number is not checked. Callers subtract the first molding style from the frame style and
    // must stay within 0 to 12.
    return kMouldings[number];
}
