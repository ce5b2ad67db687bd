using Engine;

namespace Game;

/// <summary>Keeps what it sits on in the colour of a slot.</summary>
public abstract class BaseColorListener : Component
{
    public required SlotReference _slotReference;
    public HSLOffset adjustment = new();

    protected abstract void ApplyColor(Colour colour);

    protected override void OnEnabled()
    {
        ColorManager.Subscribe(_slotReference, Apply);
        Apply();
    }

    protected override void OnDisabled() => ColorManager.UnSubscribe(_slotReference, Apply);

    void Apply() => ApplyColor(adjustment.Adjust(ColorManager.GetColor(_slotReference)));
}

public sealed class ColorListener : BaseColorListener
{
    protected override void ApplyColor(Colour colour) => Object.Get<PainterlyObject>()?.baseColor.value = colour;
}

/// <summary>The sprite stays as transparent as it is.</summary>
public sealed class SpriteColorListener : BaseColorListener
{
    protected override void ApplyColor(Colour colour)
    {
        if (Object.Get<SpriteRenderer>() is { } sprite) sprite.Colour = colour with { A = sprite.Colour.A };
    }
}
