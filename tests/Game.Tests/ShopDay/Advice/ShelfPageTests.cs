using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests how the advice screen turns from one page of bookcases to the next.</summary>
public sealed class ShelfPageTests : GameTest
{
    public ShelfPageTests() => CMSManager.BuildCMSTree().Wait();

    [Theory]
    [InlineData(1, "2 4 0")]
    [InlineData(-1, "4 2 0")]
    public void Turning_skips_the_pages_that_are_not_available_and_goes_round(int direction, string expected)
    {
        var view = new ShelvesView();
        var row = World.Add(new SceneObject { Components = [view] });
        view.shelves = [.. Enumerable.Range(0, 5).Select(AddPage)];

        List<int> turnedTo = [];
        for (int i = 0; i < 3; i++)
        {
            view.MoveDir(direction);
            turnedTo.Add(view.Index);
        }

        Assert.Equal(expected, string.Join(' ', turnedTo));

        ShelfElement AddPage(int index) => row.Add(new ShelfElement { conditional = () => index % 2 == 0 });
    }

    [Fact]
    public void A_page_comes_and_goes_by_the_easings_it_is_given()
    {
        var page = World.Add(new ShelfElement { easeIn = Easing.Linear, easeOut = Easing.Linear });

        page.Show(fromLeft: true);
        Play(0.1f);
        Assert.Equal(-0.5f, page.LocalPosition.X, 0.001f);
        Assert.Equal(0.5f, page.LocalScale.X, 0.001f);

        Play(0.2f);
        page.Hide(toLeft: false);
        Play(0.05f);
        Assert.Equal(0.25f, page.LocalPosition.X, 0.001f);
        Assert.Equal(0.5f, page.LocalScale.X, 0.001f);
    }
}
