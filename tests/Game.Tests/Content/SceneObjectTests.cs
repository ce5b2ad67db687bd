using Engine;
using Xunit;

namespace Game.Tests;

public class SceneObjectTests : GameTest
{
    class Stall() : SceneObject("stall");

    [Fact]
    public void An_object_stands_in_its_scene_while_its_condition_holds()
    {
        var open = new ScriptableConditionContainer { name = "condition_BandDay", condition = true };
        var stall = new SceneObjectContentAtom
        {
            name = "stall", sceneName = "park", template = () => new Stall(), logOccurrence = true,
            conditional = new ScriptableCondition { conditionContainer = open, Not = true },
        };
        CMSManager.BuildCMSTree([open, stall]);
        var harbour = World.Add(new SceneObject { Components = [new SceneObjects("Harbour")] });
        Assert.False(stall.IsSpawned);

        var park = World.Add(new SceneObject { Components = [new SceneObjects("Park")] });
        Assert.Equal("stall", park.Children.Single().Name);
        Assert.True(stall.HasOccured(SceneObjectContentAtom.OC_OCCURRED));

        open.Setup();                               // the condition turns, and with it the answer
        Frame.Step(0.02f);
        Assert.Empty(park.Children);

        stall.Spawn();                              // a dialogue wants it all the same
        Assert.True(stall.IsSpawned);
        park.Destroy();
        Assert.False(stall.IsSpawned || stall.IsAvailable);
        stall.Spawn();
        Assert.Empty(harbour.Children);
    }
}
