using Engine;

namespace Game;

/// <summary>Adds to what the <see cref="PainterlyObject"/> beside it tells shaders.</summary>
public interface IPainterlyModifier
{
    void ApplyTo(ShaderValues values);
}

/// <summary>Tints a thing in a colour that follows the game.</summary>
public sealed class DynamicBaseColor : Component, IPainterlyModifier
{
    public required DynamicColor dynamicColor;
    public string target = "_BaseColor";

    SetupUpdatable<Colour>? _setupColor;

    public void ApplyTo(ShaderValues values) => values.Set(target, _setupColor!);

    protected override void OnEnabled()
    {
        var painter = Object.Get<PainterlyObject>()!;
        _setupColor = dynamicColor.Setup(_ => painter.MarkForUpdate());
        painter.RegisterModifier(this);
    }

    protected override void OnDisabled()
    {
        Object.Get<PainterlyObject>()!.UnregisterModifier(this);
        _setupColor!.Dispose();
    }
}
