using System.Numerics;
using Engine;
using Xunit;

namespace Game.Tests;

public class PainterlyTests : GameTest
{
    static readonly Colour blue = "#0000FF";

    readonly MeshRenderer body = new() { Mesh = new(new() { Vertices = { default, default } }) };

    SceneObject Show(params Component[] others) => World.Add(new SceneObject { Components = [body, .. others] });

    public static TheoryData<Component[], string> Settings => new()
    {
        { [new PainterlyObject()], "_OutlineBaseColor" },
        { [new PainterlyObject { outlineColorIsBaseColor = false, outlineThickness = { active = true } }], "" },
        { [new PainterlyObject { overrideOutlineThickness = true, outlineThickness = { active = true } }], "_OutlineBaseColor _OutlineThickness" },
        { [new PainterlyObjectInTheWind { softness = { active = true }, baseTexture = { active = true } }], "_BaseTexture _OutlineBaseColor _WindSoftness" },
        { [new PainterlyUIObject { alpha = { active = true } }.SetAlpha(0.3f)], "_Alpha _OutlineBaseColor" },
        { [new PainterlyCloudObject { textureTiling = { active = true } }, new ReflectionOffsetPainterly { reflectionYOffset = { active = true } }], "_Tiling _Y_Offset_Obj" },
        { [new IgnoreInDepthMask(), new DepthMaskSetter(), new PainterlyPuddle()], "_DepthMaskTexture _YPositionOffsetDepthPass" },
        { [new PainterlyPuddle(), new DynamicGenreBaseColor(Genre.Crime), new DynamicBaseColor { target = "_RimColor" }], "_BaseColor _RimColor" },
    };

    [Theory]
    [MemberData(nameof(Settings), DisableDiscoveryEnumeration = true)]
    public void Shaders_hear_what_is_active(Component[] components, string names)
    {
        Show(components);
        Play(0.01f);
        Assert.Equal(names, string.Join(' ', body.Values!.Order(StringComparer.Ordinal)));
    }

    [Fact]
    public void Changes_are_written_together_after_the_updates_and_only_then()
    {
        var applier = new Counting();
        var painter = new PainterlyObject { Applier = applier };
        Show(painter);
        (painter.baseColor.color, painter.baseColor.active, painter.luminosityBoost.value) = (blue, true, 1);
        Assert.Equal(1, applier.Passes);
        Play(0.05f);
        Assert.Equal(2, applier.Passes);
    }

    [Fact]
    public void A_modifier_wins_and_what_it_wrote_stays_until_the_thing_is_switched_off()
    {
        var modifier = new WindContributionModifier { windStrength = { value = 3, active = true } };
        var thing = Show(modifier, new PainterlyObjectInTheWind { windStrength = { active = true } });
        (modifier.softness.value, modifier.softness.active) = (2, true);
        Assert.Equal((3, 2), Wind());
        modifier.Enabled = false;
        Assert.Equal((1, 2), Wind());
        thing.Active = false;
        Assert.Null(body.Values);
        thing.Active = true;
        Assert.Equal((1, 0), Wind());

        (float, float) Wind()
        {
            Play(0.01f);
            return (body.Values!.GetFloat("_WindStrengthModifier"), body.Values.GetFloat("_WindSoftness"));
        }
    }

    [Fact]
    public void A_renderer_belongs_to_the_nearest_owner_even_if_that_comes_later()
    {
        var (lamp, outer) = (new MeshRenderer(), new PainterlyObject { baseColor = { color = blue, active = true } });
        var child = Show(outer).Add(new SceneObject { Components = [lamp] });
        outer.UpdateRendererCollection();
        Assert.Equal([body, lamp], outer.GetRenderers());
        child.Add(new PainterlyObject { baseColor = { color = Colour.Red, active = true } });
        Play(0.01f);
        Assert.Equal((blue, Colour.Red), (body.Values!.GetColour("_BaseColor"), lamp.Values!.GetColour("_BaseColor")));
    }

    [Fact]
    public void Copies_of_a_material_are_each_ones_own_and_come_back_clean()
    {
        var (first, second) = (Copying(isTinted: true), Copying(isTinted: false));
        var copy = first.Materials[0]!;
        Assert.Equal([true, false, false], new[] { copy, second.Materials[0]!, Material.Default }.Select(static it => it.Values.Has("_BaseColor")));
        first.Object.Active = false;
        Assert.Same(Material.Default, first.Materials[0]);
        Assert.Same(copy, Copying(isTinted: false).Materials[0]);
        Assert.False(copy.Values.Has("_BaseColor"));

        static MeshRenderer Copying(bool isTinted) => World.Add(new SceneObject
        {
            Components = [new MeshRenderer(), new PainterlyObject { Applier = new MaterialApplier(), baseColor = { active = isTinted } }],
        }).Get<MeshRenderer>()!;
    }

    [Fact]
    public void A_dyed_mesh_carries_colour_and_outline_itself_and_leaves_the_shared_one_alone()
    {
        var (shared, painter) = (body.Mesh!, new PainterlyObject { Applier = new ApplyToVertexData(), baseColor = { color = blue } });
        var thing = Show(painter, new DynamicBaseColor { dynamicColor = Colour.Red });
        Assert.Equal([VertexTint.None, VertexTint.None], body.Mesh!.Data.Tints);
        (painter.baseColor.active, painter.outlineThickness.value) = (true, 0.2f);
        Play(0.01f);
        Assert.Equal((new VertexTint(blue, blue, 0.2f), 0, null), (body.Mesh.Data.Tints[1], shared.Data.Tints.Count, body.Values));
        thing.Active = false;
        Assert.Same(shared, body.Mesh);
    }

    [Fact]
    public void A_thing_can_change_its_colour_with_the_night()
    {
        Show(new PainterlyObject { baseColor = { active = true } }, new SetColorBasedOnNightFactor { _gradient = new Dictionary<float, Colour> { [0] = Colour.White, [1] = blue } });
        ShaderManager.nightFactor = 0.5f;
        Play(0.01f);
        Assert.Equal(new Vector4(0.5f, 0.5f, 1, 1), body.Values!.GetVector("_BaseColor"));
    }

    sealed class Counting : IPainterlyApplier
    {
        public int Passes { get; private set; }

        public void Apply(BasePainterlyObject owner) => Passes++;
    }
}
