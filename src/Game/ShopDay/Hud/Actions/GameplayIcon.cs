using Engine;
using Framework;

namespace Game;

/// <summary>Base class of the icons that stand for a running gameplay effect.</summary>
public abstract class GameplayIcon(string name, Picture? backing, float signSize)
    : GameplayIconBase(name, backing, signSize)
{
    /// <summary>The component that lets the player set the gameplay effect off, or null.</summary>
    public GameplayActionInspector? gameplayActionInspector { get; protected init; }

    protected override void InitInternal(ISpriteDataSource source, bool locked)
    {
        if (gameplayActionInspector is null) return;

        gameplayActionInspector.ActionHash = ((GameplayEffect)source).EffectHash;
        gameplayActionInspector.SetLocked(locked);
    }
}

/// <summary>A roundel that only tells of a running gameplay effect, such as that of the weather.</summary>
public sealed class EffectRoundel : GameplayIcon
{
    public EffectRoundel() : base("Effect", "kit/roundel", signSize: 44)
    {
        Size = new(64);
        Add(Backing);
        tooltip.xAnchor = TooltipAnchor.Min;
    }
}
