using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the inverse kinematics of feet and hands.</summary>
public sealed class CharacterIKTests(NavigationFixture fixture) : CharacterTest(fixture)
{
    const float FrameSeconds = 1 / 60f;

    [Theory]
    [InlineData(0.18f)]
    [InlineData(-0.18f)]
    public void Each_foot_stands_on_the_tread_below_it(float step)
    {
        AddFloor(new(-2, -1, -2), new(0, step, 2));
        AddFloor(new(0, -1, -2), new(2, 0, 2));
        var visitor = AddVisitor();
        Show(visitor);
        game.Play(1);

        Assert.Equal(step + Person.AnkleHeight, PositionOf(visitor, "footL").Y, 0.02f);
        Assert.Equal(Person.AnkleHeight, PositionOf(visitor, "footR").Y, 0.02f);
        Assert.True(PositionOf(visitor, step > 0 ? "shinL" : "shinR").Z > 0.1f, "the bent knee points forwards");
    }

    [Fact]
    public void The_body_rises_smoothly_on_stairs_although_the_visitor_jumps_from_tread_to_tread()
    {
        for (int i = 0; i <= 3; i++) AddFloor(new(-2, -1, i == 0 ? -5 : i * 0.3f), new(2, i * 0.18f, 5));
        var visitor = AddVisitor();
        Show(visitor);
        var heights = Walk(visitor, speed: 0.7f, frames: 180).Select(_ => PositionOf(visitor, "hips").Y).ToList();

        Assert.Equal(0.54f, heights[^1] - heights[0], 0.05f);
        var rises = heights.Zip(heights.Skip(1), static (before, after) => after - before);
        Assert.All(rises, static rise => Assert.InRange(rise, -0.02f, 0.05f));
    }

    [Theory]
    [InlineData(1.3f)]
    [InlineData(0.7f)]                                  // with shorter steps
    public void A_foot_on_the_ground_does_not_slide(float speed)
    {
        const int StanceFrames = 12;
        AddFloor(new(-2, -1, -2), new(2, 0, 20));
        var visitor = AddVisitor();
        visitor.pathFollower.SetSpeed(1.3f);
        Show(visitor);
        var track = Walk(visitor, speed, frames: 180).Skip(90).Select(_ => PositionOf(visitor, "footL").Z).ToList();

        Assert.InRange(track.Zip(track.Skip(StanceFrames), static (a, b) => MathF.Abs(b - a)).Min(), 0, 0.025f);
        Assert.Equal(0, Allocations.Measure(() => visitor.animator.Advance(FrameSeconds), calls: 10));
    }

    [Fact]
    public void A_hand_grips_a_part_and_stays_where_it_was_last_moved_to()
    {
        var grip = new Vector3(0.1f, 0.8f, 0.25f);
        var visitor = AddVisitor(new HandIKBodyPart { rightHand = grip, applyWeightsOnUpdate = true });
        visitor.Object.LocalAngles = new(0, 70, 0);
        Show(visitor);
        game.Play(0.1f);
        Assert.InRange(Vector3.Distance(ToWorld(grip), PositionOf(visitor, "handR")), 0, 0.005f);

        var hand = visitor.BodyPartIks.Single(static ik => ik.limb == Limb.RightHand);
        var aside = ToWorld(new(0.35f, 0.8f, 0.1f));
        hand.TransitionTo(aside, speed: 1);
        game.Play(0.1f);
        Assert.True(hand.isTransitioning);
        game.Play(0.5f);
        Assert.Null(hand.target);
        Assert.InRange(Vector3.Distance(aside, PositionOf(visitor, "handR")), 0, 0.005f);

        Vector3 ToWorld(Vector3 point) => Vector3.Transform(point, visitor.Object.LocalToWorld);
    }

    [Fact]
    public void A_wheelchair_pitches_with_the_floor_and_keeps_the_feet_off_it()
    {
        AddFloor(new(-2, -1, -2), new(2, 0, 2));
        AddFloor(new(-2, -1, 0.2f), new(2, 0.1f, 2));
        AddFloor(new(-2, -1, -0.09f), new(0, 0.18f, 0.15f));        // a kerb under the left foot only
        var visitor = AddVisitor(new WheelchairVisitorOverride());
        Show(visitor);
        game.Play(1);
        Assert.Equal(PositionOf(visitor, "footR").Y, PositionOf(visitor, "footL").Y, 0.02f);

        var rotation = visitor.pathFollower.GetModifiedRotation(Quaternion.Identity);
        var heading = Vector3.Transform(Vector3.UnitZ, rotation);
        Assert.Equal(0.1f / 0.4f, heading.Y / heading.Z, 0.01f);
    }

    [Fact]
    public void The_wheels_of_a_chair_turn_as_far_as_it_rolls_and_rest_when_it_stops()
    {
        const float QuarterTurn = 0.27f * MathF.PI / 2;
        AddFloor(new(-2, -1, -2), new(2, 0, 20));
        var visitor = AddVisitor(new WheelchairVisitorOverride());
        Show(visitor);
        foreach (int _ in Walk(visitor, speed: 0, frames: 60)) { }
        var before = GetSpoke();

        foreach (int _ in Walk(visitor, speed: QuarterTurn, frames: 60)) { }
        foreach (int _ in Walk(visitor, speed: 0, frames: 60)) { }
        Assert.Equal(0, Vector3.Dot(before, GetSpoke()), 0.1f);

        Vector3 GetSpoke()
        {
            var wheel = visitor.animator.BoneToWorld(Skeleton.IndexOf("toeL"));
            return Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitY, wheel));
        }
    }

    [Fact]
    public void Whoever_gets_a_wheelchair_ducks_and_leans_no_more()
    {
        var visitor = AddVisitor();
        Component[] gaits =
        [
            WrittenComponents.Attach<DuckOnCollision>(visitor.Object, """ "layer": "body" """),
            WrittenComponents.Attach<SetAnimationLayerOnSlope>(visitor.Object, """
                "layer": "body", "smoothing": 5, "layerWeightPerTiltAnimationCurve": [[-1, 0], [1, 1]]
                """),
        ];

        var wheelchair = new BodyPart { components = [new WheelchairVisitorOverride()] };
        new BodyPartInstance(wheelchair).Instantiate(visitor.characterVisualization!);
        Assert.All(gaits, static gait => Assert.False(gait.Enabled));
    }

    [Fact]
    public void A_part_that_hangs_on_a_bone_swings_with_it_however_the_name_is_cased()
    {
        AddFloor(new(-2, -1, -2), new(2, 0, 20));
        var visitor = AddVisitor(new ConstraintCharacterPart { boneName = "RIG:righthand" });
        var part = visitor.Object.GetInChildren<ConstraintCharacterPart>()!.Object;
        Show(visitor);
        Assert.EndsWith(" on rig:RightHand", visitor.characterVisualization!.Parts[^1].ToSkinnedPart().Recipe);

        foreach (int _ in Walk(visitor, speed: 1.2f, frames: 30))
            Assert.InRange(Vector3.Distance(PositionOf(visitor, "handR"), part.Position), 0, 0.001f);
    }

    /// <summary>Moves a visitor along z on top of the floor, and yields after each frame.</summary>
    static IEnumerable<int> Walk(Visitor visitor, float speed, int frames)
    {
        visitor.characterVisualization!.Body.Speed = speed;
        for (int i = 0; i < frames; i++)
        {
            FloorRaycaster.Raycast(visitor.Object, new(0, 0, speed * FrameSeconds), out var ahead);
            visitor.Object.Position = ahead;
            Frame.Step(FrameSeconds);
            yield return i;
        }
    }

    void AddFloor(Vector3 min, Vector3 max) => stage.Add(new SceneObject
    {
        Layer = FloorRaycaster.FloorLayer,
        Components = [new BoxCollider { Centre = (min + max) / 2, Size = max - min }],
    });
}
