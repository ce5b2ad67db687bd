using System.Globalization;
using Engine;

namespace Game;

static class Program
{
    public const string Name = "Wrenfold", Publisher = "Velmora";

    public static string Version => typeof(Program).Assembly.GetName().Version!.ToString(3);

    /// <summary>
    /// "--data folder" keeps the player's files somewhere else. "--seconds 5" ends the game after that time: for checks that
    /// nobody watches. "--add-line-ids" is for writers, see content/dialogues/README.md, and "--import-texts" for translators, see
    /// content/texts/README.md.
    /// </summary>
    static int Main(string[] arguments)
    {
        try
        {
            if (arguments is ["--add-line-ids"])
            {
                Console.WriteLine($"{LineIds.AddMissing("content/dialogues")} lines got an id.");
                return 0;
            }
            if (arguments is ["--import-texts", var name, var sheet])
            {
                Console.WriteLine($"{SheetImport.Run("content/texts", name, sheet).GetAwaiter().GetResult()} texts have been read.");
                return 0;
            }
            if (Option("--data") is { } folder) DataFolder.Use(folder); else DataFolder.Use(Publisher, Name);
            var preparing = Task.WhenAll(Task.Run(RememberFirstState), Task.Run(static () => InputPlayer.Load("content/input/actions.json")));
            PicturePreloader.WarmUp();
            Window.Open(Name, 1280, 720);
            AudioDevice.Open();
            Gamepad.StartDetection();
            preparing.GetAwaiter().GetResult();         // unlike Wait, it throws what went wrong, not a parcel around it
            MainThread.Install();
            if (Option("--seconds") is { } seconds) EndAfter(float.Parse(seconds, CultureInfo.InvariantCulture));
            _ = GameInitializerManaged.Start();
            GameLoop.Run();
            GameInitializerManaged.End();
            AudioDevice.Close();
            return InitializationStep.FailedStep is null ? 0 : 1;
        }
        catch (Exception error) when (error is StartError or ContentError)
        {
            StartError.Show(error);
            return 1;
        }

        string? Option(string name) => arguments.SkipWhile(argument => argument != name).Skip(1).FirstOrDefault();
    }

    static void RememberFirstState()
    {
        StaticState.RecordInitialValues(typeof(World).Assembly);
        StaticState.RecordInitialValues(typeof(Program).Assembly);
    }

    static async void EndAfter(float seconds)
    {
        await Task.Delay(TimeSpan.FromSeconds(seconds)).ConfigureAwait(false);        // a restart does not change it
        GameLoop.Quit();
    }
}
