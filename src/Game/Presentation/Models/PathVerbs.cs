using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The commands of model recipes that say where people and things go: "path" for their ways, "floor" and "slope" for
/// what they stand on, "footsteps" for how it sounds, and "pace" for where they slow down or hurry.
/// </summary>
public static class PathVerbs
{
    static readonly string[] kinds = [.. Enum.GetNames<PathKind>().Select(static name => name.ToLowerInvariant())];

    public static void AddTo(ModelRecipes recipes)
    {
        recipes.Modifiers["stepped"] = "";
        recipes.Verbs["path"] = new("NAME [NAME] x z (x z)")
        {
            OptionalModifiers = ["stepped"],
            Validate = static (line, _) => ValidatePath(line),
        };
        recipes.Verbs["floor"] = new("width height depth") { RequiredModifiers = ["at"] };
        recipes.Verbs["slope"] = new("width height depth") { RequiredModifiers = ["at", "turn"] };
        recipes.Verbs["footsteps"] = new("NAME");
        recipes.Verbs["pace"] = new("factor width height depth") { RequiredModifiers = ["at"] };
    }

    /// <summary>Returns the paths of one kind in a model's recipe, with their waypoints in world axes.</summary>
    public static IEnumerable<RecipePath> GetPaths(this ModelRecipes recipes, string model, PathKind kind) =>
        from line in recipes.GetLines(model, "path")
        where line.Words[0] == kinds[(int)kind]
        select new RecipePath(line.Words[^1], GetWaypoints(line), line.Has("stepped"));

    /// <summary>Returns the boxes that can be walked on in a model's recipe, in world axes.</summary>
    public static IEnumerable<Bounds> GetFloors(this ModelRecipes recipes, string model) =>
        recipes.GetLines(model, "floor").Select(static line => GetBox(line, line.Vector));

    /// <summary>Returns the size of each tilted floor in a model's recipe, and where it stands in world axes.</summary>
    public static IEnumerable<(Vector3 Size, Marker Place)> GetSlopes(this ModelRecipes recipes, string model) =>
        from line in recipes.GetLines(model, "slope")
        select (line.Vector, new Marker(ToWorld(line.VectorOf("at")), Placement.GetWorldRotation(line)));

    /// <summary>Returns the sound of a step on a model's floor, or null if its recipe names none.</summary>
    public static AudioEffect? GetFootstepSound(this ModelRecipes recipes, string model) =>
        recipes.GetLines(model, "footsteps").FirstOrDefault() is { } line
            ? CMSManager.Get<AudioEffect>(line.Words[0])
            : null;

    /// <summary>Returns the boxes of a model's recipe in which walking speed is multiplied, in world axes.</summary>
    public static IEnumerable<(Bounds Box, float Factor)> GetPaceZones(this ModelRecipes recipes, string model) =>
        recipes.GetLines(model, "pace").Select(static line => (GetBox(line, line.Points(1)[0]), line[0]));

    static string? ValidatePath(Clause line)
    {
        if (!kinds.Contains(line.Words[0]))
            return $"there is no kind of path called '{line.Words[0]}'{Spelling.SuggestOrList(line.Words[0], kinds)}";

        var waypoints = GetWaypoints(line);
        bool hasRepeat = waypoints.Zip(waypoints.Skip(1)).Any(static pair => pair.First == pair.Second);
        return hasRepeat ? "two consecutive points are the same" : null;
    }

    static Vector3[] GetWaypoints(Clause line) =>
        [.. line.Numbers.Chunk(2).Select(static point => ToWorld(new(point[0], 0, point[1])))];

    /// <summary>Returns a box that stands on the line's "at", as the solid of a "box" line does.</summary>
    static Bounds GetBox(Clause line, Vector3 size)
    {
        var centre = ToWorld(line.VectorOf("at")) + Vector3.UnitY * size.Y / 2;
        return new(centre - size / 2, centre + size / 2);
    }

    static Vector3 ToWorld(Vector3 point) => Vector3.Transform(point, ModelBuilder.RecipeToWorld);
}

/// <summary>What a "path" line of a model recipe is for.</summary>
public enum PathKind
{
    /// <summary>In a place: from out of sight to the wagon's entrance.</summary>
    In,

    /// <summary>In a place: from the wagon's exit until out of sight.</summary>
    Out,

    /// <summary>
    /// In a place: a way in or out for visitors who name it, or who need the ramp. It is walked as written.
    /// </summary>
    Special,

    /// <summary>In any model: a way that only components name, which may lead anywhere.</summary>
    Free,

    /// <summary>In the wagon: up the steps. Every path in ends with it.</summary>
    Entrance,

    /// <summary>In the wagon: down the steps. Every path out begins with it.</summary>
    Exit,

    /// <summary>In the wagon: from the top of the steps to one visitor's place at the shelves.</summary>
    Browse,
}

/// <summary>A path as a model recipe describes it.</summary>
public sealed record RecipePath(string Name, Vector3[] Waypoints, bool ContainsSteps);
