using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the set-up order of UI components, screen switching and UI scaling.</summary>
public class UIManagerTests : GameTest
{
    static readonly List<string> log = [];

    public UIManagerTests() => log.Clear();

    sealed class Part(string name, int priority = 0, bool fails = false) : SetupableBehaviour
    {
        protected override int GetPriority() => priority;

        protected override void Setup()
        {
            log.Add($"+{name}");
            if (fails) throw new InvalidOperationException("on purpose");
        }

        protected override void Dispose() => log.Add($"-{name}");
    }

    [Fact]
    public void Components_are_set_up_by_descending_priority_and_disposed_by_ascending_priority()
    {
        var root = new SceneObject
        {
            Components = [new SetUpUiComponents()],
            Children =
            [
                new("a") { Components = [new Part("a")] },
                new("b") { Active = false, Components = [new Part("b", priority: 15)] },
                new("c") { Components = [new Part("c")] },
            ],
        };
        World.Add(root);
        Assert.Equal(["+b", "+a", "+c"], log);
        Frame.Step(0.1f);
        root.Destroy();
        Assert.Equal(["-a", "-c", "-b"], log.Skip(3).Take(3));
    }

    [Fact]
    public void A_component_that_fails_does_not_stop_the_others_and_tries_again_when_it_starts()
    {
        var root = new SceneObject
        {
            Components = [new SetUpUiComponents()],
            Children =
            [
                new("Bell") { Components = [new Part("a", fails: true)] },
                new() { Components = [new Part("b")] },
            ],
        };
        Assert.Contains("Failed to Set Up Bell", CaptureLog(() => World.Add(root)));
        Assert.Equal(["+a", "+b"], log);
        Frame.Step(0.1f);
        Assert.Equal(["+a", "+b", "+a"], log);
    }

    sealed class Page(string name) : LocalUIManager(name);

    [Fact]
    public void Switching_screens_cross_fades_them_and_can_be_reversed_midway()
    {
        Page map = new("map"), shelves = new("shelves");
        World.Add(new Canvas { Children = [map, shelves] });
        UIManager.SetUI(map);
        Play(0.3f);
        Assert.Equal((true, 1, false), (map.Active, map.Alpha, shelves.Active));
        UIManager.SetUI(shelves);
        Play(0.1f);
        Assert.True(map is { Active: true, Alpha: > 0 and < 1 } && shelves is { Active: true, Alpha: > 0 and < 1 });
        UIManager.SetUI(map);                   // the player changed their mind
        Play(0.3f);
        Assert.Equal((true, 1, false), (map.Active, map.Alpha, shelves.Active));
        UIManager.SetUI(null);
        Play(0.3f);
        Assert.False(map.Active);
    }

    [Theory]
    [InlineData(1920, 1080, 2600, 1700)]
    [InlineData(1400, 900, 2600, 1825)]          // halfway between two table rows
    [InlineData(1000, 1000, 2600, 1950)]         // narrower than any row
    [InlineData(4000, 1000, 3000, 1700)]         // wider than any row
    public async Task The_smallest_UI_scale_depends_on_the_aspect_ratio(int width, int height, float x, float y)
    {
        var before = Screen.Size;
        SimulatedInput.ResizeWindow(new(width, height));
        await CMSManager.BuildCMSTree();
        await SettingsManager.InitAsync();
        SettingID.UIScaling.TrySetValue(0f);
        var canvas = World.Add(new Canvas { Components = [new UIScaler()] });
        Frame.Step(0.1f);
        SimulatedInput.ResizeWindow(before);
        Assert.True(Vector2.Distance(new(x, y), canvas.ReferenceResolution) < 0.5f, $"{canvas.ReferenceResolution}");
    }
}
