using Engine;
using Game;
using Game.Tests;
using SkiaSharp;

// Writes screenshots into artifacts/pictures, for a person to look at after every visual change.
//
//   dotnet run --project tests/Pictures                     every screen, and a sheet of the UI kit
//   ... -- 3840x2160 Map                                    the named screens, at that size
//   ... -- Advice                                           the recommendation screen, from request to reply
//   ... -- bench lamp                                       the named models, each alone
//   ... -- Places                                           every place in every season, weather and hour
//   ... -- Places Park Winter Snow Noon                     only the pictures whose names have those words
//   ... -- 2560x720 Views Harbour                           the outermost views of the named places, or of all
//   ... -- Day Harbour German                               a shop day from the doors to the sums
//   ... -- Sales Park German                                sale bubbles in a crowd; with "Film", frame by frame
//   ... -- Looks                                            a crowd of random visitors in each season
//   ... -- Crowd Harbour Rain                               twelve seconds of a crowded day
//   ... -- Visit German                                     one visitor, greeted and filmed on the steps
StaticState.RecordInitialValues(typeof(World).Assembly);
StaticState.RecordInitialValues(typeof(GameScenes).Assembly);

var wanted = args.Where(static name => !char.IsDigit(name[0])).ToList();
int[] size = [.. (args.Except(wanted).FirstOrDefault() ?? "1280x720").Split('x').Select(int.Parse)];
string folder = Directory.CreateDirectory("artifacts/pictures").FullName;
var output = Console.Out;
Console.SetOut(TextWriter.Null);            // the game's log would bury the file names
GameHost.OpenWindow(size[0], size[1]);

var models = wanted.FindAll(static name => char.IsLower(name[0]));
foreach (string model in models) Write(ModelPicture.Render(model), model);
if (models.Count > 0) return;

using var game = new GameHost();
using var gamepad = new SimulatedGamepad();

// Each screen is reached from the one before it.
(string Name, Func<GameHost> Show)[] screens =
[
    ("MainMenu-New", () => game.Play(1)),
    ("MainMenu", () => AddRuns().Hover("Slot_1")),
    ("MainMenu-Delete", () => game.Click("Delete_2").Play(0.5f)),
    ("MainMenu-Gamepad", () => game.Click("Cancel").Play(0.5f)
        .Press(gamepad, GamepadElement.DPadDown).Play(0.5f)),
    ("Loading", () => game.Click("Slot_1").Click("Slot_1")
        .Until(static () => SceneLoader.LoadingState == SceneLoader.SceneLoadingState.LoadingScene)),
    ("Map", () => UnlockPlaces().Hover("Park").Play(0.5f)),
    ("Harbour", () => game.FastForwardTo("Harbour").Play(1)),
    ("Recommendation", () => game.FastForwardTo("MarketSquare").AskForAdvice("visitor_Poet")
        .Click(TestAdvice.ShownBooks.First()).Play(1.5f)),
    ("Stocking-Gamepad", () => game.ShowStocking(bookcases: 2)
        .Press(gamepad, GamepadElement.DPadRight).Press(gamepad, GamepadElement.DPadRight)),
    ("Stocking-Keyboard", () => game.ShowStocking(bookcases: 3).Press(Key.Digit5).Press(Key.Down)),
    ("Stocking-Touch", () => game.ShowStocking(bookcases: 3).SwitchToTouch()),
    ("Stocking", () => game.ShowStocking(bookcases: 4).Click("Kids").HoverBook()),
    ("EscapeMenu", () => game.Click("Escape").Play(0.5f)),
    ("UIKit", () =>
    {
        World.Add(new UIKitSheet());
        return game.Play(1);
    }),
];

game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
if (wanted.Remove("Places"))
{
    new PlacePictures(game, wanted, Write).Render();
    return;
}
if (wanted.Remove("Day"))
{
    new ShopDayPictures(game, gamepad, wanted, Write).Render();
    return;
}
if (wanted.Remove("Sales"))
{
    new SalePictures(game, gamepad, wanted, Write).Render();
    return;
}
if (wanted.Remove("Crowd"))
{
    new CrowdPictures(game, wanted, Write).Render();
    return;
}
if (wanted.Remove("Views"))
{
    new ViewPictures(game, wanted, Write).Render();
    return;
}
if (wanted.Remove("Visit"))
{
    new VisitPictures(game, wanted, Write).Render();
    return;
}
if (wanted.Remove("Looks"))
{
    new LookSheets(game, Write).Render();
    return;
}
if (wanted.Remove("Advice"))
{
    AdvicePictures.Render(game, gamepad, name => Write(game.TakeHighQualityScreenshot(), name));
    return;
}
foreach (var (name, show) in screens)
{
    show();
    if (wanted.Count == 0 || wanted.Contains(name)) Write(game.Play(0.1f).TakeHighQualityScreenshot(), name);
}

GameHost UnlockPlaces()
{
    game.UntilIn(SceneLoader.MAP_SCENE);
    foreach (var place in LocationTemplate.All) place.Unlock();
    return game.Play(1);
}

GameHost AddRuns()
{
    (int, Date, int)[] runs = [(1, new(11, 2, 1), 51_600), (2, new(0, 1, 0), 2_700)];
    long savedAt = new DateTime(2026, 3, 5, 14, 7, 0).ToBinary();
    foreach (var (id, date, seconds) in runs)
    {
        var save = TestShop.CreateRun(id, date, money: 1384);
        save.secondsPlayed = seconds;
        save.lastEdited = savedAt;
        ManagedFileSystem.FileHandler.WriteFileAsync(GameSave.ToSaveFile(id), save.ToText);
    }
    var loading = SaveManager.LoadAllSaves();
    return game.Until(() => loading.IsCompleted).Play(0.2f);
}

void Write(SKBitmap picture, string name)
{
    string file = Path.Combine(folder, $"{name}.png");
    using var stream = File.Create(file);
    picture.Encode(stream, SKEncodedImageFormat.Png, 100);
    output.WriteLine(file);
}
