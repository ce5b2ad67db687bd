using System.Numerics;
using Engine;

namespace Game;

/// <summary>One page of bookcases on the recommendation screen. It grows in from one side and shrinks away.</summary>
public sealed class ShelfElement : SceneObject
{
    const float SlideSeconds = 0.2f, ShrinkSeconds = 0.1f;
    const float SlideDistance = 1;              // metres
    const float SmallestScale = 0.01f;          // an object of no size has no inverse transform

    public ShelfElement() : base("page") => Active = false;

    /// <summary>Raised in every frame in which the page has moved.</summary>
    public event Action? OnPosed;

    /// <summary>Raised when the page begins to appear, with whether it comes from the left.</summary>
    public event Action<bool>? onShow;

    /// <summary>Raised when the page begins to disappear, with whether it goes to the left.</summary>
    public event Action<bool>? onHide;

    /// <summary>
    /// Whether the page slides by itself. Otherwise the listeners of its events move and deactivate it.
    /// </summary>
    public bool useScriptedAnimation { get; init; } = true;

    /// <summary>An optional condition without which the page is skipped.</summary>
    public Func<bool>? conditional { get; init; }

    public bool isAvailable => conditional?.Invoke() != false;

    /// <summary>Activates the page and lets it grow into its place.</summary>
    public void Show(bool fromLeft)
    {
        Tween.StopAll(this);
        Active = false;
        Pose(0, 1);
        Active = true;
        onShow?.Invoke(fromLeft);
        if (!useScriptedAnimation || UIMotion.IsReduced) return;

        float start = fromLeft ? -SlideDistance : SlideDistance;
        Tween.Run(this, SlideSeconds, progress => Pose(start * (1 - progress), progress), Easing.OutCubic);
    }

    /// <summary>Lets the page shrink away to one side, and then deactivates it.</summary>
    public void Hide(bool toLeft)
    {
        Tween.StopAll(this);
        onHide?.Invoke(toLeft);
        if (!useScriptedAnimation) return;

        float end = toLeft ? -SlideDistance : SlideDistance;
        Tween.Run(this, UIMotion.IsReduced ? 0 : SlideSeconds, Apply, Easing.Linear, done: () => Active = false);

        void Apply(float progress) =>
            Pose(end * Easing.OutQuad(progress), 1 - MathF.Min(progress * SlideSeconds / ShrinkSeconds, 1));
    }

    void Pose(float x, float scale)
    {
        LocalPosition = new(x, 0, 0);
        LocalScale = new Vector3(MathF.Max(scale, SmallestScale));
        OnPosed?.Invoke();
    }
}
