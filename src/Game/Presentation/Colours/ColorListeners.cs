using Engine;

namespace Game;

/// <summary>
/// Base class of components that apply a shared, named colour, such as that of the shop's walls, to their object: once
/// when they are enabled, and again whenever the colour changes.
/// </summary>
public abstract class BaseColorListener : Component, IContentComponent
{
    public required SlotReference _slotReference;

    /// <summary>
    /// A shift of hue, saturation and value that is added to a shared colour before this component applies it.
    /// </summary>
    public HSLOffset adjust = new();

    /// <summary>
    /// Returns the shared, named colour that this component follows, with the component's HSV offset applied.
    /// </summary>
    public Colour GetColor() => adjust.Adjust(ColorManager.GetColor(_slotReference));

    /// <summary>
    /// Recolours this component's object with the current value of the shared, named colour that it follows.
    /// </summary>
    public void ApplyCurrent() => ApplyColor(GetColor());

    protected abstract void ApplyColor(Colour colour);

    protected override void OnEnabled()
    {
        ColorManager.Subscribe(_slotReference, ApplyCurrent);
        ApplyCurrent();
    }

    protected override void OnDisabled() => ColorManager.UnSubscribe(_slotReference, ApplyCurrent);
}

/// <summary>
/// A component that keeps a 3D object's base colour equal to a shared, named colour, such as the wall colour.
/// </summary>
public sealed class ColorListener : BaseColorListener
{
    /// <summary>The component that receives the colour.</summary>
    public required PainterlyObject painterlyObject;

    protected override void ApplyColor(Colour colour) => painterlyObject.baseColor.color = colour;
}

/// <summary>Keeps a sprite in a shared, named colour, without changing the sprite's alpha.</summary>
public sealed class SpriteColorListener : BaseColorListener
{
    /// <summary>The sprite that receives the colour.</summary>
    public required SpriteRenderer spriteRenderer;

    protected override void ApplyColor(Colour colour) =>
        spriteRenderer.Colour = colour with { A = spriteRenderer.Colour.A };
}
