using Engine;
using Framework;

namespace Game;

/// <summary>
/// Base class of the round icons that stand for something with a <see cref="SpriteSourceData"/>, such as a running
/// gameplay effect, and explain it in a tooltip. Bars reuse them.
/// </summary>
public abstract class GameplayIconBase : UIObject
{
    const float BounceStrength = 0.1f;

    readonly Picture? ownBacking;

    /// <param name="backing">The picture behind the sign, unless the source brings its own.</param>
    /// <param name="signSize">The width and height of the sign.</param>
    protected GameplayIconBase(string name, Picture? backing, float signSize) : base(name)
    {
        ownBacking = backing;
        iconTarget = new() { Size = new(signSize), IsHitTarget = false };
        Backing = new() { Anchor = Anchors.Fill, Children = [iconTarget] };
        Add(tooltip);
    }

    /// <summary>The image behind the sign, which holds the sign. A kind adds it where it belongs.</summary>
    protected Image Backing { get; }

    /// <summary>The image that shows the source's sign.</summary>
    protected Image iconTarget { get; }

    /// <summary>An optional second image that shows the source's sign, too.</summary>
    protected Image? additionalIconTarget { get; init; }

    protected Tooltip tooltip { get; } = new() { tooltipType = TooltipType.Immediate };

    /// <summary>Makes the icon stand for something, and bounces it if it can be seen.</summary>
    /// <param name="locked">Whether the icon ignores presses, if it is a button.</param>
    public void Init(ISpriteDataSource source, bool locked)
    {
        tooltip.SetTooltipAsset(source as ITooltip);
        SetPictures(source);
        InitInternal(source, locked);
        if (IsActiveInWorld) this.Bounce(BounceStrength);
    }

    /// <summary>Shows the pictures of something, as a step of <see cref="Init"/> or to prepare them.</summary>
    public void SetPictures(ISpriteDataSource source)
    {
        Backing.Picture = source.GetData().spriteTemplate ?? ownBacking;
        iconTarget.Picture = source.GetData().spriteOverride ?? GetSignOfCarrier(source);
        additionalIconTarget?.Picture = iconTarget.Picture;
    }

    /// <summary>Ends the icon's tweens and hides it, until a bar needs it again.</summary>
    public void Disable()
    {
        Tween.FinishAll(this, silently: true);
        Active = false;
    }

    protected abstract void InitInternal(ISpriteDataSource source, bool locked);

    static Picture? GetSignOfCarrier(ISpriteDataSource source) =>
        source is GameplayEffect { source: EquipableItem item } ? item.GetSprite() : null;
}
