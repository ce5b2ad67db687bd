using Engine;

namespace Framework;

/// <summary>An adjustment of the scale of a nine-sliced image's borders: at 2 they are half as wide.</summary>
public sealed class SetImagePixelPerUnitMultiplier : SetImageProperty<float>
{
    public SetImagePixelPerUnitMultiplier()
        : base(static image => 1 / image.SliceScale, static (image, value) => image.SliceScale = 1 / value) =>
        RestoresOnce = true;

    public SetImagePixelPerUnitMultiplier(float value) : this() => this.value = value;
}

/// <summary>An adjustment of how far an image's hit area is inset from its rectangle.</summary>
public sealed class SetRaycastPadding() : SetImageProperty<Edges>(
    static image => image.HitPadding, static (image, value) => image.HitPadding = value)
{
    public SetRaycastPadding(Edges value) : this() => this.value = value;
}
