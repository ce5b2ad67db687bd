using Engine;

namespace Game;

/// <summary>
/// Base class of components that override shader uniforms for one object, such as its tint. The component owns the
/// renderers on its object and its descendants, except those with a nearer owner. Changes are written once a frame, in
/// the late update; modifiers are written last and win.
/// </summary>
public abstract class BasePainterlyObject : Component
{
    // The names of the shader uniforms.
    public const string BASE_COLOR = "_BaseColor", BASE_TEXTURE = "_BaseTexture", TILING = "_Tiling";
    public const string OUTLINE_COLOR = "_OutlineBaseColor", OUTLINE_THICKNESS = "_OutlineThickness";
    public const string TOP_COLOR = "_TopColor", BOTTOM_COLOR = "_BottomColor", ALPHA = "_Alpha";
    public const string AMBIENT_LIGHT_FACTOR = "_AmbientLightFactor", LUMINOSITY_BOOST = "_LuminosityBoost";
    public const string OFFSET = "_Offset", SPEED = "_Speed", TILE_INDEX = "_Tile";
    public const string WIND_STRENGTH_MODIFIER = "_WindStrengthModifier", WIND_SOFTNESS = "_WindSoftness";

    protected static readonly Colour Grey = new(0.5f, 0.5f, 0.5f);

    readonly List<IPainterlyModifier> _painterlyModifiers = [];
    BasePainterlyAttribute[] attributes = [];
    Renderer[] _myRenderers = [];
    bool _dirty;

    /// <summary>
    /// The strategy that passes the object's shader uniform overrides to its renderers; a property block by default.
    /// </summary>
    public IPainterlyApplier Applier { get; init; } = new PropertyBlock();

    /// <summary>Whether the object's shader uniform overrides reach its renderers at all.</summary>
    public bool HasValidApplier => Applier is not EmptyApplier;

    /// <summary>The object's overrides of shader uniforms, in the order in which they are written.</summary>
    protected abstract BasePainterlyAttribute[] Attributes { get; }

    public IReadOnlyList<Renderer> GetRenderers() => _myRenderers;

    /// <summary>Marks the object's shader uniform overrides as dirty, to be written in the next late update.</summary>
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

    /// <summary>
    /// Writes the object's active shader uniform overrides to its renderers, followed by those that other components
    /// add.
    /// </summary>
    public void ApplyAll()
    {
        _dirty = false;
        if (!HasValidApplier) return;

        ApplyChangedProperties();
        foreach (var modifier in _painterlyModifiers) modifier.ApplyTo(Applier);
        Applier.Apply(this);
    }

    /// <summary>
    /// Collects the renderers whose shader uniforms this component overrides; call it after adding renderers. Such
    /// components higher in the scene tree collect theirs first, and so release the ones they no longer own.
    /// </summary>
    public void UpdateRendererCollection()
    {
        Object.Parent?.GetInParents<BasePainterlyObject>()?.UpdateRendererCollection();

        if (IsRunning) Applier.Dispose(this);
        _myRenderers = [.. Object.GetAll<Renderer>().Where(IsOwned)];
        if (IsRunning)
        {
            Applier.Setup(this);
            ApplyAll();                 // at once, because this frame's late update may be over
        }

        bool IsOwned(Renderer renderer) => renderer.Object.GetInParents<BasePainterlyObject>() == this;
    }

    /// <summary>
    /// Returns whether an override of a shader uniform may be written, so that a subclass can suppress one.
    /// </summary>
    protected virtual bool ShouldWrite(BasePainterlyAttribute attribute) => true;

    /// <summary>
    /// Writes the object's own active shader uniform overrides, without those that other components add.
    /// </summary>
    protected virtual void ApplyChangedProperties()
    {
        foreach (var attribute in attributes)
        {
            if (ShouldWrite(attribute)) attribute.Apply(Applier);
        }
    }

    protected override void OnCreated()
    {
        attributes = Attributes;
        foreach (var attribute in attributes) attribute.onValueChanged += MarkForUpdate;
        UpdateRendererCollection();
        RemoveNullMaterials();
    }

    protected override void OnEnabled()
    {
        Applier.Setup(this);
        ApplyAll();
        ModelBatcher.ReportChange(Object);
    }

    protected override void OnLateUpdate()
    {
        if (_dirty) ApplyAll();
    }

    protected override void OnDisabled() => Applier.Dispose(this);

    void RemoveNullMaterials()
    {
        foreach (var renderer in _myRenderers)
        {
            if (renderer.Materials.RemoveAll(static material => material is null) > 0)
                Log.Warning($"{renderer.Object.Name} contained null material. Please fix this in edit time.");
        }
    }
}
