using System.Numerics;
using Engine;
using Xunit;

namespace Game.Tests;

public class MainCameraTests : GameTest
{
    readonly SceneObject view = new() { Components = [new Camera { FieldOfView = 40 }, new MainCamera()] };

    public MainCameraTests() => World.Add(view);

    [Theory]
    [InlineData(0, 0, 10, true, true)]
    [InlineData(0, 9, 10, false, true)]         // above the picture
    [InlineData(0, 0, -10, false, false)]       // behind the camera, though it would be in its middle
    public void The_view_knows_what_it_shows(float x, float y, float z, bool isVisible, bool isAhead)
    {
        Assert.Equal((isVisible, isAhead), (MainCamera.IsPointVisible(new(x, y, z)), MainCamera.IsPointVisibleZOnly(new(x, y, z))));
        view.Destroy();
        Frame.Step(0.02f);
        Assert.False(MainCamera.IsPointVisible(new(x, y, z)) || MainCamera.IsPointVisibleZOnly(new(x, y, z)));
    }

    [Theory]
    [InlineData(0.9f, false)]
    [InlineData(1.1f, true)]
    public void A_condition_hears_when_the_view_moves(float metresASecond, bool moves)
    {
        var heard = new List<bool>();
        new Conditional { condition = new IsMainCameraMoving() }.Setup(heard.Add);
        for (int i = 0; i < 20; i++)
        {
            if (i is > 5 and < 15) view.LocalPosition += Vector3.UnitX * metresASecond * 0.02f;
            Frame.Step(0.02f);
        }
        Assert.Equal(moves ? [false, true, false] : [false], heard);
    }
}
