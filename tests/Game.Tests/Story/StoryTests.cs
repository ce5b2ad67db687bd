using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Plays the beginning of the story from a new game on. The program in tests/Story plays all of it.</summary>
public sealed class StoryTests
{
    readonly List<string> errors = [];

    [Theory]
    [InlineData(PlayerDevice.Mouse)]
    [InlineData(PlayerDevice.Keyboard)]
    [InlineData(PlayerDevice.Gamepad)]
    [InlineData(PlayerDevice.Touch)]
    public void The_first_week_tells_one_thing_a_day_and_can_be_read_with_any_device(PlayerDevice device)
    {
        using var game = new GameHost { HasStory = true, BeginsAtFirstPlace = true, FrameSeconds = 0.1f };
        Log.OnLine += CollectError;
        var diary = new StoryDiary(game);
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        Rng.Source = new(2);
        using var hands = Player.Create(device, game);
        var player = new StoryPlayer(game, hands, new(2)) { Curiosity = 1 };

        game.Play(1);
        hands.Press("Slot_1");
        string[][] days = [.. Enumerable.Range(0, 7).Select(_ =>
        {
            int before = diary.Played.Count;
            player.PlayDay();
            return diary.Played.Skip(before).ToArray();
        })];
        Log.OnLine -= CollectError;

        // A curious player greets the pear seller as well.
        string[] scenes = [.. days[0].Where(static node => node.StartsWith("Isolde_", StringComparison.Ordinal))];
        Assert.Equal(["Isolde_Open", "Isolde_Handover", "Isolde_Gaps"], scenes);
        string[] lessons = ["Isolde_Handover", "Isolde_Stock", "Isolde_Ask", "Isolde_Buy", "Isolde_Travel"];
        Assert.All(lessons.Zip(days), static pair => Assert.Contains(pair.First, pair.Second));
        Assert.Empty(diary.FindScenesOutOfOrder());
        Assert.Empty(errors);
    }

    void CollectError(LogLevel level, string line)
    {
        if (level is not (LogLevel.Message or LogLevel.Warning)) errors.Add(line);
    }
}
