using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>Lets a click on the scene raise a puff in the colour of what was clicked.</summary>
/// <param name="poofTemplate">Creates the emitter of one puff, whose duration must not be 0.</param>
public sealed class ColorPoof(Func<ParticleEmitter> poofTemplate) : Component
{
    /// <summary>The layers that a click cannot pass through without a puff, one bit for each.</summary>
    public uint forbiddenLayers = CollisionWorld.AllLayers;

    public void Poof(Vector3 position)
    {
        if (MainCamera.camera is not { } camera) return;

        var point = camera.ToViewport(position).AsVector2();
        if (Vector2.Clamp(point, Vector2.Zero, Vector2.One) != point) return;

        var emitter = poofTemplate();
        emitter.Colours = (GameViewRenderer.GetColorAt(point), Colour.White);
        var poof = Object.Add(new SceneObject("poof") { Components = [emitter] });
        poof.Position = position;
        emitter.OnStopped += poof.Destroy;
    }

    protected override void OnUpdate()
    {
        bool hasClicked = InputPlayer.Instance?[InputActionIds.LeftClick].WentDown == true;
        if (!hasClicked || PointerEvents.Hovered is UIObject || !ModalStack.AcceptsInput(Object)) return;
        if (MainCamera.camera is not { } camera) return;

        var ray = camera.ViewportToRay(Pointer.Position / Screen.Size);
        if (CollisionWorld.Raycast(ray, out var hit, layers: forbiddenLayers)) Poof(hit.Point);
    }
}
