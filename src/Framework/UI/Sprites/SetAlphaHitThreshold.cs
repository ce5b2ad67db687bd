using System.Collections;
using Engine;

namespace Framework;

/// <summary>A component that lets the pointer hit its image only where the picture is opaque enough.</summary>
[AttachesTo(typeof(Image))]
public sealed class SetAlphaHitThreshold : Component, IContentComponent
{
    /// <summary>The least opacity, from 0 to 1, at which the picture is hit.</summary>
    public float threshold = 0.5f;

    public void UpdateThreshold() => ((Image)Object).HitAlphaThreshold = threshold;

    protected override void OnStarted() => StartCoroutine(UpdateInNextFrame());

    IEnumerator UpdateInNextFrame()
    {
        yield return null;
        UpdateThreshold();
    }
}
