using System.Numerics;

namespace Engine;

/// <summary>
/// Base class of the invisible proxy shapes that cast soft shadows: a sphere, a capsule or a box that approximates the
/// object it is attached to.
/// </summary>
public abstract class ProxyShadowBase : Component
{
    /// <summary>All enabled shapes: first the spheres, then the capsules, then the boxes.</summary>
    internal static readonly List<ProxyShadowBase> All = [];

    int transformVersion;
    bool isCurrent;

    /// <summary>
    /// Whether the object is not expected to move. The shape then keeps casting from where the object stood when this
    /// was set or the shape was enabled. A sphere costs so little to update that it follows its object all the same.
    /// </summary>
    public bool IsStatic
    {
        get;
        set
        {
            if (value && !field) isCurrent = false;
            field = value;
        }
    }

    /// <summary>The qualities of soft shadows at which the shape casts one.</summary>
    public ProxyShadowQualityFlag ActiveInQuality { get; set; } = ProxyShadowQualityFlag.HighQualityOnly;

    /// <summary>The middle of the shape in the object's local space.</summary>
    public Vector3 Center { get; init; }

    /// <summary>How deep in the shape, in decimetres, a surface no longer receives its shadow.</summary>
    public float Bias { get; init; } = 0.1f;

    /// <summary>The colour of the shadow.</summary>
    public Colour Color { get; init; } = Colour.Black;

    /// <summary>The place of the shape's kind in <see cref="All"/>. The last ones may be left out.</summary>
    private protected abstract int KindOrder { get; }

    private protected virtual bool FollowsWhenStatic => false;

    public bool CanShow(ProxyShadowQualityFlag currentQuality) =>
        ActiveInQuality == ProxyShadowQualityFlag.Always || ActiveInQuality == currentQuality;

    /// <summary>
    /// Describes the shape and the space that its shadow can reach. Returns false for a shape without a size, and for
    /// one that the kind of light cannot draw.
    /// </summary>
    internal bool TryGetEntry(in ProxyShadowLight light, out ProxyShadowEntry entry)
    {
        int version = Object.TransformVersion;
        bool hasMoved = (!IsStatic || FollowsWhenStatic) && version != transformVersion;
        if (!isCurrent || hasMoved)
        {
            RefreshValues(Object.LocalToWorld);
            transformVersion = Object.TransformVersion;
            isCurrent = true;
        }
        return TryCreateEntry(light, out entry);
    }

    /// <summary>Computes the shape in world space.</summary>
    private protected abstract void RefreshValues(in Matrix4x4 localToWorld);

    private protected abstract bool TryCreateEntry(in ProxyShadowLight light, out ProxyShadowEntry entry);

    protected override void OnEnabled()
    {
        isCurrent = false;
        int index = All.FindIndex(other => other.KindOrder > KindOrder);
        All.Insert(index < 0 ? All.Count : index, this);
    }

    protected override void OnDisabled() => All.Remove(this);
}
