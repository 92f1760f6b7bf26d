#include "modules/prototypes/circuit/ICChip.h"

#include "engine/Engine.h"
#include "engine/log/Console.h"
#include "engine/text/Text.h"

namespace game {
namespace {

ICChipType DrawChipType(int prongs) {
    if (prongs == 1) return ICChipType::Spacer();
    const auto types = prongs == 2
                           ? std::vector{ICChipType::S4(), ICChipType::X4()}
                           : std::vector{ICChipType::LS13(), ICChipType::RS13(), ICChipType::MN3(), ICChipType::NM3()};
    return types[engine::Random::Logic().Index(types.size())];
}

}  // namespace

ENGINE_REGISTER(ICChip);

void ICChip::SetNumProngs(int prongs) {
    NumProngs = prongs;
    IC2->SetActive(prongs == 2);
    IC3->SetActive(prongs > 2);
    Type = DrawChipType(prongs);
    Label->Content = Type.Label;

    engine::Vec3 labelPlace = Label->Owner().LocalPosition();
    labelPlace.x = (prongs == 2 ? IC2 : IC3)->LocalPosition().x;
    Label->Owner().SetLocalPosition(labelPlace);
}

int ICChip::FilterSequence(int sequence, int sequenceLength) const {
    const int shift = (sequenceLength - Position - NumProngs) & 31;
    const int input = sequence >> shift;
    engine::Console::Log(fmt::format("{} pos: {} Sequence: {}", Type.Label, Position, input));

    unsigned all = 0, any = 0;
    for (const int filter : Type.AndFilters) all = all << 1 | (filter > 0 && (input & filter) == filter);
    for (const int filter : Type.OrFilters) any = any << 1 | ((input & filter) > 0);
    return static_cast<int>((all | any) << shift);
}

}  // namespace game
