using Engine;
using SkiaSharp;

namespace Game.Tests;

/// <summary>
/// Takes screenshots of every place in the outermost views that the game can take: panned and zoomed to the limits,
/// close up, and beside the day's sums. Look at them at 4:3 and at 32:9 as well.
/// </summary>
/// <param name="words">Filters: names of places or views.</param>
sealed class ViewPictures(GameHost game, List<string> words, Action<SKBitmap, string> write)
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

    public void Render()
    {
        string[] viewNames = Choose(views.Select(static view => view.Name));
        if (words.Except([.. GameScenes.Places, .. viewNames]).FirstOrDefault() is { } unknown)
            throw new ArgumentException($"'{unknown}' is no place or view");

        PlacePictures.OpenWrenfold();
        Date.Today.SetDate(new(2, (int)Date.SeasonEnum.Summer, 2));
        foreach (string place in Choose(GameScenes.Places))
        {
            Date.Today.Add(1);                  // a date has only one shop day
            WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>("weather_Sunny"));
            game.FastForwardTo(place);
            UIManager.SetUI(null);
            foreach (var (name, show) in views.Where(view => viewNames.Contains(view.Name)))
            {
                show();
                using var picture = TakeOnceSettled();
                write(picture, $"{place}-{Screen.Size.X}x{Screen.Size.Y}-{name}");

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

    /// <summary>Returns the names that the filters mention, or all names if they mention none.</summary>
    string[] Choose(IEnumerable<string> all) => all.Any(words.Contains) ? [.. all.Where(words.Contains)] : [.. all];

    SKBitmap TakeOnceSettled()
    {
        for (float time = 0; time < SettleSeconds; time += FrameSeconds) Frame.Step(FrameSeconds);

        var ground = World.GetAll<PaintedGround>().Single();
        return game.Until(() => !ground.IsRepainting).TakeHighQualityScreenshot();
    }
}
