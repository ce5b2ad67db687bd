using System.Numerics;

namespace Engine;

/// <summary>The tables of the verbs and modifiers that the engine provides for model recipes.</summary>
static partial class StandardVerbs
{
    public static Dictionary<string, ClauseSyntax> CreateModifiers() => new()
    {
        // Placement
        ["at"] = "x y z",
        ["turn"] = "y-or-x [y z]",
        ["scale"] = "size [height depth]",
        ["copy"] = "count x y z",
        ["ring"] = "count [AXIS]",
        ["mirror"] = "(AXIS)",

        // Conditions and skinning
        ["when"] = "(MOOD)",
        ["unless"] = "(MOOD)",
        ["on"] = "BONE",

        // Surface
        ["glow"] = "",
        ["plain"] = "",
        ["neat"] = "",
        ["solid"] = "",
        ["sway"] = "",
        ["afloat"] = "",
        ["faint"] = "",

        // Shape
        ["sides"] = "3-or-more",
        ["stripes"] = "count",
        ["bevel"] = "metres",
        ["thick"] = "size",
        ["taper"] = "metres",
        ["fill"] = "fraction",
        ["from"] = "x y z",
        ["to"] = "x y z",
        ["sag"] = "metres",

        // Text
        ["middle"] = "",
        ["verbatim"] = "",

        // Cameras and people
        ["lens"] = "degrees",
        ["pose"] = "CLIP [CLIP] [CLIP]",
        ["whim"] = "(REACTION)",
        ["along"] = "x y z (x y z)",

        // Lights
        ["halo"] = "metres",
        ["facing"] = "x y z",
        ["shadows"] = "",
        ["cookies"] = "NAME",
        ["day"] = "fraction",
    };

    public static Dictionary<string, RecipeVerb> CreateVerbs() => new()
    {
        // Solids, lights and shadows
        ["box"] = new("PAINT width height depth", BuildBox) { OptionalModifiers = ["bevel"] },
        ["cut"] = new("PAINT \"outline\" [thickness]", BuildCutOut) { OptionalModifiers = ["solid"] },
        ["word"] = new("PAINT \"title\" [height] [thickness] [width]", BuildText)
        {
            OptionalModifiers = ["solid", "verbatim"],
        },
        ["waves"] = new("PAINT width height crests [rise]", BuildWaves) { OptionalModifiers = ["thick"] },
        ["ball"] = new("PAINT radius [height depth]", BuildBall) { OptionalModifiers = ["sides"] },
        ["shell"] = new("PAINT x y z front side back", BuildShell) { OptionalModifiers = ["sides", "thick"] },
        ["lathe"] = new("PAINT radius height (radius height)", BuildLathe) { OptionalModifiers = ["sides"] },
        ["tube"] = new("PAINT radius x y z (x y z)", BuildTube)
        {
            OptionalModifiers = ["sides", "taper"],
            Validate = (line, _) => FindRepeatedPoint(line.Points(1)),
        },
        ["fold"] = new("PAINT length thickness z y (z y)", BuildFold)
        {
            OptionalModifiers = ["stripes"],
            Validate = (line, _) => FindRepeatedPoint(GetPoints2D(line, 2)),
        },
        ["hem"] = new("PAINT width drop flaps", BuildHem),
        ["flags"] = CreateGarlandVerb(BuildFlag),
        ["bulbs"] = CreateGarlandVerb(BuildBulb),
        ["light"] = new("PAINT range", BuildLight)
        {
            OptionalModifiers = ["halo", "facing", "day", "shadows", "cookies"],
            Validate = ValidateFacing,
        },
        ["blob"] = new("radius [depth] [height]", BuildBlobShadow),

        // Painting on the ground of a place
        ["wash"] = new("PAINT \"path\" [opacity]", Paint: PaintWash),
        ["stones"] = new("PAINT size [missing] \"path\"", Paint: PaintStones),
        ["boards"] = new("PAINT plank x y width height", Paint: PaintBoards),
        ["scatter"] = new("PAINT count size \"path\"", Paint: PaintScatter),
        ["stroke"] = new("PAINT width [opacity] [dash gap] \"path\"", Paint: PaintStroke),
        ["words"] = new("PAINT \"words\" x y size [width]", Paint: PaintText)
        {
            OptionalModifiers = ["middle", "verbatim"],
        },
        ["title"] = new("PAINT \"title\" x y height [width]", Paint: PaintTitle)
        {
            OptionalModifiers = ["middle", "verbatim"],
        },

        // Verbs that ModelRecipes interprets itself
        ["page"] = new("PAINT width depth") { OptionalModifiers = ["at"] },
        ["shot"] = new("NAME")
        {
            RequiredModifiers = ["from", "to"],
            OptionalModifiers = ["lens"],
            Validate = ValidateEndPoints,
        },
        ["marker"] = new("NAME") { RequiredModifiers = ["at"], OptionalModifiers = ["turn"] },
        ["spot"] = new("NAME") { RequiredModifiers = ["at"], OptionalModifiers = ["turn"] },
        ["who"] = new("(MODEL) slot=paint")
        {
            RequiredModifiers = ["pose"],
            OptionalModifiers = ["at", "turn", "scale", "whim", "along"],
            Validate = ValidateRoute,
        },
        ["hang"] = new("MODEL slot=paint") { RequiredModifiers = ["at"], OptionalModifiers = ["turn", "scale"] },
        ["piece"] = new("MODEL slot=paint") { OptionalModifiers = ["at", "turn", "scale", "faint"] },
        ["use"] = new("(MODEL) slot=paint") { OptionalModifiers = [.. RecipeVerb.PlacementModifiers, "afloat", "pose"] },
    };

    static RecipeVerb CreateGarlandVerb(Action<ModelBuilder, float> buildItem) =>
        new("PAINT count size", (builder, line) => BuildGarland(builder, line, buildItem))
        {
            RequiredModifiers = ["from", "to"],
            OptionalModifiers = ["sag"],
            Validate = ValidateEndPoints,
        };

    static string? ValidateEndPoints(Clause line, int[] paints) =>
        FindRepeatedPoint(line.VectorOf("from"), line.VectorOf("to"));

    static string? ValidateFacing(Clause line, int[] paints) =>
        line.Get("facing")?.Vector == Vector3.Zero ? "'facing 0 0 0' is not a direction" : null;

    static string? ValidateRoute(Clause line, int[] paints)
    {
        if (line.Get("along")?.Points() is not { } waypoints) return null;
        if (line.Has("at") && !waypoints.Contains(line.VectorOf("at")))
            return "'at' is where the person pauses, so it must be one of the points of 'along'";

        // Nobody can walk straight up, so points must differ in more than their height.
        return FindRepeatedPoint([.. waypoints.Select(VectorExtensions.FlattenY)]);
    }

    /// <summary>Returns an error message if two consecutive points of a path are equal, and otherwise null.</summary>
    static string? FindRepeatedPoint<T>(params T[] points) where T : IEquatable<T>
    {
        bool hasRepeat = points.Zip(points.Skip(1)).Any(pair => pair.First.Equals(pair.Second));
        return hasRepeat ? "two consecutive points are the same" : null;
    }
}
