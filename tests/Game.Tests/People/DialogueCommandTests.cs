using System.Reflection;
using System.Text.RegularExpressions;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Tests the commands and functions that dialogue scripts can call, and the writers' page about them.
/// </summary>
public sealed partial class DialogueCommandTests
{
    static readonly Assembly[] game = GameDefinition.Current.Assemblies;

    static int Money => Inventory.Instance.money;

    [Fact]
    public async Task The_writers_page_shows_every_command_and_function_with_arguments_that_it_takes()
    {
        string text = ContentFiles.Read("dialogues", "COMMANDS.md").Single().Text;
        string[] examples =
        [
            .. text.Split('\n')
                .Where(static line => line.StartsWith("| `", StringComparison.Ordinal))
                .SelectMany(static row => ExamplePattern().Matches(row.Split(" | ")[0]))
                .Select(static match => match.Groups[1].Value),
        ];

        var shown = examples.Select(static example => example.Split(' ', '(')[0]);
        Assert.Equal(GetMethods().Select(static method => method.Name), shown.Order(StringComparer.Ordinal));

        var lines = examples.Select(static example => example.Contains('(') ? $": {{{example}}}" : example);
        var page = DialogueCompiler.Compile([("COMMANDS.md", $"node Page\n{string.Join('\n', lines)}")], new(game));
        await CMSManager.BuildCMSTree();
        Assert.Empty(page.FindUnknownNames().Select(static error => error.Message));
    }

    [Fact]
    public void Every_command_and_function_copes_with_names_that_do_not_exist_and_ends()
    {
        using var host = StartDay();
        List<string> failures = [];
        Log.OnLine += CollectException;
        foreach (var method in GetMethods())
        {
            string[] arguments = Array.ConvertAll(method.GetParameters(), GetNothing);
            bool isFunction = method.IsDefined(typeof(DialogueFunctionAttribute));
            Run(isFunction
                ? $"InvokeEvent {{{method.Name}({string.Join(", ", arguments)})}}"
                : $"{method.Name} {string.Join(' ', arguments)}");

            TestAdvice.Manager.Abort();
            TestAdvice.Manager.Close();
            UIManager.GetScreen<CreditsScreen>().Close();

            double deadline = Clock.UnscaledTime + 2;
            host.Until(() => !DialogManager.IsDialogRunning || Clock.UnscaledTime > deadline);
            if (!DialogManager.IsDialogRunning) continue;

            failures.Add($"{method.Name} never ends");
            DialogManager.Instance!.dialogueRunner.Stop();
        }

        Log.OnLine -= CollectException;
        Assert.Empty(failures);

        void CollectException(LogLevel level, string line)
        {
            if (level is LogLevel.Exception) failures.Add(line);
        }
    }

    [Fact]
    public void A_thing_is_given_once_and_the_dialogue_goes_on_when_the_player_has_seen_it()
    {
        using var host = StartDay();
        var teapot = CMSManager.Get<EquipableItem>("item_Teapot");
        Run("AddItem item_Teapot\nAddMoney 5\nAddItem item_Teapot\nAddItemAndPlace item_Teapot");
        int money = Money;
        host.Play(1);
        Assert.True(teapot.IsOwned && DialogManager.IsDialogRunning);
        Assert.Equal(money, Money);

        host.ConfirmPopUps();
        Assert.False(DialogManager.IsDialogRunning);
        Assert.Equal(money + 5, Money);
        Assert.True(teapot.IsPlacedInShop);
        Assert.Single(DayData.Today.ItemsGained.Items, teapot);
    }

    [Fact]
    public void A_character_who_visits_asks_for_a_book_and_the_script_learns_what_became_of_it()
    {
        const string Script = """
            RequestCustomRecommendation taste_Top_Classic7
            if WasRecommendationAborted()
                AddMoney 1
            if IsSuccessFullRecommendation()
                AddMoney 100
            """;

        using var host = StartDay();
        TestShop.Stock((Genre.Classic, 24));
        int money = Money;
        var template = CMSManager.Get<VisitorTemplate>("visitor_Pim");
        var pim = Location.Current!.VisitorSpawnerInstance!.CreateVisitor(template)!;
        Run(Script, "char_Pim");
        host.Play(0.5f);
        Assert.Same(pim, TestAdvice.Manager.source);

        TestAdvice.Manager.SelectedBook = TestAdvice.ShownBooks.MaxBy(static book => book.GetFit());
        TestAdvice.Manager.Recommend();
        host.Play(0.5f);
        Assert.True(DialogManager.IsDialogRunning, "the reply is still on the screen");

        money = Money;
        TestAdvice.Manager.Close();
        host.Play(0.5f);
        Assert.Equal(money + 100, Money);

        // Without the visitor there is no request, and the last answer does not count for it.
        pim.Object.Destroy();
        Run(Script, "char_Pim");
        host.Play(0.5f);
        Assert.False(DialogManager.IsDialogRunning);
        Assert.Equal(money + 101, Money);
    }

    [Fact]
    public void A_book_that_a_script_remembers_is_named_in_the_language_of_the_day()
    {
        using var host = StartDay();
        TestShop.Stock((Genre.Classic, 24));
        Run("""
            RequestCustomRecommendationNoVisitor taste_Top_Classic7
            set $book = GetRecommendedBook()
            """);
        host.Play(0.5f);
        TestAdvice.Manager.SelectedBook = TestAdvice.ShownBooks.First();
        TestAdvice.Manager.Recommend();
        host.Play(0.5f);
        string title = RecommendationCommands.GetRecommendationTitle();
        TestAdvice.Manager.Close();
        host.Until(static () => !DialogManager.IsDialogRunning);
        Assert.Equal(title, GetRememberedTitle());

        var loading = LocalizationManager.Setup("de");
        host.Until(() => loading.IsCompleted);
        Assert.Equal(RecommendationCommands.GetRecommendationTitle(), GetRememberedTitle());

        static string GetRememberedTitle() => RecommendationCommands.GetBookTitle(GameState.GetString("$book"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_characters_shop_is_open_until_the_player_leaves_it_or_the_dialogue_is_stopped(bool isStopped)
    {
        using var host = StartDay();
        var shop = DialogShopManager.dialogShopManager!;
        var seller = CMSManager.GetAtomsOfType<Character>().First(seller => shop.CouldCharacterSellSomething(seller));
        int money = Money;
        Run("SetShopSlotLimit 1\nOpenShop\nAddMoney 5", seller.name);
        host.Play(0.5f);
        Assert.True(shop.IsOpen);
        Assert.Single(World.GetAll<PurchaseSlot>(activeOnly: true));

        if (isStopped) DialogManager.Instance!.dialogueRunner.Stop();
        else host.Click("Dialogue_Leave_Shop");
        host.Play(0.5f);
        Assert.False(DialogManager.IsDialogRunning || shop.IsOpen);
        Assert.Equal(isStopped ? money : money + 5, Money);
    }

    [Fact]
    public void A_character_can_lower_the_prices_of_their_shop()
    {
        using var host = StartDay();
        var shop = DialogShopManager.dialogShopManager!;
        var seller = CMSManager.GetAtomsOfType<Character>().First(seller => shop.CouldCharacterSellSomething(seller));
        Run("SetShopSlotLimit 1\nDiscountShop 0.5\nOpenShop", seller.name);
        host.Play(0.5f);
        var slot = Assert.Single(World.GetAll<PurchaseSlot>(activeOnly: true));
        var offer = slot.myPurchasableObjectInstance!;
        Assert.InRange(offer.originalCost, 2, int.MaxValue);
        Assert.Equal(offer.originalCost / 2, offer.currentCost);
        Assert.Equal($"{offer.currentCost}", slot.GetAll<Label>().Find(static label => label.Name == "Price")!.ShownText);
    }

    [Fact]
    public void A_dialogue_that_ends_in_the_dark_gives_the_player_the_screen_back()
    {
        using var host = StartDay();
        Run("HideGameplayUI\nFadeOut\nHideDialogAndWait 1");
        host.Play(0.6f);
        Assert.True(UIManager.fadeToBlackPanel.Active);
        Assert.False(UIManager.GetScreen<LocationUIManager>().Active);

        host.Play(1.5f);
        Assert.False(UIManager.fadeToBlackPanel.Active);
        var hud = UIManager.GetScreen<LocationUIManager>();
        Assert.Equal((true, 1), (hud.Active, hud.Alpha));
    }

    static GameHost StartDay() =>
        new GameHost().UntilIn("MainMenu").Click("Slot_1").UntilIn("Map").GoTo("Harbour").ConfirmPopUps();

    /// <summary>Starts a script as the dialogue of a character.</summary>
    static void Run(string script, string character = "char_Ada")
    {
        DialogManager.Instance!.dialogueRunner.Project =
            DialogueCompiler.Compile([("test.txt", $"declare $book = \"\"\nnode Test\n{script}")], new(game));
        DialogManager.StartDialog(new DialogSnippet { name = "snippet_Test" }, CMSManager.Get<Character>(character));
    }

    static string GetNothing(ParameterInfo parameter)
    {
        if (parameter.ParameterType == typeof(string)) return "\"nothing\"";
        return parameter.ParameterType == typeof(bool) ? "false" : "0";
    }

    static IEnumerable<MethodInfo> GetMethods() => game.SelectMany(static assembly => assembly.GetTypes())
        .SelectMany(static type => type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
        .Where(static method => method.IsDefined(typeof(DialogueCommandAttribute))
            || method.IsDefined(typeof(DialogueFunctionAttribute)))
        .OrderBy(static method => method.Name, StringComparer.Ordinal);

    [GeneratedRegex("`(.*?)`")]
    private static partial Regex ExamplePattern();
}
