using Engine;
using Framework;
using SkiaSharp;

namespace Game.Tests;

/// <summary>
/// Takes screenshots of every place in the outermost views that the game can take: panned and zoomed to the limits,
/// close up, and beside the day's sums. Look at them at 4:3 and at 32:9 as well. The filters are places and views.
/// </summary>
static class ViewPictures
{
    const float FarAway = 100;                  // metres; beyond any bounds
    const float SettleSeconds = 2, FrameSeconds = 0.1f;
    const int CloseUpPriority = 500;

    static readonly (string Name, Action Show)[] views =
    [
        ("Left", static () => Pan(-1, -1)),
        ("Right", static () => Pan(1, -1)),
        ("UpLeft", static () => Pan(-1, 1)),
        ("UpRight", static () => Pan(1, 1)),
        ("Zoom", ZoomIn),
        ("CloseUp", AddCloseUp),
        ("Sums", static () => ShopCameras.Current!.ShowSums()),
    ];

    public static void Render(Album album)
    {
        string[] viewNames = album.Choose(views.Select(static view => view.Name));
        TestCrowd.OpenWrenfold();
        Date.Today.SetDate(new(2, (int)Date.SeasonEnum.Summer, 2));
        foreach (string place in album.Choose(GameScenes.Places))
        {
            Date.Today.Add(1);                  // a date has only one shop day
            WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>("weather_Sunny"));
            album.Game.FastForwardTo(place);
            UIManager.SetUI(null);
            foreach (var (name, show) in views.Where(view => viewNames.Contains(view.Name)))
            {
                show();
                album.Write(TakeOnceSettled(album), $"{place}-{Screen.Size.X}x{Screen.Size.Y}-{name}");

                SimulatedInput.Release(Key.Z);
                World.GetAll<CameraRig>().Find(static rig => rig.Priority == CloseUpPriority)?.Object.Destroy();
            }
        }
    }

    static void Pan(float right, float up)
    {
        var camera = DragableCamera.Instance!;
        var direction = camera.Object.Right * right + camera.Object.Up * up;
        camera.SetTargetPosition(camera.StartPoint + direction * FarAway);
    }

    static void ZoomIn()
    {
        Pan(-1, -1);
        SimulatedInput.Press(Key.Z);
    }

    // As a cutscene might look at somebody in front of the wagon: from near, from the side and with a long lens.
    static void AddCloseUp()
    {
        var shot = new CameraShot("close-up", From: new(3.5f, 2.6f, -9), To: new(-1, 0.7f, -1), FieldOfView: 18);
        World.Add(new SceneObject(shot.Name)
        {
            LocalPosition = shot.From,
            LocalRotation = shot.Rotation,
            Components =
            [
                new CameraRig
                {
                    Priority = CloseUpPriority,
                    FieldOfView = shot.FieldOfView,
                    FocusDistance = shot.Distance,
                },
            ],
        });
    }

    static SKBitmap TakeOnceSettled(Album album)
    {
        for (float time = 0; time < SettleSeconds; time += FrameSeconds) Frame.Step(FrameSeconds);

        var ground = World.GetAll<PaintedGround>().Single();
        album.Game.Until(() => !ground.IsRepainting);
        return album.TakeScreenshot();
    }
}
