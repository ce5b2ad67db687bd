using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the pop-up queue and the windows that it opens.</summary>
public class PopUpTests : GameTest
{
    sealed class Window(string name, List<string> log) : PopUpDisplayBase<string>(name, new Panel())
    {
        public override void Open()
        {
            base.Open();
            log.Add($"{Name} opens");
        }

        public override void Close()
        {
            base.Close();
            log.Add($"{Name} closes");
        }

        protected override void ApplyElement(string element) => log.Add(element);
    }

    readonly List<string> log = [];
    readonly Window items, places;
    readonly ScriptableToggle isShowing;

    public PopUpTests()
    {
        CMSManager.BuildCMSTree().Wait();
        isShowing = CMSManager.Get<ScriptableToggle>("toggle_PopUps");
        World.Add(new Canvas { Children = [items = new("items", log), places = new("places", log)] });
    }

    [Fact]
    public void Announcements_are_shown_one_at_a_time_in_the_order_queued()
    {
        items.QueueElement("teapot");
        items.QueueElement("lamp");
        places.QueueElement("Harbour");
        Assert.True(isShowing.on);
        Confirm(items);                         // the lamp comes in the same window
        places.Confirm();                       // not its turn
        Confirm(items);
        Assert.False(PopUpDisplayManager.YieldCompleteQueue().IsDone);
        Confirm(places);
        Assert.Equal(
            ["items opens", "teapot", "lamp", "items closes", "places opens", "Harbour", "places closes"], log);
        Assert.True(PopUpDisplayManager.YieldCompleteQueue().IsDone);
        Assert.False(isShowing.on);
        Play(0.5f);
        Assert.False(items.Active || places.Active);
    }

    [Fact]
    public void Confirming_during_the_entrance_only_skips_the_animation()
    {
        items.QueueElement("teapot");
        items.QueueElement("lamp");
        Play(0.1f);
        items.Confirm();
        Assert.Equal((1, "teapot"), (items.Alpha, log[^1]));
        items.Confirm();
        Assert.Equal("lamp", log[^1]);
    }

    [Fact]
    public void An_open_window_is_filled_again_when_the_language_changes()
    {
        items.QueueElement("teapot");
        Play(0.1f);
        SetLanguage("de");
        Assert.Equal(["items opens", "teapot", "teapot"], log);
    }

    static void Confirm(Window window)
    {
        Play(0.5f);
        window.Confirm();
    }
}
