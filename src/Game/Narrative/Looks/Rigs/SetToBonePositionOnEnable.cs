using System.Numerics;
using Engine;

namespace Game;

/// <summary>Places its object, such as the anchor of a bubble, at a bone of the character that carries it.</summary>
public sealed class SetToBonePositionOnEnable : Component
{
    public bool onEnable = true;
    public bool onlyUseHeight = true;
    public bool onUpdate;
    public Vector3 headOffset = new(0, 0.05f, 0);
    public string boneNameToAnchorTo = "rig:HeadTop_End";

    public void SetToBone() => throw new NotImplementedException();
}
