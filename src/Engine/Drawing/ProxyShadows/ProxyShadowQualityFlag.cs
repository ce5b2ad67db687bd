namespace Engine;

/// <summary>Selects the qualities of soft shadows at which a proxy shape casts one.</summary>
[Flags]
public enum ProxyShadowQualityFlag
{
    LowQualityOnly = 1,
    HighQualityOnly = 2,
    Always = LowQualityOnly | HighQualityOnly,
}
