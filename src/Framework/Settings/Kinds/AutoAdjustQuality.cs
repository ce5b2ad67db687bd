using System.ComponentModel.DataAnnotations;
using Engine;

namespace Framework;

/// <summary>
/// The setting that adapts the graphics quality to the computer. Turning it on starts a <see cref="QualityBenchmark"/>,
/// which turns it off again. It is on at the first start.
/// </summary>
public sealed class AutoAdjustQuality : BoolBaseSettingValue
{
    [Range(1, int.MaxValue)] public int minSamples = 7;     // frames that are measured at each quality
    public float maxSeconds = 3;                            // of real time for which a loading screen waits

    SceneObject? benchmark;

    protected override void OnValueChanged()
    {
        benchmark?.Destroy();
        if (!Value) return;

        benchmark = new("QualityBenchmark") { Components = [new QualityBenchmark(this)] };
        World.Add(benchmark);
    }
}
