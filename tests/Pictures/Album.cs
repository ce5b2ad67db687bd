using Engine;
using Framework;
using SkiaSharp;

namespace Game.Tests;

/// <summary>What a command works with: a new game, the words that filter its pictures, and their folder.</summary>
sealed class Album(GameHost game, SimulatedGamepad gamepad, List<string> words, PictureFolder folder)
{
    // For the frames between the pictures. It differs from every preset, so that no picture shows anything of it except
    // portraits, which keep the anti-aliasing of the moment when they were made.
    static readonly RenderQuality draft = RenderQuality.Low with { ShadowMapSize = 512 };

    readonly HashSet<string> unknownWords = [.. words.Except(GameScenes.Places)];
    RenderQuality? quality;

    public GameHost Game => game;

    public SimulatedGamepad Gamepad => gamepad;

    /// <summary>Looks for faults on each screen instead of taking its picture. Null takes pictures.</summary>
    public ScreenInspector? Inspector { get; init; }

    /// <summary>Whether the world behind the interface is left out, so that nothing in it can be pointed at.</summary>
    public bool IsFlat { get; init; }

    /// <summary>The preset of the graphics quality in which pictures are taken.</summary>
    public required SettingsTemplate Preset { get; init; }

    /// <summary>The place that the words name, or else the first one.</summary>
    public string Place => Choose(GameScenes.Places)[0];

    /// <summary>The one weather that the words name, or else sunshine.</summary>
    public Weather Weather =>
        Choose(Enum.GetNames<Weather>()) is [var named] ? Enum.Parse<Weather>(named) : Weather.Sunny;

    /// <summary>Returns the names that the words mention, or all names if they mention none.</summary>
    public string[] Choose(IEnumerable<string> all)
    {
        unknownWords.ExceptWith(all);
        return all.Any(words.Contains) ? [.. all.Where(words.Contains)] : [.. all];
    }

    /// <summary>Returns whether the words mention a name.</summary>
    public bool Mentions(string name)
    {
        unknownWords.Remove(name);
        return words.Contains(name);
    }

    /// <summary>Draws one frame as players see it who have the chosen quality.</summary>
    public SKBitmap TakeScreenshot()
    {
        if (quality is null) Preset.LoadThisIntoCurrent();
        quality ??= Screen.Quality;

        Screen.Quality = quality;
        var picture = game.TakeScreenshot();
        Screen.Quality = draft;
        return picture;
    }

    /// <summary>Returns a contact sheet of screenshots.</summary>
    /// <param name="advance">Lets time pass before the screenshot of a number, which begins with 0.</param>
    public SKBitmap Film(int frames, int columns, int frameWidth, Action<int> advance)
    {
        var sheet = new ContactSheet(columns, frameWidth);
        for (int i = 0; i < frames; i++)
        {
            advance(i);
            using var picture = TakeScreenshot();
            sheet.Add(picture);
        }
        return sheet.Finish();
    }

    /// <summary>Plays some seconds, and then writes a screenshot, or looks for faults on the screen.</summary>
    public void Take(string name, float after = 0.1f)
    {
        game.Play(after);
        if (Inspector is null) Write(TakeScreenshot(), name);
        else Inspector.Inspect(name, game, gamepad);
    }

    /// <summary>
    /// Plays some seconds, and then writes a screenshot of something that is not looked through for faults: an alert,
    /// which has its own input and may lie over anything, or a tool for developers, who have a mouse and a keyboard.
    /// </summary>
    public void TakeUnchecked(string name, float after = 0.3f)
    {
        game.Play(after);
        if (Inspector is null) Write(TakeScreenshot(), name);
    }

    /// <summary>Writes a picture and disposes of it. Throws if there is a word that nothing was chosen by.</summary>
    public void Write(SKBitmap picture, string name)
    {
        if (unknownWords.Count > 0) throw new ArgumentException($"'{unknownWords.First()}' is no command or filter");
        folder.Write(picture, name);
    }
}
