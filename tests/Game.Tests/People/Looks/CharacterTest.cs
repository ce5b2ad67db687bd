using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Base class for tests of generated characters: the running game, and visitors who go nowhere.</summary>
public abstract class CharacterTest : NavigationTest
{
    protected readonly SceneObject stage = World.Add(new SceneObject());

    protected CharacterTest(NavigationFixture fixture) : base(fixture)
    {
        FixRandomNumbers();
        SetWeather(Weather.Sunny);          // in the rain of an earlier test, everybody would hold an umbrella
    }

    public override void Dispose()
    {
        stage.Destroy();
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    protected static VisitorTemplate Poet => CMSManager.Get<VisitorTemplate>("visitor_Poet");

    /// <summary>Gives visitors who are created from now on a known speed, and their clips a known beginning.</summary>
    protected static void FixRandomNumbers()
    {
        Rng.Source = new(1);
        Rng.PresentationSource = new(1);
    }

    protected static void SetWeather(Weather weather) =>
        WeatherManager.SetWeatherTo(CMSManager.GetAtomsOfType<WeatherConfig>().First(day => day.weather == weather));

    /// <summary>Creates a poet who stands still, because the visit is never started.</summary>
    /// <param name="extras">The components of one more body part.</param>
    protected Visitor AddVisitor(params CharacterPart[] extras)
    {
        var stack = new CharacterVisStack(3) { template = Poet };
        Poet.VisualizationTemplate!.ApplyToStack(stack);
        stack.bodyParts.Add(new BodyPart { components = extras });
        stack.height = 1;

        var visitor = VisitorBody.Create(stack.visitorPrefab!);
        visitor.Enabled = false;
        stage.Add(visitor.Object);
        visitor.SetCharacterVisualization(new(stack, visitor));
        visitor.characterVisualization!.Init();
        return visitor;
    }

    /// <summary>Builds the mesh of a character as a window would, which also makes the skeleton move.</summary>
    protected Person Show(AnimatedCharacter character)
    {
        MainThread.Install();               // the test runner has a context of its own, which resumes on any thread
        var building = character.Object.Get<BatchedMesh>()!.BuildAsync();
        game.Until(() => building.IsCompleted);
        Assert.Null(building.Exception);
        return character.characterVisualization!.Body;
    }

    protected static Vector3 PositionOf(AnimatedCharacter character, string bone) =>
        character.animator.BoneToWorld(Skeleton.IndexOf(bone)).Translation;
}
