using System.Globalization;
using Engine;
using Framework;

namespace Game;

/// <summary>The game's entry point and its command line.</summary>
static class Program
{
    /// <summary>Runs the game or one of its command-line tools, and returns the exit code.</summary>
    /// <param name="arguments">
    /// "--data folder" keeps the player's files in another folder.
    /// "--cloud folder" shares the runs with other machines through that folder; "" does not share them this time.
    /// "--seconds 5" ends the game when the main menu has been there for that time, for automated checks.
    /// "--add-line-ids" is a tool for writers, see content/dialogues/README.md.
    /// "--import-texts name sheet" and "--print-missing-texts language" are tools for translators, see
    /// content/texts/README.md.
    /// "--print-descriptions" is a tool for designers, see content/assets/EFFECTS.md.
    /// "--raise-version" is for whoever has changed what a save can hold, see docs/release.md.
    /// </param>
    static int Main(string[] arguments)
    {
        // Numbers and letter cases are the same on every machine. What players read follows the language they choose.
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;

        GameDefinition.Current = new Wrenfold();
        if (GameConfig.Instance.editedContent is { } folder) ContentFiles.EditedFolder = folder;

        try
        {
            switch (arguments)
            {
                case ["--add-line-ids"]:
                    Console.WriteLine($"{LineIds.AddMissing("content/dialogues")} line ids were added.");
                    return 0;
                case ["--import-texts", var name, var sheet]:
                    var (imported, removed) = SheetImport.Run("content/texts", name, sheet).GetAwaiter().GetResult();
                    Console.WriteLine($"{imported} texts were imported.");
                    if (removed > 0) Console.WriteLine($"{removed} that the sheet does not have were removed.");
                    return 0;
                case ["--print-missing-texts", var language]:
                    DialogueScripts.InitAsync().GetAwaiter().GetResult();
                    foreach (string line in TranslationCheck.ListMissing(language)) Console.WriteLine(line);
                    return 0;
                case ["--print-descriptions"]:
                    Console.WriteLine(DescriptionSheet.Create().GetAwaiter().GetResult());
                    return 0;
                case ["--raise-version"]:
                    bool isRaised = SaveContents.RaiseVersion("src/Game/Game.csproj").GetAwaiter().GetResult();
                    Console.WriteLine(isRaised ? "The version has been raised." : "Saves hold nothing new.");
                    return 0;
                default:
                    return RunGame(GetOption("--data"), GetOption("--cloud"), GetOption("--seconds"));
            }
        }
        catch (StartError error)
        {
            var text = GameInitializerManaged.Explain(error).GetAwaiter().GetResult();
            return Fail(RichText.GetPlainText(text.Resolve(0)));
        }
        catch (ContentError error)
        {
            var text = GameInitializerManaged.ExplainDamage(error.Message).GetAwaiter().GetResult();
            return Fail(RichText.GetPlainText(text.Resolve(0)));
        }

        static int Fail(string message)
        {
            StartError.Show(GameDefinition.Current.Name, message);
            return 1;
        }

        string? GetOption(string name) => arguments.SkipWhile(argument => argument != name).Skip(1).FirstOrDefault();
    }

    static int RunGame(string? dataFolder, string? cloudFolder, string? seconds)
    {
        if (dataFolder is null) DataFolder.Use(GameDefinition.Current.Publisher, GameDefinition.Current.Name);
        else DataFolder.Use(dataFolder);

        StartEngine();
        ContentMistakes.AreTolerated = BuildOptions.EnableDebugUI.IsActive();
        if (cloudFolder is not null) GameAccount.Service = new LocalPlayer(cloudFolder);
        using var signals = new TerminationSignals();

        var start = GameInitializerManaged.Start();
        if (seconds is not null) QuitAfter(start, float.Parse(seconds, CultureInfo.InvariantCulture));
        GameLoop.Run();
        GameInitializerManaged.End();
        AudioDevice.Close();
        Window.Close();
        return InitializationStep.FailedStep is null && ContentMistakes.Found.Count == 0 ? 0 : 1;
    }

    static void StartEngine()
    {
        // Worker threads do these while the main thread opens the window.
        var background = Task.WhenAll(
            Task.Run(static () => StaticState.RecordInitialValues(typeof(World).Assembly)),
            Task.Run(static () => StaticState.RecordInitialValues(typeof(GameDefinition).Assembly)),
            Task.Run(static () => StaticState.RecordInitialValues(typeof(Program).Assembly)),
            Task.Run(PreloadSounds),
            Task.Run(static () => InputPlayer.Load("content/input/actions.json")));
        PicturePreloader.WarmUp();

        Window.Open(GameDefinition.Current.Name, 1280, 720);
        AudioDevice.Open();
        Gamepad.StartDetection();

        background.GetAwaiter().GetResult();        // unlike Wait, this does not wrap errors in an AggregateException
        MainThread.Install();
    }

    static void PreloadSounds()
    {
        try
        {
            SoundLibrary.LoadRecipes(ContentFiles.Read("sounds", "*.txt"));
        }
        catch (ContentError)
        {
            // The step that loads the assets tries again, and reports this together with all other mistakes.
        }
    }

    static async void QuitAfter(Task start, float seconds)
    {
        // Resumes off the main thread, because a restart drops that thread's pending continuations.
        await start.ConfigureAwait(false);
        await Task.Delay(TimeSpan.FromSeconds(seconds)).ConfigureAwait(false);
        GameLoop.Quit();
    }
}
