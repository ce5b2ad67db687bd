using Engine;

namespace Game;

/// <summary>
/// Base class of components that apply the colour of a shared colour slot to their object: once when they are
/// enabled, and again whenever the slot changes.
/// </summary>
public abstract class BaseColorListener : Component
{
    public required SlotReference _slotReference;

    /// <summary>A shift of hue, saturation and value that is added to the slot's colour before it is applied.</summary>
    public HSLOffset adjust = new();

    /// <summary>Returns the current colour of the listener's slot, with the listener's HSV offset applied.</summary>
    public Colour GetColor() => adjust.Adjust(ColorManager.GetColor(_slotReference));

    /// <summary>Applies the current colour of the listener's slot to the listener's object.</summary>
    public void ApplyCurrent() => ApplyColor(GetColor());

    protected abstract void ApplyColor(Colour colour);

    protected override void OnEnabled()
    {
        ColorManager.Subscribe(_slotReference, ApplyCurrent);
        ApplyCurrent();
    }

    protected override void OnDisabled() => ColorManager.UnSubscribe(_slotReference, ApplyCurrent);
}

/// <summary>Keeps the base colour of the painterly component on its object equal to a shared colour slot.</summary>
public sealed class ColorListener : BaseColorListener
{
    protected override void ApplyColor(Colour colour) => Object.Get<PainterlyObject>()?.baseColor.color = colour;
}

/// <summary>Keeps the sprite on its object in the colour of a shared slot, without changing its alpha.</summary>
public sealed class SpriteColorListener : BaseColorListener
{
    protected override void ApplyColor(Colour colour)
    {
        if (Object.Get<SpriteRenderer>() is { } sprite) sprite.Colour = colour with { A = sprite.Colour.A };
    }
}
