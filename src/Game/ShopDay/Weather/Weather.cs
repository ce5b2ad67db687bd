namespace Game;

/// <summary>The kinds of weather that a day can have. Saved runs store the numbers, so the order is fixed.</summary>
public enum Weather { Sunny, Fog, Rain, Snow, Storm }
