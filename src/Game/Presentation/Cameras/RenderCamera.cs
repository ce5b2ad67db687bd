using System.Collections;
using Engine;

namespace Game;

/// <summary>Disables the camera on its object or a descendant, and has it render one image after a delay.</summary>
public sealed class RenderCamera : Component
{
    /// <summary>
    /// The delay in scaled seconds before the camera renders its single still image, so that the scene can settle.
    /// </summary>
    public float delay = 0.2f;

    /// <summary>Renders one image with the camera immediately.</summary>
    public void Render() => Object.GetInChildren<Camera>()?.Render();

    protected override void OnStarted()
    {
        Object.GetInChildren<Camera>()?.Enabled = false;
        StartCoroutine(RenderAfterDelay());
    }

    IEnumerator RenderAfterDelay()
    {
        yield return new Seconds(delay);
        Render();
    }
}
