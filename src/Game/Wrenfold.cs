using Engine;
using Framework;

namespace Game;

/// <summary>What makes the framework this game: its name, its start, its screens and scenes.</summary>
public sealed class Wrenfold : GameDefinition
{
    public override string Name => "Wrenfold";
    public override string Publisher => "Velmora";
    public override InitializationStep StartupSteps => Game.StartupSteps.All;

    /// <summary>The colours of the genres, and the name that the player has given to the dog.</summary>
    public override BaseReplacementPair[] TextReplacements { get; } =
    [
        .. GenreUtility.All.Select(static genre =>
            new DynamicReplacementPair(
                $"${genre}Color", () => genre.ToSettingID().GetValue(default(Colour)).ToHexString())),
        new DynamicReplacementPair("$DogName", static () => GetDogNameKey().Localize()),
    ];

    public override IEnumerable<string> TextTags { get; } =
        [.. Enum.GetNames<Genre>(), .. Enum.GetNames<RecommendationResultEmotion>()];

    public override string[] Counters { get; } =
    [
        GameState.BooksSoldTotalName,
        GameState.BooksSoldTodayName,
        GameState.MoneyEarnedTotalName,
        GameState.MoneyEarnedTodayName,
    ];

    public override IGameService CreateGameService() => new LocalPlayer();
    public override UIManager CreateUI() => new GameUI();

    public override IEnumerable<string> GetSceneAddresses(IEnumerable<Asset> content) =>
        GameScenes.GetAddresses(content);

    public override IEnumerable<string> GetObjectNames() => GameScenes.GetObjectNames();

    public override Task<SceneObject> BuildScene(string address) => GameScenes.Build(address);

    public override Task ReloadDialogues() => TextChecks.ReloadDialogues();
    public override IEnumerable<string> FindMistakesInTexts() => TextChecks.FindInFiles();

    public override void OnSceneChosen(string address) => Location.SetTemplate(address);

    public override async Task FinishBeforeLeaving()
    {
        await GameSave.TrySave();
        if (UIManager.UIIsReady) await UIManager.GetScreen<BugReportScreen>().FinishSending();
    }

    public override void Upgrade(GameSave save) => SaveUpgrade.AddShopIfMissing(save);

    static string GetDogNameKey()
    {
        string key = GameState.IsSetup ? GameState.GetString("$DogName") : "";
        return key == "" ? "Missing_Dog_Name" : key;
    }
}
