#include "rules/Positions.h"

#include "modules/memory/MemoryComponent.h"
#include "modules/parts/KeypadButton.h"
#include "modules/whosonfirst/WhosOnFirstComponent.h"
#include "modules/wires/WireSetComponent.h"
#include "support/BombTest.h"

using namespace game;

namespace {

/// The manual points at a key by the table, and the module takes the key's number from its template.
struct PositionsTest : BombTest {
    template <class Part>
    static void ExpectIn(const Grid& grid, const std::vector<engine::Ptr<Part>>& keys) {
        constexpr float APART = 0.005f;
        ASSERT_EQ(std::ssize(keys), grid.Count());
        for (int index = 0; index < grid.Count(); ++index) {
            const engine::Vec3 place = keys[index]->Owner().LocalPosition();
            GridPosition seen;
            for (const auto& other : keys) {
                const engine::Vec3 way = other->Owner().LocalPosition() - place;
                seen.Row += way.z > APART && std::abs(way.x) < APART;
                seen.Column += way.x < -APART && std::abs(way.z) < APART;
            }
            EXPECT_EQ(seen, grid.PositionOf(index)) << "key " << index;
        }
    }
};

TEST_F(PositionsTest, KeysStandWhereTheManualSays) {
    Build({ComponentTypeEnum::WhosOnFirst, ComponentTypeEnum::Memory});
    ExpectIn(Positions::WHOS_ON_FIRST_BUTTONS, Module<WhosOnFirstComponent>().Buttons);
    ExpectIn(Positions::MEMORY_BUTTONS, Module<MemoryComponent>().Buttons);
}

TEST_F(PositionsTest, WiresAreCountedAsTheManualSays) {
    ExpectIn(Positions::WIRES, engine::Templates::Get("modules/Wires").GetComponent<WireSetComponent>()->wires);
}

}  // namespace
