using Engine;

namespace Game;

/// <summary>The column of roundels that tell which weather, season, feast or guest affects a shop day.</summary>
sealed class EffectColumn : Column
{
    public EffectColumn() : base(nameof(EffectColumn))
    {
        Spacing = 8;
        Icons = new(GameplayEffect.DisplayType.Passive, static () => new EffectRoundel());
        Add(Icons);
    }

    public GameplayEffectDisplayManager Icons { get; }
}
