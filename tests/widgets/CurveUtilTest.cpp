#include "widgets/CurveUtil.h"

#include "support/TestApp.h"

namespace vistoro {
namespace {

using engine::Vector3;
using CurveUtilTest = engine::test::AppTest; // random points need a running program

TEST_F(CurveUtilTest, SamplesRunFromEndToEnd)
{
    const auto line = CurveUtil::GetBezierPoints({ { 0, 0, 0 }, { 10, 0, 0 } });
    ASSERT_EQ(line.size(), 10u);
    for (int i = 0; i < 10; ++i) {
        EXPECT_NEAR(line[static_cast<std::size_t>(i)].x, static_cast<float>(i) * 10 / 9, 1e-5f);
    }
    EXPECT_EQ(line.back(), Vector3(10, 0, 0));

    const auto arc = CurveUtil::GetBezierPoints({ { 0, 0 }, { 4, 8 }, { 8, 0 } }, 3);
    EXPECT_EQ(arc[1], Vector3(4, 4)); // towards the middle point, not through it

    const Vector3 point { 3, 4, 5 };
    for (const Vector3& sample : CurveUtil::GetBezierPointsRandom(point, point, 4)) {
        EXPECT_NEAR((sample - point).Length(), 0, 1e-5f);
    }
}

TEST_F(CurveUtilTest, MemoryIsUsedAgainWhenThereIsEnough)
{
    CurveUtil::Points memory(12, { 7, 7, 7 });
    const Vector3* place = memory.data();
    memory = CurveUtil::GetBezierPoints({ { 0, 0 }, { 9, 0 } }, 10, std::move(memory));
    EXPECT_EQ(memory.data(), place);
    EXPECT_EQ(memory[9], Vector3(9, 0));
    EXPECT_EQ(memory[10], Vector3(7, 7, 7));
    EXPECT_EQ(CurveUtil::GetBezierPoints({ { 0, 0 }, { 9, 0 } }, 10, CurveUtil::Points(8)).size(), 10u);
}

TEST_F(CurveUtilTest, ControlPointsInTheBoxBetweenStartAndEnd)
{
    const Vector3 start { 0, 0, 0 }, end { 100, 200, 0 };
    const struct {
        Vector3 inBox, inWorld;
    } cases[] = { { { -1, 1, 0 }, start }, { { 1, -1, 0 }, end }, { { 0, 0, 0 }, { 50, 100, 0 } },
        { { 1, 1, 0 }, { 100, 0, 0 } } };
    for (const auto& each : cases) {
        const CurveUtil::Points control { each.inBox };
        const auto expected = CurveUtil::GetBezierPoints({ start, each.inWorld, end });
        EXPECT_EQ(CurveUtil::GetBezierPoints(start, end, control), expected);
        EXPECT_EQ(CurveUtil::GetBezierPoints(start, end, control), expected); // one list serves many flights
    }
    EXPECT_EQ(CurveUtil::GetBezierPoints(start, { 100, 100, 0 }),
        CurveUtil::GetBezierPoints({ start, { 75, -75, 0 }, { 100, 100, 0 } }));
}

} // namespace
} // namespace vistoro
