using Engine;
using Framework;

namespace Game;

/// <summary>
/// The column of roundels that tell which weather, season, feast or guest affects a shop day. They overlap if they would
/// otherwise reach down to the people below, but each can be pointed at.
/// </summary>
sealed class EffectColumn : Column
{
    const float RoundelHeight = 64, MinVisibleHeight = 30, Gap = 8, MaxHeight = 450;

    public EffectColumn() : base(nameof(EffectColumn))
    {
        Spacing = Gap;
        Icons = new(GameplayEffect.DisplayType.Passive, static () => new EffectRoundel()) { OnDisplayChanged = Fit };
        Add(Icons);
    }

    public GameplayEffectDisplayManager Icons { get; }

    void Fit()
    {
        int count = Children.Count(static icon => icon.Active);
        float room = MaxHeight - count * RoundelHeight;
        Spacing = Math.Clamp(room / Math.Max(count - 1, 1), MinVisibleHeight - RoundelHeight, Gap);
    }
}
