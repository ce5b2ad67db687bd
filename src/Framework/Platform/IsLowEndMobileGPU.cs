using Engine;

namespace Framework;

/// <summary>
/// A condition that holds on phones and tablets with a slow graphics chip, and where the driver does not name the chip.
/// </summary>
public sealed class IsLowEndMobileGPU : Condition
{
    // A driver that appends more to a name, such as a number of cores that is not listed, means a faster chip.
    static readonly string[] lowEndGpus =
    [
        "adreno 304", "adreno 305", "adreno 306", "adreno 308", "adreno 320", "adreno 330", "adreno 405", "adreno 406",
        "adreno 418", "adreno 430", "adreno 505", "adreno 506", "adreno 508", "adreno 509", "adreno 510", "adreno 512",
        "adreno 530", "adreno 540", "adreno 610", "adreno 612", "adreno 615", "adreno 616", "adreno 618", "adreno 619",
        "adreno 619l", "adreno 620", "adreno 630", "adreno 640", "adreno 642", "adreno 643", "adreno 644", "adreno 650",
        "adreno 660", "adreno 662", "adreno 680",
        "mali-400", "mali-450", "mali-t604", "mali-t720", "mali-t760", "mali-t820", "mali-t830", "mali-t860",
        "mali-t880", "mali-g31", "mali-g32", "mali-g35", "mali-g36", "mali-g51", "mali-g52", "mali-g52 mc2",
        "mali-g52 mc4", "mali-g57", "mali-g57 mc2", "mali-g57 mc3", "mali-g57 mc5", "mali-g57 mc6", "mali-g68",
        "mali-g68 mc4", "mali-g68 mc6", "mali-g68 mc10", "mali-g71", "mali-g72", "mali-g72 mp3", "mali-g76",
        "mali-g76 mp4", "mali-g76 mp10", "mali-g77", "mali-g78", "mali-g78 mp14", "mali-g78 mp22",
        "powervr ge8100", "powervr ge8300", "powervr ge8320", "powervr gm9446", "powervr gm9446 plus",
        "powervr rogue g6200", "powervr rogue g6430", "powervr rogue gx6250",
        "vivante gc7000", "vivante gc7000ul", "vivante gc8000",
        "tegra k1", "tegra x1",
        "img bxe-2-32", "img bxe-4-64", "img bxs-4-64", "img bxs-4-64 mc1", "img bxs-4-64 mc2", "img bxm-8-256",
        "img bxm-8-512",
    ];

    protected override IEnumerable<IUpdatable> Sources => [];

    /// <summary>Returns whether the name of a graphics chip is that of a slow one, or a part of it.</summary>
    public static bool IsLowEnd(string gpu) =>
        Array.Exists(lowEndGpus, lowEnd => lowEnd.Contains(gpu, StringComparison.OrdinalIgnoreCase));

    protected override bool EvaluateNonNegated(Date date) => IsLowEnd(Gpu.Name);
}
