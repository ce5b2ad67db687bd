/*
 * Spawns objects with painterly components and reads back what these write to their renderers. An
 * owner component gathers the renderers below it, and modifiers on the same object add to or
 * override its attributes; an applier then writes the result as renderer values, into a material
 * copy or into vertex data. Writing is put off to the late update, so the tests change something,
 * play a short time and then look. Spawn puts the shared body renderer first, and xUnit creates a
 * new instance per test, so no state carries over between them.
 */
using System.Numerics;
using Engine;
using Xunit;
using static Game.Tests.WrittenComponents;

namespace Game.Tests;

/// <summary>Tests per-object shader overrides and their appliers.</summary>
public class PainterlyTests : GameTest
{
    static readonly Colour blue = "#0000FF";

    /// <summary>
    /// Two vertices are enough to show that vertex data gets one tint per vertex.
    /// </summary>
    readonly MeshRenderer body = new() { Mesh = new(new() { Vertices = { default, default } }) };

    SceneObject Spawn(params Component[] others) => World.Add(new SceneObject { Components = [body, .. others] });

    /// <summary>
    /// Pairs a way to set up an object with the shader names it should write, in ordinal order and
    /// separated by spaces.
    /// </summary>
    public static TheoryData<Action<SceneObject>, string> Settings => new()
    {
        { static owner => Attach<PainterlyObject>(owner), "_OutlineBaseColor" },
        {
            static owner => Attach<PainterlyObject>(
                owner, """ "outlineColorIsBaseColor": false, "outlineThickness": 0.2 """),
            ""
        },
        {
            static owner => Attach<PainterlyObject>(
                owner, """ "overrideOutlineThickness": true, "outlineThickness": 0.2 """),
            "_OutlineBaseColor _OutlineThickness"
        },
        {
            static owner => Attach<PainterlyObjectInTheWind>(
                owner, """ "softness": 2, "baseTexture": "kit/panel-paper" """),
            "_BaseTexture _OutlineBaseColor _WindSoftness"
        },
        {
            static owner => Attach<PainterlyUIObject>(owner, """ "alpha": 1 """).SetAlpha(0.3f),
            "_Alpha _OutlineBaseColor"
        },
        {
            static owner => Attach<ReflectedBasePainterly>(owner, """ "reflectionYOffset": 5 """),
            "_OutlineBaseColor _Y_Offset_Obj"
        },
        {
            static owner =>
            {
                // The owner comes first, then three modifiers that contribute to it. Their values
                // end up in one list.
                owner.Add(new PainterlyCloudObject());
                Attach<CloudModifier>(owner, """ "speed": 0.3, "textureTiling": [1, 1, 0, 0] """);
                Attach<ReflectionOffsetPainterly>(owner, """ "reflectionYOffset": 5 """);
                Attach<DepthRenderingSettings>(owner, """ "inflation": 0.2 """);
            },
            "_Inflation _Speed _Tiling _Y_Offset_Obj"
        },
        {
            static owner =>
            {
                owner.Add(new PainterlyPuddle());
                Attach<PuddleModifier>(owner, """ "puddleShapeTexture": "kit/panel-paper" """);
                Attach<IgnoreInDepthMask>(owner);
                Attach<DepthMaskSetter>(owner, """ "overrideDepthTexture2D": "kit/panel-paper" """);
                // Zero is a value like others here: the name is written because it was set, not
                // because it differs from zero.
                Attach<TerrainContributionModifier>(owner, """ "_TerrainDepthContribution": 0 """);
            },
            "_DepthMaskTexture _ShapeTex _TerrainDepthContribution _YPositionOffsetDepthPass"
        },
        {
            static owner =>
            {
                owner.Add(new PainterlyPuddle());
                // The genre colour goes to the base colour, while the second component is pointed
                // at another name, so the two do not collide.
                Attach<DynamicGenreBaseColor>(owner, """ "genre": "Crime" """);
                Attach<DynamicBaseColor>(owner, """ "target": "_RimColor" """);
            },
            "_BaseColor _RimColor"
        },
    };

    /// <summary>
    /// The cases hold delegates, which xUnit cannot serialize, so they are enumerated when the test
    /// runs and not at discovery.
    /// </summary>
    [Theory]
    [MemberData(nameof(Settings), DisableDiscoveryEnumeration = true)]
    public void Only_active_attributes_are_written_to_the_shader(Action<SceneObject> attach, string names)
    {
        attach(Spawn());
        Play(0.01f);
        // Sorting makes the comparison independent of the order in which components write.
        Assert.Equal(names, string.Join(' ', body.Values!.Order(StringComparer.Ordinal)));
    }

    [Fact]
    public void An_object_that_discards_its_attributes_leaves_its_renderers_alone()
    {
        var owner = Spawn();
        var painter = Attach<PainterlyObject>(owner, """ "Applier": "EmptyApplier", "baseColor": "#0000FF" """);
        Attach<WindContributionModifier>(owner, """ "softness": 1 """);
        Play(0.01f);
        // Values stays null, although both the object and its modifier have something to write.
        Assert.Equal((false, null), (painter.HasValidApplier, body.Values));
    }

    [Fact]
    public void An_event_can_let_an_object_dissolve()
    {
        var owner = Spawn();
        Attach<PainterlyUIObject>(owner, """ "alpha": 1 """);
        // The event is written as component, method and argument. Playing 0.2 s leaves time for
        // the delay of 0.1 s.
        Attach<DoAfter>(owner, """ "delay": 0.1, "onElapsed": "PainterlyUIObject.SetAlpha 0.3" """);
        Play(0.2f);
        Assert.Equal(0.3f, body.Values!.GetFloat("_Alpha"));
    }

    [Fact]
    public void Several_changes_are_written_in_one_pass_in_the_late_update()
    {
        var applier = new CountingApplier();
        var painter = new PainterlyObject { Applier = applier };
        Spawn(painter);
        painter.baseColor.color = blue;
        painter.baseColor.active = true;
        painter.luminosityBoost.value = 1;
        // The one pass so far comes from spawning. The three changes add nothing until time
        // passes, and then a single pass covers them together.
        Assert.Equal(1, applier.Passes);
        Play(0.05f);
        Assert.Equal(2, applier.Passes);
    }

    [Fact]
    public void A_modifier_overrides_the_object_and_its_values_stay_until_the_object_is_disabled()
    {
        var owner = Spawn(new PainterlyObjectInTheWind { windStrength = { active = true } });
        var modifier = Attach<WindContributionModifier>(owner, """ "windStrength": 3 """);
        modifier.softness.value = 2;
        modifier.softness.active = true;
        // The modifier's strength of 3 wins over the object's own, which is 1.
        Assert.Equal((3, 2), Wind());
        modifier.Enabled = false;
        // The strength returns to the object's 1, as the object writes that itself. Nothing else
        // writes the softness, so the old 2 remains in the renderer.
        Assert.Equal((1, 2), Wind());
        owner.Active = false;
        Assert.Null(body.Values);
        owner.Active = true;
        // Disabling the object has cleared the values, so the leftover softness is gone and reads
        // as 0.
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
        var lamp = new MeshRenderer();
        var outer = new PainterlyObject { baseColor = { color = blue, active = true } };
        var child = Spawn(outer).Add(new SceneObject { Components = [lamp] });
        // The lamp was added after the object had been spawned, so the renderers are collected
        // again before they are compared.
        outer.UpdateRendererCollection();
        Assert.Equal([body, lamp], outer.GetRenderers());
        // The lamp now has a nearer owner and must turn red, while the body stays with the outer
        // one.
        child.Add(new PainterlyObject { baseColor = { color = Colour.Red, active = true } });
        Play(0.01f);
        Assert.Equal((blue, Colour.Red), (body.Values!.GetColour("_BaseColor"), lamp.Values!.GetColour("_BaseColor")));
    }

    [Fact]
    public void What_is_painted_stays_so_when_the_renderers_are_collected_after_the_late_update()
    {
        var painter = new PainterlyObject { baseColor = { color = blue, active = true } };
        Spawn(painter);
        Play(0.01f);
        // No time is played after this, so collecting must not leave the renderer without its
        // values until the next late update.
        painter.UpdateRendererCollection();
        Assert.Equal(blue, body.Values!.GetColour("_BaseColor"));
    }

    [Fact]
    public void Missing_materials_are_removed_with_a_warning()
    {
        body.Materials.Insert(0, null);
        var sign = new SceneObject("sign") { Components = [body, new PainterlyObject()] };
        Assert.Contains("sign contained null material", CaptureLog(() => World.Add(sign)));
        // The null is taken out and the material behind it moves up to the first place.
        Assert.Equal([Material.Default], body.Materials);
    }

    [Fact]
    public void Each_object_gets_its_own_material_copy_and_pooled_copies_are_reset()
    {
        var first = SpawnWithMaterialCopy(isTinted: true);
        var second = SpawnWithMaterialCopy(isTinted: false);
        var copy = first.Materials[0]!;
        // The shared default is in the list to show that tinting the copy has not touched it.
        Material[] materials = [copy, second.Materials[0]!, Material.Default];
        Assert.Equal([true, false, false], materials.Select(static material => material.Values.Has("_BaseColor")));

        // Disabling the object puts the shared material back and frees the copy. The next object
        // gets that same copy, which must have lost its tint by then.
        first.Object.Active = false;
        Assert.Same(Material.Default, first.Materials[0]);
        Assert.Same(copy, SpawnWithMaterialCopy(isTinted: false).Materials[0]);
        Assert.False(copy.Values.Has("_BaseColor"));

        static MeshRenderer SpawnWithMaterialCopy(bool isTinted)
        {
            var owner = World.Add(new SceneObject { Components = [new MeshRenderer()] });
            // The text begins with a comma because it continues the list of members after the
            // applier.
            string tint = isTinted ? """, "baseColor": "#0000FF" """ : "";
            Attach<PainterlyObject>(owner, $""" "Applier": "MaterialApplier" {tint}""");
            return owner.Get<MeshRenderer>()!;
        }
    }

    [Fact]
    public void Vertex_tints_are_baked_into_a_copy_and_leave_the_shared_mesh_unchanged()
    {
        var shared = body.Mesh!;
        var owner = Spawn();
        var painter = Attach<PainterlyObject>(owner, """ "Applier": "ApplyToVertexData" """);
        painter.baseColor.color = blue;
        Attach<DynamicBaseColor>(owner, """ "dynamicColor": "#FF0000" """);
        // The mesh already has its tints, but they are neutral while the base colour is inactive,
        // whatever colour it holds.
        Assert.Equal([VertexTint.None, VertexTint.None], body.Mesh!.Data.Tints);

        painter.baseColor.active = true;
        painter.outlineThickness.value = 0.2f;
        Play(0.01f);
        // Both colours of the tint come out blue; the red of DynamicBaseColor is not baked in. The
        // shared mesh still has no tints, and nothing goes through the renderer's values.
        Assert.Equal(
            (new VertexTint(blue, blue, 0.2f), 0, null),
            (body.Mesh.Data.Tints[1], shared.Data.Tints.Count, body.Values));

        owner.Active = false;
        Assert.Same(shared, body.Mesh);
    }

    [Fact]
    public void A_base_colour_can_follow_the_night_factor()
    {
        Spawn(new PainterlyObject { baseColor = { active = true } });
        WrittenComponents.Attach<SetColorBasedOnNightFactor>(body.Object, """
            "_gradient": { "0": "#FFFFFF", "1": "#0000FF" }
            """);
        // Halfway from white to blue, red and green fall to 0.5 while blue stays at 1.
        ShaderManager.nightFactor = 0.5f;
        Play(0.01f);
        Assert.Equal(new Vector4(0.5f, 0.5f, 1, 1), body.Values!.GetVector("_BaseColor"));
    }

    /// <summary>
    /// Writes nothing and counts how often it is asked to, which makes the number of passes
    /// visible.
    /// </summary>
    sealed class CountingApplier : IPainterlyApplier
    {
        public int Passes { get; private set; }

        public void Apply(BasePainterlyObject owner) => Passes++;
    }
}
