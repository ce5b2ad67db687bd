using Engine;

namespace Game;

/// <summary>Keeps what it sits on in the colour of a slot, or in one that is somewhat off it.</summary>
public abstract class BaseColorListener : Component
{
    public required SlotReference _slotReference;
    public HSLOffset adjust = new();

    public Colour GetColor() => adjust.Adjust(ColorManager.GetColor(_slotReference));
    public void ApplyCurrent() => ApplyColor(GetColor());

    protected abstract void ApplyColor(Colour colour);

    protected override void OnEnabled()
    {
        ColorManager.Subscribe(_slotReference, ApplyCurrent);
        ApplyCurrent();
    }

    protected override void OnDisabled() => ColorManager.UnSubscribe(_slotReference, ApplyCurrent);
}

public sealed class ColorListener : BaseColorListener
{
    protected override void ApplyColor(Colour colour) => Object.Get<PainterlyObject>()?.baseColor.color = colour;
}

/// <summary>The sprite stays as transparent as it is.</summary>
public sealed class SpriteColorListener : BaseColorListener
{
    protected override void ApplyColor(Colour colour)
    {
        if (Object.Get<SpriteRenderer>() is { } sprite) sprite.Colour = colour with { A = sprite.Colour.A };
    }
}
