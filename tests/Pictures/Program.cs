using Engine;
using Game;
using Game.Tests;
using SkiaSharp;

// Writes a picture of every scene, and one of all parts of the interface, into artifacts/pictures, to be looked at by a
// person after every visual change: "dotnet run --project tests/Pictures". With "-- 3840x2160 Map" it takes that size, and
// only what is named.
StaticState.Remember(typeof(World).Assembly);
StaticState.Remember(typeof(GameScenes).Assembly);
var wanted = args.Where(static name => !char.IsDigit(name[0])).ToList();
int[] size = [.. (args.Except(wanted).FirstOrDefault() ?? "1280x720").Split('x').Select(int.Parse)];
string folder = Directory.CreateDirectory("artifacts/pictures").FullName;
GameHost.OpenWindow(size[0], size[1]);

Screen.Quality = Quality.Low;              // on the way, nobody looks
using var game = new GameHost();
game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
foreach (string scene in GameScenes.Addresses.Where(IsWanted))
{
    if (!SceneLoader.IsCurrentScene(scene)) _ = SceneLoader.LoadScene(scene);
    game.UntilIn(scene).Play(1);
    Save(scene);
}
if (IsWanted("Parts"))
{
    World.Add(new PartsSheet());
    game.Play(1);
    Save("Parts");
}

bool IsWanted(string name) => wanted.Count == 0 || wanted.Contains(name);

void Save(string name)
{
    Screen.Quality = Quality.High;
    var picture = game.Play(0.1f).TakePicture();
    Screen.Quality = Quality.Low;
    string file = Path.Combine(folder, $"{name}.png");
    using var stream = File.Create(file);
    picture.Encode(stream, SKEncodedImageFormat.Png, 100);
    Console.WriteLine(file);
}
