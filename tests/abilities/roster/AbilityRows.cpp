/*
 * Builds the expected amounts that rows of the ability table are made of, and keeps the table
 * itself. The functions here measure nothing when they are called: they pack a gauge, the way to
 * read it and the expected number into an Amount, and the gauge is called later, during a battle.
 * That is why the gauges hold their arguments by value.
 */
#include "AbilityRows.h"

#include "battle/zombies/states/TauntedZombieState.h"

Amount Amount::Within(float share) const {
    Amount looser = *this;
    looser.tolerance = share;
    return looser;
}

List<AbilityRow>& AbilityRows::All() {
    // Created on the first call, so rows added while the program starts find a finished list,
    // whichever file is initialised first.
    static List<AbilityRow> rows;
    return rows;
}

bool AbilityRows::Add(const List<AbilityRow>& rows) {
    All().Append(rows);
    // The result carries no news; it lets a static variable be initialised by the call, which is
    // how rows get added at program start.
    return true;
}

float AbilityRows::MostHealthLost() {
    // Starting from 0 makes an empty or unhurt wave read 0.
    float most = 0;
    for (const Zombie* zombie : wave()) most = std::max(most, HealthLost(zombie));
    return most;
}

Amount AbilityRows::Damage(AbilityDamageType weapon, float times) {
    // The weapon given last makes the expected number a multiple of that weapon's damage. Peak and
    // SecondsOf leave it empty, and their numbers are taken as they are.
    return {"damage", Amount::Reading::Peak, MostHealthLost, times, weapon};
}

Amount AbilityRows::WaveDamage(AbilityDamageType weapon, float times) {
    const auto total = [] {
        float sum = 0;
        for (const Zombie* zombie : wave()) sum += HealthLost(zombie);
        return sum;
    };
    return {"damage to the wave", Amount::Reading::Peak, total, times, weapon};
}

Amount AbilityRows::FirstBlow(AbilityDamageType weapon, float times) {
    return {"first blow", Amount::Reading::First, MostHealthLost, times, weapon};
}

Amount AbilityRows::DebuffSeconds(ZombieDebuff debuff, float seconds) {
    return SecondsOf(
        EnumName(debuff), [debuff] { return CountWith(debuff); }, seconds);
}

Amount AbilityRows::TauntSeconds(float seconds) {
    const auto isTaunted = [](Zombie* zombie) { return zombie->GetState() == zombie->taunt.get(); };
    return SecondsOf(
        "taunt", [=] { return std::ranges::any_of(wave(), isTaunted); }, seconds);
}

Amount AbilityRows::BuffValue(AbilityId mechanic, int slot, float percent) {
    return Peak(
        "buff", [=] { return Total(mechanic, slot); }, percent);
}

Amount AbilityRows::BuffSeconds(AbilityId mechanic, int slot, float seconds) {
    return SecondsOf(
        "buff", [=] { return Total(mechanic, slot); }, seconds);
}

Amount AbilityRows::Healed(float percent) {
    const auto health = [] {
        return (hero(kCompanion).currentHealth / hero(kCompanion).GetMaxHealth()).ToFloat_Unsafe() * 100;
    };
    // The change is what counts: a companion healed from 25 to 100 percent reads 75.
    return Peak("healing", health, percent);
}

Amount AbilityRows::Pushed(float distance) {
    const auto gap = [](const Zombie* zombie) {
        return glm::distance(zombie->transform().position(), hero().transform().position());
    };
    // Needs at least one zombie, as the minimum of an empty range is undefined. If the nearest
    // goes from 3 to 10, the push is 7.
    return Peak(
        "push", [=] { return gap(std::ranges::min(wave(), {}, gap)); }, distance);
}

Amount AbilityRows::Peak(std::string name, std::function<float()> gauge, float expected) {
    return {std::move(name), Amount::Reading::Peak, std::move(gauge), expected};
}

Amount AbilityRows::SecondsOf(std::string name, std::function<float()> gauge, float seconds) {
    return {"seconds of " + name, Amount::Reading::Seconds, std::move(gauge), seconds};
}
