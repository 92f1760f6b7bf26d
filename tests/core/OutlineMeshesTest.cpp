#include "core/interaction/OutlineMeshes.h"

#include <gtest/gtest.h>

#include "engine/render/assets/MeshRecipes.h"

TEST(OutlineMeshes, AShellLeavesOutPiecesThatItsLineWouldDrown) {
    engine::Mesh shell;
    game::AddShell(shell, *engine::MeshRecipes::Box({0.03f, 0.008f, 0.008f}), engine::Mat4(1), 0.0016f);
    game::AddShell(shell, *engine::MeshRecipes::Box({0.008f, 0.002f, 0.002f}), engine::Mat4(1), 0.0016f);
    EXPECT_EQ(shell.TriangleCount(), 12);
}
