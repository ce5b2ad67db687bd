namespace Engine;

/// <summary>Base class of UI containers that set the position and size of their children.</summary>
public abstract class LayoutGroup(string name = "") : UIObject(name)
{
    public Edges Padding { get; set => SetAndMarkLayoutDirty(ref field, value); }

    /// <summary>The gap between neighbouring children, in canvas units.</summary>
    public float Spacing { get; set => SetAndMarkLayoutDirty(ref field, value); }

    /// <summary>
    /// The alignment of the children within the group's free space. Stretching anchors stretch the children of a row
    /// or column on its cross axis.
    /// </summary>
    public Anchors Align { get; set => SetAndMarkLayoutDirty(ref field, value); } = Anchors.TopLeft;

    protected override bool IsLayoutGroup => true;

    /// <summary>
    /// Aligns or stretches a child of a UI layout group in the space available on one axis, and returns its start and
    /// length.
    /// </summary>
    private protected static (float Start, float Length) AlignChild(
        float available, float preferred, float alignMin, float alignMax)
    {
        float length = alignMax > alignMin ? available : MathF.Min(preferred, available);
        return ((available - length) * alignMin, length);
    }

    /// <summary>Returns the sum of the children's flex-grow weights.</summary>
    private protected float SumGrow()
    {
        float total = 0;
        foreach (var child in LayoutChildren()) total += child.Grow;
        return total;
    }
}
