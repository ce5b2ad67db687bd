using System.Globalization;
using Engine;

namespace Game;

static class Program
{
    /// <summary>
    /// "--seconds 5" ends the game after that time: for checks that nobody watches. "--add-line-ids" is for writers, see
    /// content/dialogues/README.md.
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
            Window.Open("Wrenfold", 1280, 720);
            Window.OnCloseRequested += GameLoop.End;
            Speakers.Open();
            InputPlayer.Start("content/input/actions.json");
            MainThread.Install();
            StaticState.Remember(typeof(World).Assembly);
            StaticState.Remember(typeof(Program).Assembly);
            if (arguments is ["--seconds", var seconds]) EndAfter(float.Parse(seconds, CultureInfo.InvariantCulture));
            GameLoop.Run();
            return 0;
        }
        catch (Exception error) when (error is StartError or ContentError)
        {
            StartError.Show(error);
            return 1;
        }
    }

    static async void EndAfter(float seconds)
    {
        await Task.Delay(TimeSpan.FromSeconds(seconds));
        GameLoop.End();
    }
}
