using Engine;

namespace Game;

/// <summary>
/// Base class of components that change how an object shelters the ground from rain and snow. Applying one marks the
/// height map of roofs as dirty.
/// </summary>
public abstract class RoofModifier : PainterlyModifierBase
{
    protected const string Y_OFFSET = "_YPositionOffsetDepthPass";

    public override void ApplyTo(IPainterlyApplier applier)
    {
        base.ApplyTo(applier);
        GroundDepthRenderer.SetDirty();
    }
}

/// <summary>
/// A component that raises or widens an object, by distances in metres, in the height map of roofs that stops rain and
/// snow.
/// </summary>
public sealed class DepthRenderingSettings : RoofModifier
{
    public readonly PainterlyFloatAttribute yOffset = new(Y_OFFSET, 0);
    public readonly PainterlyFloatAttribute inflation = new("_Inflation", 0);

    protected override BasePainterlyAttribute[] GetMyAttributes() => [yOffset, inflation];
}

/// <summary>A component that lets rain and snow fall through a 3D object.</summary>
public sealed class IgnoreInDepthMask : RoofModifier
{
    const float FarBelowGround = -500;          // metres

    protected override BasePainterlyAttribute[] GetMyAttributes() =>
        [new PainterlyFloatAttribute(Y_OFFSET, FarBelowGround) { active = true }];
}

/// <summary>A component that lets rain and snow fall through a 3D object where a mask texture is dark.</summary>
public sealed class DepthMaskSetter : RoofModifier
{
    public Texture? overrideDepthTexture2D;

    protected override BasePainterlyAttribute[] GetMyAttributes() =>
        [new PainterlyTextureAttribute("_DepthMaskTexture") { texture = overrideDepthTexture2D, active = true }];
}
