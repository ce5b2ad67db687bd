using Engine;

namespace Game;

/// <summary>
/// Lets a thing differ from others that share its paints. It owns the renderers of its object and below, but for those that have a
/// nearer owner. However much changes in a frame, it is written once, after the updates; modifiers come last and win.
/// </summary>
public abstract class BasePainterlyObject : Component
{
    public const string BASE_COLOR = "_BaseColor", OUTLINE_COLOR = "_OutlineBaseColor", WIND_STRENGTH_MODIFIER = "_WindStrengthModifier", WIND_SOFTNESS = "_WindSoftness";

    protected static readonly Colour Grey = new(0.5f, 0.5f, 0.5f);

    readonly List<IPainterlyModifier> _painterlyModifiers = [];
    BasePainterlyAttribute[] attributes = [];
    Renderer[] _myRenderers = [];
    bool _dirty;

    /// <summary>The way in which values reach the renderers.</summary>
    public IPainterlyApplier Applier { get; init; } = new PropertyBlock();

    /// <summary>In the order in which they are written.</summary>
    protected abstract BasePainterlyAttribute[] Attributes { get; }

    public IReadOnlyList<Renderer> GetRenderers() => _myRenderers;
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

    public void ApplyAll()
    {
        _dirty = false;
        ApplyChangedProperties();
        foreach (var modifier in _painterlyModifiers) modifier.ApplyTo(Applier);
        Applier.Apply(this);
    }

    /// <summary>For whoever adds parts later on. Owners further up give up theirs first.</summary>
    public void UpdateRendererCollection()
    {
        Object.Parent?.GetInParents<BasePainterlyObject>()?.UpdateRendererCollection();
        if (IsRunning) Applier.Dispose(this);
        _myRenderers = [.. Object.GetAll<Renderer>().Where(renderer => renderer.Object.GetInParents<BasePainterlyObject>() == this)];
        if (IsRunning) Applier.Setup(this);
        MarkForUpdate();
    }

    protected virtual bool ShouldWrite(BasePainterlyAttribute attribute) => true;

    protected virtual void ApplyChangedProperties()
    {
        foreach (var attribute in attributes)
            if (ShouldWrite(attribute)) attribute.Apply(Applier);
    }

    protected override void OnCreated()
    {
        attributes = Attributes;
        foreach (var attribute in attributes) attribute.onValueChanged += MarkForUpdate;
        UpdateRendererCollection();
    }

    protected override void OnEnabled()
    {
        Applier.Setup(this);
        ApplyAll();
    }

    protected override void OnLateUpdate()
    {
        if (_dirty) ApplyAll();
    }

    protected override void OnDisabled() => Applier.Dispose(this);
}
