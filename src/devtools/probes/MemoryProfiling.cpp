#include <malloc.h>

#include "engine/Engine.h"
#include "engine/log/Console.h"
#include "engine/render/assets/TextureCensus.h"
#include "engine/ui/Label.h"

namespace game {
namespace {

struct TextureGroup {
    engine::TextureFormat Format;
    int Count = 0;
    std::size_t Bytes = 0;
    std::string Largest;
    std::size_t LargestBytes = 0;
};

std::string Megabytes(std::size_t bytes) {
    return fmt::format("{:.3f} MB", static_cast<double>(bytes) / 1e6);
}

/// Of the process's one heap, which the libraries and a software graphics driver share.
std::string HeapReport() {
    const struct mallinfo2 heap = mallinfo2();
    return fmt::format(
        "Total Reserved memory by Vantorel: {}\n- Allocated memory by Vantorel: {}\n- Reserved but not allocated: {}\n",
        Megabytes(heap.arena + heap.hblkhd), Megabytes(heap.uordblks + heap.hblkhd), Megabytes(heap.fordblks));
}

std::vector<TextureGroup> TexturesByFormat() {
    std::vector<TextureGroup> groups;
    for (const auto& texture : engine::TextureCensus::Take()) {
        auto group = std::ranges::find(groups, texture.Format, &TextureGroup::Format);
        if (group == groups.end()) group = groups.insert(group, TextureGroup{texture.Format});
        ++group->Count;
        group->Bytes += texture.Bytes;
        if (texture.Bytes <= group->LargestBytes) continue;
        group->Largest = texture.Name;
        group->LargestBytes = texture.Bytes;
    }
    return groups;
}

std::string TextureReport() {
    std::string report = "Texure usage:\n";
    std::size_t total = 0;
    for (const TextureGroup& group : TexturesByFormat()) {
        report += fmt::format("- {} textures of type {} using a total of {} (largest: {} [{}])\n", group.Count,
                              engine::NameOf(group.Format), Megabytes(group.Bytes), group.Largest,
                              Megabytes(group.LargestBytes));
        total += group.Bytes;
    }
    return report + "Total texture usage: " + Megabytes(total);
}

}  // namespace

/// Shows what the heap and the textures take, in every frame and from scene to scene.
class MemoryProfiling : public engine::Component {
public:
    engine::Ptr<engine::Label> Display;  ///< below its own object, to be kept with it

    void LogReport() { engine::Console::Log(Display->Content); }

private:
    void OnStarted() override { engine::World::KeepAcrossScenes(Owner()); }
    void OnStep() override { Display->Content = HeapReport() + TextureReport(); }

    BOOST_DESCRIBE_CLASS(MemoryProfiling, (engine::Component), (Display, LogReport), (), ())
};

ENGINE_REGISTER(MemoryProfiling);

}  // namespace game
