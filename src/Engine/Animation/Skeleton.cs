using System.Numerics;

namespace Engine;

/// <summary>
/// The humanoid skeleton that all characters share for skinning: 41 body bones in a fixed order, on which meshes and
/// content rely, followed by bones for the face, an umbrella, a bag, and whatever the character takes out or puts down.
/// A character stands on the origin and faces +z, with the left hand at -x.
/// </summary>
public static class Skeleton
{
    public const int BoneCount = 51;

    static readonly Bone[] bones =
    [
        new("rig:Hips", "hips", "", 0, 0.47f),
        new("rig:Spine", "waist", "hips", 0, 0.03f),
        new("rig:Spine1", "back", "waist", 0, 0.03f),
        new("rig:Spine2", "chest", "back", 0, 0.04f),
        new("rig:Neck", "neck", "chest", 0, 0.32f),
        new("rig:Head", "head", "neck", 0, 0.05f),
        new("rig:HeadTop_End", "crown", "head", 0, 0.46f),
        .. CreateArm("rig:Left", "L", -1),
        .. CreateArm("rig:Right", "R", 1),
        .. CreateLeg("rig:Left", "L", -1),
        .. CreateLeg("rig:Right", "R", 1),
        new("face:Eyes", "eyes", "head", 0, 0.2f, 0.235f),
        new("face:LeftBrow", "browL", "head", -0.1f, 0.3f, 0.225f),
        new("face:RightBrow", "browR", "head", 0.1f, 0.3f, 0.225f),
        new("face:Smile", "smile", "head", 0, 0.105f, 0.24f),
        new("face:Oh", "oh", "head", 0, 0.095f, 0.24f),
        new("umbrella:Stick", "stick", "handR", 0, 0),
        new("umbrella:Canopy", "canopy", "stick", 0, 1.1f),
        new("bag:Body", "bag", "chest", -0.235f, 0.02f, -0.02f),
        new("bag:Strap", "strap", "chest", -0.235f, 0.02f, -0.02f),
        new("prop:Held", "prop", "chest", 0, 0),
    ];

    static readonly Dictionary<string, int> indicesByName = bones.Index()
        .SelectMany(bone => new[] { (bone.Item.Name, bone.Index), (bone.Item.Alias, bone.Index) })
        .ToDictionary();

    /// <summary>For each bone, the index of its parent, or -1 for the root. Parents precede their children.</summary>
    internal static readonly int[] Parents =
        [.. bones.Select(bone => indicesByName.GetValueOrDefault(bone.Parent, -1))];

    /// <summary>For each bone, the position of its joint relative to its parent's joint, in the bind pose.</summary>
    internal static readonly Vector3[] JointOffsets = [.. bones.Select(bone => new Vector3(bone.X, bone.Y, bone.Z))];

    /// <summary>For each bone, the position of its joint in model space, in the bind pose.</summary>
    internal static readonly Vector3[] BindPositions = ComputeBindPositions();

    /// <summary>
    /// The matrix that mirrors x to convert from the coordinates of model recipe files, where characters face the
    /// viewer, to a character's model space.
    /// </summary>
    internal static readonly Matrix4x4 RecipeToModel = Matrix4x4.CreateScale(-1, 1, 1);

    /// <summary>The full names of all bones, such as "rig:Head", by bone index.</summary>
    public static IReadOnlyList<string> Names { get; } = [.. bones.Select(bone => bone.Name)];

    /// <summary>
    /// Every name by which model and animation files may refer to a bone: full names and short aliases.
    /// </summary>
    internal static IReadOnlyCollection<string> NamesAndAliases => indicesByName.Keys;

    /// <summary>Returns a bone's index by name or alias. Throws a <see cref="ContentError"/> if unknown.</summary>
    public static int IndexOf(string bone) => indicesByName.TryGetValue(bone, out int index)
        ? index
        : throw new ContentError($"there is no bone called '{bone}'");

    /// <summary>Returns the matching bone on the other side of the body, or the same bone for a central one.</summary>
    internal static int GetMirroredBone(int bone) => bones[bone].Alias switch
    {
        [.. var stem, 'L'] => indicesByName[stem + "R"],
        [.. var stem, 'R'] => indicesByName[stem + "L"],
        _ => bone,
    };

    static IEnumerable<Bone> CreateArm(string prefix, string side, int signX) =>
    [
        new(prefix + "Shoulder", "shoulder" + side, "chest", 0.07f * signX, 0.31f),
        new(prefix + "Arm", "arm" + side, "shoulder" + side, 0.08f * signX, 0),
        new(prefix + "ForeArm", "fore" + side, "arm" + side, 0, -0.18f),
        new(prefix + "Hand", "hand" + side, "fore" + side, 0, -0.17f),
        .. CreateFinger(prefix, side, "Thumb", new(-0.03f * signX, -0.02f, 0.02f)),
        .. CreateFinger(prefix, side, "Index", new(0, -0.05f, 0.01f)),
    ];

    static IEnumerable<Bone> CreateFinger(string prefix, string side, string finger, Vector3 knuckle)
    {
        yield return new($"{prefix}Hand{finger}1", $"{finger}1{side}", "hand" + side, knuckle.X, knuckle.Y, knuckle.Z);
        for (int i = 2; i <= 4; i++)
            yield return new($"{prefix}Hand{finger}{i}", $"{finger}{i}{side}", $"{finger}{i - 1}{side}", 0, -0.01f);
    }

    static IEnumerable<Bone> CreateLeg(string prefix, string side, int signX) =>
    [
        new(prefix + "UpLeg", "leg" + side, "hips", 0.085f * signX, -0.02f),
        new(prefix + "Leg", "shin" + side, "leg" + side, 0, -0.2f),
        new(prefix + "Foot", "foot" + side, "shin" + side, 0, -0.2f),
        new(prefix + "ToeBase", "toe" + side, "foot" + side, 0, -0.03f, 0.08f),
        new(prefix + "Toe_End", "tip" + side, "toe" + side, 0, 0, 0.05f),
    ];

    static Vector3[] ComputeBindPositions()
    {
        var positions = new Vector3[BoneCount];
        for (int bone = 0; bone < BoneCount; bone++)
        {
            int parent = Parents[bone];
            positions[bone] = JointOffsets[bone] + (parent < 0 ? default : positions[parent]);
        }
        return positions;
    }

    /// <summary>The definition of a bone: its names, its parent, and its joint's offset from the parent's.</summary>
    /// <param name="Alias">The short name that recipes and clips use.</param>
    readonly record struct Bone(string Name, string Alias, string Parent, float X, float Y, float Z = 0);
}
