using Engine;

namespace Game;

/// <summary>Tells when a part of the world comes into the main view, or leaves it.</summary>
public sealed class CameraMasker : Component
{
    /// <summary>As seen from its object.</summary>
    public required Bounds bounds;

    public event Action<bool>? onVisibilityChanged;

    public bool isVisible { get; private set; }

    protected override void OnEnabled() => MainCamera.OnFrustumsUpdated += Look;
    protected override void OnDisabled() => MainCamera.OnFrustumsUpdated -= Look;

    void Look()
    {
        if (MainCamera.AreBoundsVisible(bounds.Transform(Object.LocalToWorld)) == isVisible) return;
        isVisible = !isVisible;
        onVisibilityChanged.InvokeSafely(isVisible, this);
    }
}
