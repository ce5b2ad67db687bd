/*
 * Makes one random change per call, through simulated window input or the game's settings, and
 * notes it in the diary first, so that the entry exists even if the change throws.
 */
using System.Numerics;
using Engine;
using Framework;
using Game.Tests;

namespace Soak;

/// <summary>
/// Changes at random what a player changes around the game while it runs: the window, its focus, the language and the
/// size of the interface.
/// </summary>
sealed class Surroundings(GameHost game, Random random, Diary diary)
{
    const int MaxFramesAway = 30;

    /// <summary>
    /// The size listed twice is drawn in 2 of 7 cases, the others in 1 of 7.
    /// </summary>
    static readonly Vector2[] windowSizes =
    [
        new(1920, 1080), new(1920, 1080), new(1280, 720), new(1280, 800), new(2560, 1080), new(1024, 768),
        new(640, 360),
    ];

    static readonly string[] languages = ["en", "de"];

    public void Change()
    {
        // Of the draws 0 to 19, 0 to 7 resize, 8 to 15 take the focus away, 16 and 17 set the
        // language, and the last two the interface size.
        switch (random.Next(20))
        {
            case < 8:
                var size = windowSizes[random.Next(windowSizes.Length)];
                diary.Note("window", $"resized to {size.X}x{size.Y}");
                SimulatedInput.ResizeWindow(size);
                break;
            case < 16:
                diary.Note("window", "other program and back");
                SimulatedInput.SetWindowFocus(false);
                // Adding 1 to the draw of 0 to 29 gives the game at least one frame without focus.
                game.Play((1 + random.Next(MaxFramesAway)) * game.FrameSeconds);
                SimulatedInput.SetWindowFocus(true);
                break;
            case < 18:
                string language = languages[random.Next(languages.Length)];
                diary.Note("language", language);
                SettingID.Language.TrySetValue(language);
                break;
            default:
                bool isLarge = random.Next(2) == 0;
                diary.Note("interface", isLarge ? "large" : "usual");
                SettingID.UpscaleUI.TrySetValue(isLarge);
                break;
        }
    }
}
