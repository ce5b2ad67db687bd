using Engine;
using Game;
using Game.Tests;
using SkiaSharp;

// Writes a picture of every screen, and one of all parts of the interface, into artifacts/pictures, to be looked at by a
// person after every visual change: "dotnet run --project tests/Pictures". With "-- 3840x2160 Map" it takes that size, and
// only what is named. "-- bench lamp" paints models alone.
// "-- Places" paints every place in every season, weather and hour, as Harbour-Autumn-Rain-Dusk.png and so on, and a sheet for each
// place. Any words of those names narrow it down: "-- Places Park Winter Snow Noon", "-- Places Fog Rain Menu".
StaticState.RecordInitialValues(typeof(World).Assembly);
StaticState.RecordInitialValues(typeof(GameScenes).Assembly);
var wanted = args.Where(static name => !char.IsDigit(name[0])).ToList();
int[] size = [.. (args.Except(wanted).FirstOrDefault() ?? "1280x720").Split('x').Select(int.Parse)];
string folder = Directory.CreateDirectory("artifacts/pictures").FullName;
var output = Console.Out;
Console.SetOut(TextWriter.Null);                                // what the game mutters would bury the names of the files
GameHost.OpenWindow(size[0], size[1]);

var models = wanted.FindAll(static name => char.IsLower(name[0]));
foreach (string model in models) Write(ModelPicture.Paint(model), model);
if (models.Count > 0) return;

using var game = new GameHost();
using var gamepad = new SimulatedGamepad();
(string Name, Func<GameHost> Show)[] screens =                  // each begins where the one before ended
[
    ("MainMenu-New", () => game.Play(1)),
    ("MainMenu", () => AddRuns().Hover("Slot_1")),
    ("MainMenu-Delete", () => game.Click("Delete_2").Play(0.5f)),
    ("MainMenu-Gamepad", () => game.Click("Cancel").Play(0.5f).Press(gamepad, GamepadElement.DPadDown).Play(0.5f)),
    ("Loading", () => game.Click("Slot_1").Click("Slot_1").Until(static () => SceneLoader.LoadingState == SceneLoader.SceneLoadingState.LoadingScene)),
    ("Map", () => game.UntilIn(SceneLoader.MAP_SCENE).Play(1).Hover("Harbour")),
    ("Harbour", () => game.Click("Harbour").UntilIn("Harbour").Play(1)),
    ("StockingScreen", () => game.FastForwardTo(SceneLoader.STOCKING_SCREEN_SCENE).Play(1)),
    ("EscapeMenu", () => game.Click("Escape").Play(0.5f)),
    ("Parts", () =>
    {
        World.Add(new PartsSheet());
        return game.Play(1);
    }),
];
game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
if (wanted.Remove("Places"))
{
    new PlacePictures(game, wanted, Write).Paint();
    return;
}
foreach (var (name, show) in screens)
{
    show();
    if (wanted.Count == 0 || wanted.Contains(name)) Write(game.Play(0.1f).TakeHighQualityScreenshot(), name);
}

GameHost AddRuns()
{
    foreach (var (id, date, seconds) in ((int, Date, int)[])[(1, new(11, 2, 1), 51_600), (2, new(0, 1, 0), 2_700)])
    {
        var save = new GameSave { id = id, currentDate = date, secondsPlayed = seconds, lastEdited = new DateTime(2026, 3, 5, 14, 7, 0).ToBinary() };
        ManagedFileSystem.FileHandler.WriteFileAsync(GameSave.ToSaveFile(id), save.WithObjects([new GameState(), new Inventory()]).ToText);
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
