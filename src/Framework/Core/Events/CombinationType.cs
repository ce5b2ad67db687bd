namespace Framework;

/// <summary>How a group of toggles is combined into one state: all are on, at least one is on, or none is on.</summary>
public enum CombinationType { And, Or, None }
