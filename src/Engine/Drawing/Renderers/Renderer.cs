namespace Engine;

/// <summary>Shows something in the world. It is plain data that drawing only reads, so a game without a window runs the same.</summary>
public abstract class Renderer : Component
{
    internal static readonly List<Renderer> All = [];
    int index;

    /// <summary>Values for this renderer alone, or for a few that share them.</summary>
    public ShaderValues? Values;

    /// <summary>Drawn anew in every frame. On slow machines all else is painted only a few times a second.</summary>
    public bool IsDynamic;

    /// <summary>The shape is drawn once with each of them, in this order; empty places are passed over.</summary>
    public List<Material?> Materials { get; init; } = [];

    /// <summary>The box around it in the world.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>Whether any camera saw it in the last frame.</summary>
    public bool IsVisible { get; private set; }

    public event Action? OnBecameVisible, OnBecameInvisible;

    /// <summary>Set by each camera that sees it, until the frame's answer is drawn from it.</summary>
    internal bool IsInAnyFrustum { get; set; }

    protected override void OnEnabled()
    {
        index = All.Count;
        All.Add(this);
    }

    protected override void OnDisabled()
    {
        All[index] = All[^1];
        All[index].index = index;
        All.RemoveAt(All.Count - 1);
        IsInAnyFrustum = false;
        CommitVisibility();
    }

    internal void CommitVisibility()
    {
        bool wasVisible = IsVisible;
        (IsVisible, IsInAnyFrustum) = (IsInAnyFrustum, false);
        if (IsVisible != wasVisible) (IsVisible ? OnBecameVisible : OnBecameInvisible).InvokeSafely(this);
    }
}
