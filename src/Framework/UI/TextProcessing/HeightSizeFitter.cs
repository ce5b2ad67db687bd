using Engine;

namespace Framework;

/// <summary>
/// A component that keeps its label as high as the text needs, within limits. The label's anchors must not stretch its
/// height.
/// </summary>
[AttachesTo(typeof(Label))]
public sealed class HeightSizeFitter : Component, IContentComponent
{
    public float minHeight { get; init; }
    public float maxHeight { get; init; } = 200;

    protected override void OnEnabled()
    {
        var label = (Label)Object;
        label.Size = label.Size with { Y = UIObject.Auto };
        label.MinSize = label.MinSize with { Y = minHeight };
        label.MaxSize = label.MaxSize with { Y = maxHeight };
    }
}
