using Engine;

namespace Framework;

/// <summary>An asset that gives a keyframed curve a name, so that designers can tune it in content.</summary>
public sealed class ScriptableCurve : Asset
{
    public Curve curve = Curve.Smooth;

    public float Evaluate(float t) => curve.Evaluate(t);
    public int EvaluateRounded(float t) => (int)MathF.Round(Evaluate(t));
}
