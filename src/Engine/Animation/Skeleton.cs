using System.Numerics;

namespace Engine;

/// <summary>
/// The one skeleton that all people share: 41 bones in a fixed order, on which meshes and content count, and after them the parts
/// of the face and of an umbrella. A figure stands on its own origin and looks along +z, so its left hand is at -x.
/// </summary>
public static class Skeleton
{
    public const int BoneCount = 48;

    /// <param name="Short">How recipes and clips call it.</param>
    /// <param name="X">With Y and Z: where its joint is, measured from the parent's, while the figure stands straight.</param>
    readonly record struct Bone(string Name, string Short, string Parent, float X, float Y, float Z = 0);

    static readonly Bone[] bones =
    [
        new("rig:Hips", "hips", "", 0, 0.47f),
        new("rig:Spine", "waist", "hips", 0, 0.03f),
        new("rig:Spine1", "back", "waist", 0, 0.03f),
        new("rig:Spine2", "chest", "back", 0, 0.04f),
        new("rig:Neck", "neck", "chest", 0, 0.32f),
        new("rig:Head", "head", "neck", 0, 0.05f),
        new("rig:HeadTop_End", "crown", "head", 0, 0.46f),
        .. Arm("rig:Left", "L", -1),
        .. Arm("rig:Right", "R", 1),
        .. Leg("rig:Left", "L", -1),
        .. Leg("rig:Right", "R", 1),
        new("face:Eyes", "eyes", "head", 0, 0.2f, 0.235f),
        new("face:LeftBrow", "browL", "head", -0.1f, 0.3f, 0.225f),
        new("face:RightBrow", "browR", "head", 0.1f, 0.3f, 0.225f),
        new("face:Smile", "smile", "head", 0, 0.105f, 0.24f),
        new("face:Oh", "oh", "head", 0, 0.095f, 0.24f),
        new("umbrella:Stick", "stick", "handR", 0, 0),
        new("umbrella:Canopy", "canopy", "stick", 0, 1.1f),
    ];

    static readonly Dictionary<string, int> indices =
        bones.Index().SelectMany(bone => new[] { (bone.Item.Name, bone.Index), (bone.Item.Short, bone.Index) }).ToDictionary();

    /// <summary>For each bone the one it hangs on, which always comes before it; -1 for the first.</summary>
    internal static readonly int[] Parents = [.. bones.Select(bone => indices.GetValueOrDefault(bone.Parent, -1))];
    internal static readonly Vector3[] JointOffsets = [.. bones.Select(bone => new Vector3(bone.X, bone.Y, bone.Z))];

    /// <summary>The joints of a figure that stands straight, measured from the ground between its feet.</summary>
    internal static readonly Vector3[] BindPositions = Stand();

    /// <summary>The full names, in order.</summary>
    public static IReadOnlyList<string> Names { get; } = [.. bones.Select(bone => bone.Name)];

    /// <summary>Recipes draw people as they look at us; their own space is seen from behind.</summary>
    internal static readonly Matrix4x4 RecipeToModel = Matrix4x4.CreateScale(-1, 1, 1);

    /// <summary>What recipes and clips can call a bone.</summary>
    internal static IReadOnlyCollection<string> NamesAndAliases => indices.Keys;

    /// <summary>The number of a bone by its full or its short name.</summary>
    public static int IndexOf(string bone) => indices.TryGetValue(bone, out int index) ? index : throw new ContentError($"there is no bone called '{bone}'");

    /// <summary>The same bone on the other side of the body; bones in the middle are their own.</summary>
    internal static int GetMirroredBone(int bone) => bones[bone].Short switch
    {
        [.. var name, 'L'] => indices[name + "R"],
        [.. var name, 'R'] => indices[name + "L"],
        _ => bone,
    };

    static IEnumerable<Bone> Arm(string name, string side, int x)
    {
        yield return new(name + "Shoulder", "shoulder" + side, "chest", 0.07f * x, 0.31f);
        yield return new(name + "Arm", "arm" + side, "shoulder" + side, 0.08f * x, 0);
        yield return new(name + "ForeArm", "fore" + side, "arm" + side, 0, -0.18f);
        yield return new(name + "Hand", "hand" + side, "fore" + side, 0, -0.17f);
        foreach (var (finger, joint) in new[] { ("Thumb", new Vector3(-0.03f * x, -0.02f, 0.02f)), ("Index", new Vector3(0, -0.05f, 0.01f)) })
            for (int i = 1; i <= 4; i++)
            {
                string hangsOn = i == 1 ? "hand" + side : $"{finger}{i - 1}{side}";
                var from = i == 1 ? joint : new(0, -0.01f, 0);
                yield return new($"{name}Hand{finger}{i}", $"{finger}{i}{side}", hangsOn, from.X, from.Y, from.Z);
            }
    }

    static IEnumerable<Bone> Leg(string name, string side, int x)
    {
        yield return new(name + "UpLeg", "leg" + side, "hips", 0.085f * x, -0.02f);
        yield return new(name + "Leg", "shin" + side, "leg" + side, 0, -0.2f);
        yield return new(name + "Foot", "foot" + side, "shin" + side, 0, -0.2f);
        yield return new(name + "ToeBase", "toe" + side, "foot" + side, 0, -0.03f, 0.08f);
        yield return new(name + "Toe_End", "tip" + side, "toe" + side, 0, 0, 0.05f);
    }

    static Vector3[] Stand()
    {
        var joints = new Vector3[BoneCount];
        for (int i = 0; i < BoneCount; i++) joints[i] = JointOffsets[i] + (Parents[i] < 0 ? default : joints[Parents[i]]);
        return joints;
    }
}
