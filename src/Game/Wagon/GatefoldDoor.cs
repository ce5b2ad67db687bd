using Engine;
using Framework;

namespace Game;

/// <summary>
/// One half of the wagon's front: a door that carries a flap. To open, the flap folds outwards onto the door, and then
/// the door swings wide. The object stays at the hinge; <see cref="Leaf"/> turns.
/// </summary>
public sealed class GatefoldDoor : SceneObject
{
    const float FlapSeconds = 0.45f, LeafSeconds = 0.7f;
    const float OpenDegrees = 180;

    // The size of a door or a flap in metres. The depth includes the shelf on the door's inner side.
    const float LeafHeight = 2.23f, TapDepth = 0.5f;

    /// <summary>How long before the flap shuts its sound begins, so that the thump falls on that moment.</summary>
    const float ThumpLeadSeconds = 0.17f;

    readonly AudioEffect openSound = CMSManager.Get<AudioEffect>("sound_DoorOpen");
    readonly AudioEffect closeSound = CMSManager.Get<AudioEffect>("sound_DoorClose");
    readonly AudioEffect creakSound = CMSManager.Get<AudioEffect>("sound_DoorCreak");
    readonly SceneObject flap;
    readonly Tween swing;
    readonly int focusPriority;

    /// <param name="side">"left" or "right", as in the names of the door's models and markers.</param>
    public GatefoldDoor(string side) : base($"door-{side}")
    {
        LocalPosition = ModelLibrary.Recipes.GetMarker("wagon-body", $"hinge-{side}").Position;
        var flapHinge = ModelLibrary.Recipes.GetMarker($"door-{side}", "hinge").Position;

        Leaf = Add(new SceneObject("leaf") { Components = [new RecipeModel($"door-{side}")] });
        flap = Leaf.Add(new SceneObject("flap")
        {
            LocalPosition = flapHinge,
            Components = [new RecipeModel($"flap-{side}")],
        });

        // Keys and gamepad that take over from the mouse begin at the left door, before any visitor.
        focusPriority = side is "left" ? -2 : -1;

        // Shut, door and flap lie side by side towards the middle. Open, they lie on each other on the other side.
        float width = flapHinge.X;
        var openHandle = Add(CreateHandle($"Open_{side}", "Open", 2 * width));
        var closeHandle = Add(CreateHandle($"Close_{side}", "Close", -width));
        Add(new BookShopDoor(openHandle, closeHandle) { Opening = SwingOpen, Closing = SwingShut });

        swing = CreateSwing(OpenDegrees * MathF.Sign(width));
    }

    /// <summary>The part of the door that turns on the hinge. What hangs or stands on the door is its child.</summary>
    public SceneObject Leaf { get; }

    /// <summary>Whether the door hides what is on its inner side.</summary>
    public bool IsShut => Leaf.LocalRotation.IsIdentity;

    /// <summary>Opens the door at once, without a sound.</summary>
    public void StandOpen() => swing.Finish(silently: true);

    /// <param name="reach">The signed distance in metres from the hinge to the far edge of the tappable box.</param>
    SceneObject CreateHandle(string name, string verbKey, float reach)
    {
        var handle = new SceneObject(name) { Active = false, LocalPosition = new(reach / 2, LeafHeight / 2, 0) };
        handle.Add(new BoxCollider { Size = new(MathF.Abs(reach), LeafHeight, TapDepth) });
        handle.Add(new SelectableObject());
        handle.Add(new DoorHandle(Text.Key(verbKey), focusPriority));
        return handle;
    }

    static Action<float> TurnBy(SceneObject part, float degrees) =>
        progress => part.LocalRotation = Rotations.FromDegrees(0, degrees * progress, 0);

    Tween CreateSwing(float degrees)
    {
        var fold = new Tween(this, FlapSeconds, TurnBy(flap, degrees)) { Ease = Easing.InOutQuad };
        var turn = new Tween(this, LeafSeconds, TurnBy(Leaf, degrees)) { Ease = Easing.InOutQuad, Delay = FlapSeconds };
        return new(this, fold, turn) { UsesScaledTime = true };
    }

    void SwingOpen()
    {
        openSound.PlayAt(flap);
        swing.Play();
        DrawWhileSwinging();
    }

    void SwingShut()
    {
        creakSound.PlayAt(flap);
        swing.PlayBackwards();
        DrawWhileSwinging();

        float secondsToThump = LeafSeconds + FlapSeconds - ThumpLeadSeconds;
        Tween.Run(this, secondsToThump, static _ => { }, usesScaledTime: true, done: () => closeSound.PlayAt(flap));
    }

    /// <summary>Takes the door out of the renderer's cache of static scenery until it has come to rest.</summary>
    async void DrawWhileSwinging()
    {
        ModelBatcher.ReportChange(this, LeafSeconds + FlapSeconds);
        SetDynamic(true);
        await swing;
        if (!IsDestroyed) SetDynamic(false);
    }

    void SetDynamic(bool isDynamic)
    {
        foreach (var renderer in Leaf.GetAll<Renderer>()) renderer.IsDynamic = isDynamic;
        MainCamera.camera?.InvalidateStaticCache();
    }
}
