using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Listens to the music while the story is told.</summary>
public sealed class StoryMusicTests : IDisposable
{
    const string Silence = "silence", Hum = "sound_BandstandHum";
    const float LongestFade = 4;

    readonly GameHost game = new() { FrameSeconds = 1 / 20f };

    public StoryMusicTests()
    {
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        TestCrowd.PrepareDay(Weather.Sunny);
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("OldTheatre", "Barnaby_Ghost", "music_LastSong silence")]
    [InlineData("OldTheatre", "Barnaby_FirstNight", "music_OldTheatre music_LastSong music_SongEnds silence")]
    [InlineData("Wrenfold", "Isolde_Unfold", "music_Wrenfold silence music_Unfolding music_Wrenfold")]
    public void A_dialogue_has_music_and_silence_of_its_own_and_then_the_place_is_heard_again(
        string place, string node, string expected)
    {
        GameState.SetBool("$wagonHome", node is not "Isolde_Unfold");
        StartDialogue(place, node);
        using var mouse = new MousePlayer(game);
        var player = new StoryPlayer(game, mouse, new(1));
        List<string> heard = [];
        game.Until(() =>
        {
            if (!PopUpDisplayManager.YieldCompleteQueue().IsDone) game.ConfirmPopUps();
            else if (UIManager.GetScreen<DialogBox>().View.IsActive) heard.Add(Listen("music_"));
            if (DialogManager.IsDialogRunning) player.ReadOn();
            return !DialogManager.IsDialogRunning;
        });

        Assert.Equal(expected, string.Join(' ', heard.Where((music, i) => i == 0 || music != heard[i - 1])));
        Assert.Equal($"music_{place}", Listen("music_"));
    }

    [Fact]
    public void A_knock_silences_the_bandstand_and_the_band_until_the_dialogue_is_over_or_cut_short()
    {
        Date.Today.SetDate(new(5, (int)Date.SeasonEnum.Winter, 1));
        StartDialogue("Park", "Bandstand_Found");
        Assert.Equal((Silence, Silence), (Listen(Hum), Listen("music_")));

        DialogManager.Instance!.dialogueRunner.Stop();
        Assert.Equal((Hum, "music_Park"), (Listen(Hum), Listen("music_")));

        game.GoTo("Harbour");
        Assert.Equal((Silence, "music_Harbour"), (Listen(Hum), Listen("music_")));
    }

    void StartDialogue(string place, string node)
    {
        game.GoTo(place).UntilPhase(LocationStateType.OpeningPhase).Play(LongestFade);
        DialogManager.Instance!.dialogueRunner.StartDialogue(node);
    }

    /// <summary>Waits for the end of any fade, and returns which of the looping sounds of a kind is heard then.</summary>
    string Listen(string kind)
    {
        game.Play(LongestFade);
        return World.GetAll<Voice>(activeOnly: true)
            .Where(static voice => voice is { Loop: true, IsPlaying: true, Volume: > 0 })
            .Select(static voice => voice.Object.Name)
            .SingleOrDefault(name => name.StartsWith(kind, StringComparison.Ordinal), Silence);
    }
}
