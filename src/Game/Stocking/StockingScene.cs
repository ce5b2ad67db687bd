using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>The scene in which the player stocks the shop's shelves. Leaving it saves the run.</summary>
sealed class StockingScene : GameScene
{
    // From the room for the books to the outside of a bookcase, in metres.
    const float SideMargin = 0.06f, TopMargin = 0.1f;

    const float MaxCameraDistance = 13;         // metres, for four bookcases in a 4:3 window

    static readonly Plane floor = new(Vector3.UnitY, 0), backWall = new(Vector3.UnitZ, -0.35f);

    readonly BookcaseRow bookcases;

    public StockingScene() : base(SceneLoader.STOCKING_SCREEN_SCENE, UIManager.GetScreen<StockingScreenUIManager>())
    {
        Add(new SaveCaller());
        Add(new SceneSound("music_Map"));

        Add(new StockingScreen());
        Add(new StockingScreenControllerMouseKeyboard());
        Add(new StockingScreenControllerJoystick());
        Add(new InspectCurrentGenre());

        // Not a UI sound, which the sound of the last book would cut off.
        var shelfFull = CMSManager.Get<AudioEffect>("sound_ShelfFull");
        var onShelvesFull = CMSManager.Get<ScriptableEvent>("event_OnShelvesFull");
        Add(new ScriptableEventListener { scriptableEvent = onShelvesFull, response = () => shelfFull.Play() });

        bookcases = Add(UIManager.GetScreen<StockingScreenUIManager>().CreateBookcases());
        bookcases.Add(new BookshelfControllerMouseKeyboard { planeOffset = -BookcaseRow.SpineOffset });
        bookcases.Add(new BookshelfControllerTouch { planeOffset = -BookcaseRow.SpineOffset });
        bookcases.Add(new BookshelfControllerJoystick(bookcases.Cursor));
    }

    protected override async Task BuildPlace()
    {
        var mood = LightGradients.MixMood("noon", "clear", "indoors");
        Add(new SlottedItems("wagon-paint", mood));         // the room has the colour of the wagon's walls
        await Task.WhenAll(
            BuildDiorama("stocking", "stocking", mood),
            BookSpines.PrepareStock(),
            UIManager.GetScreen<NewspaperUIManager>().Prepare());
        if (!Window.IsOpen) return;

        var screen = UIManager.GetScreen<StockingScreenUIManager>();
        AddProp(new("storage-crate", mood, screen.CrateFootprint, floor, metresAcross: 0.9f));
        AddProp(new("stocking-bunting", mood, screen.BuntingLine, backWall, metresAcross: 4.6f));
    }

    /// <summary>Has the camera fit the bookcases, however many there are, between the parts of the UI.</summary>
    protected override Func<Viewpoint[]> SetUpCamera(Camera camera, CameraShot shot)
    {
        var minPoint = Add(new SceneObject("min"));
        var maxPoint = Add(new SceneObject("max"));
        Add(new ShelfTargetGroupManager
        {
            minPoint = minPoint, maxPoint = maxPoint, cursor = bookcases.Cursor.Object,
            minWidth = 1,
            marginLeft = SideMargin, marginRight = SideMargin, marginTop = TopMargin,
            cursorMarginLeft = SideMargin, cursorMarginRight = SideMargin,
        });

        var rig = new CameraRig
        {
            FieldOfView = camera.FieldOfView,
            Damping = 0,
            Group = [minPoint, maxPoint],
            GroupAlignment = -Vector2.UnitY,    // a long row stands on the same line of the floor as a short one
        };
        var adjuster = new CameraFramingAdjuster(
            rig, StockingScreenUIManager.FreeAreaBottomLeft, StockingScreenUIManager.FreeAreaTopRight)
        { verticalOffset = 0 };
        Add(new SceneObject("rig") { Components = [rig, adjuster] });

        camera.MinAspect = 0;                   // the rig backs away instead
        camera.Object.Add(new CameraDirector());

        var farthest = shot.From with { Z = -MaxCameraDistance };
        return () => [camera.Viewpoint with { Position = shot.From }, camera.Viewpoint with { Position = farthest }];
    }

    void AddProp(ScreenAlignedProp prop) => Add(new SceneObject("prop") { Components = [prop] });
}
