using Engine;
using Game;
using Game.Tests;
using SkiaSharp;

// Writes a picture of every scene, and one of all parts of the interface, into artifacts/pictures, to be looked at by a person after every visual change:
// "dotnet run --project tests/Pictures". With names behind "--" only of those, with a size like 3840x2160 in that size.
StaticState.Remember(typeof(World).Assembly);
StaticState.Remember(typeof(GameScenes).Assembly);
int[] size = args is [var first, ..] && first.Split('x') is [var x, var y] && int.TryParse(x, out int width) && int.TryParse(y, out int height) ? [width, height] : [1280, 720];
string folder = Directory.CreateDirectory("artifacts/pictures").FullName;
GameHost.OpenWindow(size[0], size[1]);

Screen.Quality = Quality.Low;              // on the way, nobody looks
using var game = new GameHost();
game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
foreach (string scene in GameScenes.Addresses)
{
    if (!SceneLoader.IsCurrentScene(scene)) _ = SceneLoader.LoadScene(scene);
    game.UntilIn(scene).Play(1);
    Save(scene);
}
World.Add(new PartsSheet());
game.Play(1);
Save("Parts");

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
