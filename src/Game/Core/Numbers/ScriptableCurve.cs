using Engine;

namespace Game;

/// <summary>A curve as a piece of content: how likely a sale is, how strong a boost looks.</summary>
public sealed class ScriptableCurve : Asset
{
    public Curve curve = Curve.Smooth;

    public float Evaluate(float t) => curve.Evaluate(t);
    public int EvaluateRounded(float t) => (int)MathF.Round(Evaluate(t));
}
