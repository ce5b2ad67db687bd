using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>One page of bookcases on the advice screen. It grows in from one side and shrinks away.</summary>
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

    /// <summary>The easing with which the page grows into its place.</summary>
    public Ease easeIn { get; init; } = Easing.OutCubic;

    /// <summary>The easing with which the page shrinks away.</summary>
    public Ease easeOut { get; init; } = Easing.OutQuad;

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
        Tween.Run(this, SlideSeconds, progress => Pose(start * (1 - progress), progress), easeIn);
    }

    /// <summary>Lets the page shrink away to one side, and then deactivates it.</summary>
    public void Hide(bool toLeft)
    {
        Tween.StopAll(this);
        onHide?.Invoke(toLeft);
        if (!useScriptedAnimation) return;

        float end = toLeft ? -SlideDistance : SlideDistance;
        Tween.Run(this, UIMotion.IsReduced ? 0 : SlideSeconds, Apply, Easing.Linear, done: () => Active = false);

        void Apply(float progress)
        {
            float shrinking = MathF.Min(progress * SlideSeconds / ShrinkSeconds, 1);
            Pose(end * easeOut(progress), 1 - easeOut(shrinking));
        }
    }

    void Pose(float x, float scale)
    {
        LocalPosition = new(x, 0, 0);
        LocalScale = new Vector3(MathF.Max(scale, SmallestScale));
        OnPosed?.Invoke();
    }
}
