using System.Collections;
using Engine;

namespace Game;

/// <summary>Lets the camera on its object, or below, take one picture and no more.</summary>
public sealed class RenderCamera : Component
{
    public float delay = 0.2f;                  // seconds of game time, for all to take their places

    public void Render() => Object.GetInChildren<Camera>()?.Render();

    protected override void OnStarted()
    {
        Object.GetInChildren<Camera>()?.Enabled = false;
        StartCoroutine(RenderSoon());
    }

    IEnumerator RenderSoon()
    {
        yield return new Seconds(delay);
        Render();
    }
}
