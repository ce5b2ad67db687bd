using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Base class of tests that let visitors come to the shop in the real game, without a window.</summary>
public abstract class VisitorDayTest : IDisposable
{
    protected VisitorDayTest()
    {
        Host.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        Rng.Source = new(7);
        Log.OnLine += (level, line) =>
        {
            if (level == LogLevel.Error) Errors.Add(line);
        };
    }

    protected GameHost Host { get; } = new();

    /// <summary>The errors that the game has logged, which include failed assertions in its listeners.</summary>
    protected List<string> Errors { get; } = [];

    public void Dispose()
    {
        Host.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>Plays some seconds in coarse frames.</summary>
    protected static void Step(float seconds)
    {
        for (int frame = 0; frame < seconds * 20; frame++) Frame.Step(0.05f);
    }

    /// <summary>Starts the visitors coming, with a given number of ordinary ones of random kinds.</summary>
    protected static VisitorSpawner Start(int count)
    {
        TestCrowd.Invite(count);
        Location.Current!.StartVisitorPhase();
        return Location.Current.VisitorSpawnerInstance!;
    }

    /// <summary>Brings a fully stocked wagon to a place. The doors stay shut, so the day does not go on.</summary>
    protected void Arrive(string place, Weather weather = Weather.Sunny)
    {
        TestCrowd.PrepareDay(weather);
        Host.GoTo(place).UntilPhase(LocationStateType.OpeningPhase);
    }
}
