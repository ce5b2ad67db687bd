using Engine;
using Framework;

namespace Game;

/// <summary>Tests a bounding box against the main camera's frustum in every frame, and reports changes.</summary>
public sealed class CameraMasker : Component
{
    /// <summary>The box whose visibility is tested, in the object's local space.</summary>
    public required Bounds bounds;

    /// <summary>
    /// Raised with true when the watched bounding box enters the main camera's view, and with false when it leaves.
    /// </summary>
    public event Action<bool>? onVisibilityChanged;

    public bool isVisible { get; private set; }

    protected override void OnEnabled() => MainCamera.OnFrustumsUpdated += UpdateVisibility;
    protected override void OnDisabled() => MainCamera.OnFrustumsUpdated -= UpdateVisibility;

    void UpdateVisibility()
    {
        bool isInView = MainCamera.AreBoundsVisible(bounds.Transform(Object.LocalToWorld));
        if (isInView == isVisible) return;

        isVisible = isInView;
        onVisibilityChanged.InvokeSafely(isVisible, this);
    }
}
