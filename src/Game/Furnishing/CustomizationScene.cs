using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The scene in which the player furnishes the wagon, which stands open on a meadow. Leaving it saves the run.
/// </summary>
sealed class CustomizationScene : GameScene
{
    const string Model = "furnishing", Inside = "inside", Outside = "outside";
    const float LargeUITilt = 1.4f;             // degrees downwards

    readonly FurnishedWagon wagon = new(ModelLibrary.Recipes.GetMarker(Model, "wagon"));

    public CustomizationScene()
        : base(SceneLoader.CUSTOMIZATION_SCREEN_SCENE, UIManager.GetScreen<CustomizationUIManager>())
    {
        UIManager.GetScreen<CustomizationUIManager>().Prepare();
        Add(new SaveCaller());
        Add(new SceneSound("music_Map"));
        Add(wagon).StandOpen();
    }

    protected override Task BuildPlace()
    {
        var mood = LightGradients.MixMood("noon", "summer", "clear");
        var markerLayer = UIManager.GetScreen<CustomizationUIManager>().MarkerLayer;
        return Task.WhenAll(
            BuildDiorama(Model, Inside, mood),
            wagon.Build(mood, Slots.Instance.ownedItems.Items, slot => FurnishingSlot.Prepare(slot, markerLayer)),
            BookSpines.PrepareStock());
    }

    protected override Func<Viewpoint[]> SetUpCamera(Camera camera, CameraShot shot)
    {
        var director = new CameraDirector();
        director.SetBlend(CameraBlendStyle.EaseInOut, SideView.GlideSeconds);
        camera.Object.Add(director);

        var outside = GetShot(Model, Outside);
        var outsideRig = CreateRig(outside);
        Add(new SideView(CreateRig(shot), outsideRig));

        // The tray of the large UI reaches higher, and would hide what stands outside.
        outsideRig.Object.Add(ObjectAdjuster.ForMobileUI(
            new SetLocalRotation(outsideRig.Object.LocalAngles + new Vector3(LargeUITilt, 0, 0))));

        var outsideCamera = Diorama.CreateCamera(outside).Get<Camera>()!;
        return () => [camera.Viewpoint, outsideCamera.Viewpoint];
    }

    CameraRig CreateRig(CameraShot shot)
    {
        var rig = new CameraRig { FieldOfView = shot.FieldOfView, FocusDistance = shot.Distance };
        Add(new SceneObject(shot.Name)
        {
            LocalPosition = shot.From, LocalRotation = shot.Rotation, Components = [rig],
        });
        return rig;
    }
}
