using Engine;

namespace Game;

/// <summary>
/// Lets a thing differ from others that share its paints: its own tint, texture, brightness or outline, for all renderers of its
/// object and below. Changes are written together at the end of the frame; modifiers come last and win.
/// </summary>
public sealed class PainterlyObject : Component
{
    static readonly Action<ShaderValues, string, float> setFloat = static (values, name, value) => values.Set(name, value);

    readonly PainterlyAttribute[] attributes;
    readonly List<IPainterlyModifier> _painterlyModifiers = [];
    readonly ShaderValues values = [];
    bool _dirty;

    public PainterlyObject()
    {
        attributes = [baseColor, baseTexture, luminosityBoost, outlineThickness, windStrength, softness, alpha];
        foreach (var attribute in attributes) attribute.onValueChanged += MarkForUpdate;
    }

    public PainterlyAttribute<Colour> baseColor { get; } = new("_BaseColor", Colour.White, static (values, name, value) => values.Set(name, value));
    public PainterlyAttribute<Texture?> baseTexture { get; } = new("_BaseTexture", null, static (values, name, value) => values.Set(name, value));
    public PainterlyAttribute<float> luminosityBoost { get; } = new("_LuminosityBoost", 0, setFloat);
    public PainterlyAttribute<float> outlineThickness { get; } = new("_OutlineThickness", 0.1f, setFloat);
    public PainterlyAttribute<float> windStrength { get; } = new("_WindStrengthModifier", 1, setFloat);
    public PainterlyAttribute<float> softness { get; } = new("_WindSoftness", 0, setFloat);
    public PainterlyAttribute<float> alpha { get; } = new("_Alpha", 1, setFloat);      // of sprites and the like; card is never seen through

    public void MarkForUpdate() => _dirty = true;

    public void RegisterModifier(IPainterlyModifier modifier)
    {
        if (_painterlyModifiers.Contains(modifier)) return;
        _painterlyModifiers.Add(modifier);
        MarkForUpdate();
    }

    public void UnregisterModifier(IPainterlyModifier modifier)
    {
        if (_painterlyModifiers.Remove(modifier)) MarkForUpdate();
    }

    protected override void OnEnabled()
    {
        foreach (var renderer in Object.GetAll<Renderer>())
            if (renderer.Object.GetAbove<PainterlyObject>() == this) renderer.Values = values;          // others below own theirs
        ApplyAll();
    }

    protected override void OnDisabled()
    {
        foreach (var renderer in Object.GetAll<Renderer>())
            if (renderer.Values == values) renderer.Values = null;
        values.Clear();
    }

    protected override void OnLateUpdate()
    {
        if (_dirty) ApplyAll();
    }

    void ApplyAll()
    {
        _dirty = false;
        foreach (var attribute in attributes) attribute.Apply(values);
        foreach (var modifier in _painterlyModifiers) modifier.ApplyTo(values);
    }
}
