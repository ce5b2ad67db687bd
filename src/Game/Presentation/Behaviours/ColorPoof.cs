using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>Lets a click on the scene raise a puff in the colour of what was clicked.</summary>
public sealed class ColorPoof : Component, IContentComponent, IValidatable
{
    /// <summary>The <see cref="ParticleEmitter"/> of one puff, whose duration must not be 0.</summary>
    public required ComponentTemplate poofTemplate;

    /// <summary>The layers that a click cannot pass through without a puff, one bit for each.</summary>
    public uint forbiddenLayers = CollisionWorld.AllLayers;

    public void Validate()
    {
        if (poofTemplate.Prototype is not ParticleEmitter { Duration: > 0 })
            throw new ContentError("must be a ParticleEmitter with a Duration", $".{nameof(poofTemplate)}");
    }

    public void Poof(Vector3 position)
    {
        if (MainCamera.camera is not { } camera) return;

        var point = camera.ToViewport(position).AsVector2();
        if (Vector2.Clamp(point, Vector2.Zero, Vector2.One) != point) return;

        var poof = Object.Add(new SceneObject("poof") { Components = [new ComponentHost(() => [poofTemplate])] });
        poof.Position = position;

        var emitter = poof.Get<ParticleEmitter>()!;
        emitter.Colours = (GameViewRenderer.GetColorAt(point), Colour.White);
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
