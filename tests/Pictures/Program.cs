using Engine;
using Game;
using Game.Tests;
using SkiaSharp;

// Writes a picture of every screen, and one of all parts of the interface, into artifacts/pictures, to be looked at by a
// person after every visual change: "dotnet run --project tests/Pictures". With "-- 3840x2160 Map" it takes that size, and
// only what is named. "-- Harbour-All" paints a place in every season, weather and hour on one sheet, "-- bench lamp" models alone.
const string AllDays = "-All";
StaticState.Remember(typeof(World).Assembly);
StaticState.Remember(typeof(GameScenes).Assembly);
var wanted = args.Where(static name => !char.IsDigit(name[0])).ToList();
int[] size = [.. (args.Except(wanted).FirstOrDefault() ?? "1280x720").Split('x').Select(int.Parse)];
var sheets = wanted.FindAll(static name => name.EndsWith(AllDays, StringComparison.Ordinal));
string folder = Directory.CreateDirectory("artifacts/pictures").FullName;
GameHost.OpenWindow(size[0], size[1]);

var models = wanted.FindAll(static name => char.IsLower(name[0]));
foreach (string model in models) Write(ModelPicture.Paint(model), model);
if (models.Count > 0) return;

using var game = new GameHost();
using var gamepad = new VirtualGamepad();
(string Name, Func<GameHost> Show)[] screens =                  // each begins where the one before ended
[
    ("MainMenu-New", () => game.Play(1)),
    ("MainMenu", () => AddRuns().Point("Slot_1")),
    ("MainMenu-Delete", () => game.Click("Delete_2").Play(0.5f)),
    ("MainMenu-Gamepad", () => game.Click("Cancel").Play(0.5f).Press(gamepad, GamepadElement.DPadDown).Play(0.5f)),
    ("Loading", () => game.Click("Slot_1").Click("Slot_1").Until(static () => SceneLoader.LoadingState == SceneLoader.SceneLoadingState.LoadingScene)),
    ("Map", () => game.UntilIn(SceneLoader.MAP_SCENE).Play(1).Point("Harbour")),
    ("Harbour", () => game.Click("Harbour").UntilIn("Harbour").Play(1)),
    ("StockingScreen", () => Go(SceneLoader.STOCKING_SCREEN_SCENE).Play(1)),
    ("EscapeMenu", () => game.Click("Escape").Play(0.5f)),
    ("Parts", () =>
    {
        World.Add(new PartsSheet());
        return game.Play(1);
    }),
];
game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
foreach (string sheet in sheets)
{
    using var days = new PlaceSheet(game, sheet[..^AllDays.Length]);
    Write(days.Paint(), sheet);
}
if (sheets.Count > 0) return;
foreach (var (name, show) in screens)
{
    show();
    if (wanted.Count == 0 || wanted.Contains(name)) Save(name);
}

GameHost Go(string scene)
{
    _ = SceneLoader.LoadScene(scene);
    return game.UntilIn(scene);
}

GameHost AddRuns()
{
    foreach (var (id, date, seconds) in ((int, Date, int)[])[(1, new(11, 2, 1), 51_600), (2, new(0, 1, 0), 2_700)])
    {
        var save = new GameSave { id = id, currentDate = date, secondsPlayed = seconds, lastEdited = new DateTime(2026, 3, 5, 14, 7, 0).ToBinary() };
        ManagedFileSystem.FileHandler.WriteFileAsync(GameSave.ToSaveFile(id), save.With([new GameState(), new Inventory()]).ToText);
    }
    var loading = SaveManager.LoadAllSaves();
    return game.Until(() => loading.IsCompleted).Play(0.2f);
}

void Save(string name)
{
    Screen.Quality = Quality.High;
    var picture = game.Play(0.1f).TakePicture();
    Screen.Quality = Quality.Low;
    Write(picture, name);
}

void Write(SKBitmap picture, string name)
{
    string file = Path.Combine(folder, $"{name}.png");
    using var stream = File.Create(file);
    picture.Encode(stream, SKEncodedImageFormat.Png, 100);
    Console.WriteLine(file);
}
