using Engine;

namespace Framework;

/// <summary>An adjustment of the scale of a nine-sliced image's borders: at 2 they are half as wide.</summary>
public sealed class SetImagePixelPerUnitMultiplier : SetImageProperty<float>
{
    public SetImagePixelPerUnitMultiplier(float newValue)
        : base(static image => image.SliceScale, static (image, value) => image.SliceScale = value, 1 / newValue) =>
        RestoresOnce = true;
}

/// <summary>An adjustment of how far an image's hit area is inset from its rectangle.</summary>
public sealed class SetRaycastPadding(Edges raycastPadding) : SetImageProperty<Edges>(
    static image => image.HitPadding, static (image, value) => image.HitPadding = value, raycastPadding);
