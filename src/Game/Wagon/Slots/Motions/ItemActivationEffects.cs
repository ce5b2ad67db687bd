using System.Numerics;
using Engine;

namespace Game;

/// <summary>The animations of an item that stands on the floor or on the ground: it tips into place.</summary>
public sealed class FloorItemActivationEffect : IEquippableItemActivationEffect
{
    static readonly Vector3 tiltedBack = new(30, 0, 0);

    public void Location(SceneObject model)
    {
        model.GrowIn(Easing.OutQuad);
        model.TurnIn(tiltedBack, Easing.OutQuad);
    }

    public void Preview(SceneObject model)
    {
        model.Lift();
        Location(model);
    }

    public void Placement(SceneObject model, Vector3 position)
    {
        model.MoveTo(position);
        model.PunchScale(new(0, -0.2f, 0), seconds: 0.2f, vibrato: 3, elasticity: 0.1f, delay: 0.03f);
    }

    public void Hover(SceneObject model) => model.ScaleTo(new(1.1f));
    public void UnHover(SceneObject model) => model.ScaleTo(Vector3.One);

    public void Pickup(SceneObject model)
    {
        model.Lift();
        model.ScaleTo(Vector3.One);
    }
}

/// <summary>The animations of an item that hangs from a hook: it spins into place and bobs.</summary>
public sealed class HangingItemActivationEffect : IEquippableItemActivationEffect
{
    static readonly Vector3 turnedAside = new(0, 120, 0);

    public void Location(SceneObject model)
    {
        model.GrowIn(Easing.OutQuad);
        model.TurnIn(turnedAside, Easing.OutBounce);
    }

    public void Preview(SceneObject model) => Location(model);

    public void Placement(SceneObject model, Vector3 position)
    {
        model.PunchScale(new(0, 0.05f, 0), seconds: 0.2f, vibrato: 15, elasticity: 0.5f);
        model.PunchRotation(new(0, 0, 0.5f), seconds: 2, vibrato: 3);
    }

    public void Hover(SceneObject model) => model.ScaleTo(new(1.1f));
    public void UnHover(SceneObject model) => model.ScaleTo(Vector3.One);

    public void Pickup(SceneObject model)
    {
        model.Lift();
        model.ScaleTo(Vector3.One);
    }
}

/// <summary>
/// The animations of an item that stands on a shelf or a bookcase. They are smaller than those of items on the floor,
/// and the opening of the shop does not move it.
/// </summary>
public sealed class ShelfItemActivationEffects : IEquippableItemActivationEffect
{
    static readonly Vector3 tiltedBack = new(30, 0, 0);
    static readonly Vector3 hoverScale = new(1.05f, 1.025f, 1.05f);

    public void Location(SceneObject model) { }

    public void Preview(SceneObject model)
    {
        model.Lift();
        model.GrowIn(Easing.OutQuad);
        model.TurnIn(tiltedBack, Easing.OutQuad);
    }

    public void Placement(SceneObject model, Vector3 position) => model.MoveTo(position);
    public void Hover(SceneObject model) => model.ScaleTo(hoverScale);
    public void UnHover(SceneObject model) => model.ScaleTo(Vector3.One);

    public void Pickup(SceneObject model)
    {
        model.Lift();
        model.ScaleTo(Vector3.One);
    }
}

/// <summary>The animations of an item that hangs on a wall: it drops down against the wall.</summary>
public sealed class WallItemActivationEffect : IEquippableItemActivationEffect
{
    static readonly Vector3 foldedUp = new(120, 0, 0);

    public void Location(SceneObject model)
    {
        model.GrowIn(Easing.OutQuad);
        model.SwingIn(foldedUp, Easing.OutBounce);
    }

    public void Preview(SceneObject model) => Location(model);

    public void Placement(SceneObject model, Vector3 position) =>
        model.PunchScale(new(0.1f), seconds: 0.15f, vibrato: 5, elasticity: 0.1f);

    public void Hover(SceneObject model) => model.ScaleTo(new(1.1f));
    public void UnHover(SceneObject model) => model.ScaleTo(Vector3.One);
    public void Pickup(SceneObject model) => model.ScaleTo(Vector3.One);
}
