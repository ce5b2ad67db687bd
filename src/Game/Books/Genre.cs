namespace Game;

/// <summary>
/// The genre of a book. Besides the seven real genres, <c>None</c> stands for an empty place on a shelf and <c>All</c>
/// for every genre at once.
/// </summary>
public enum Genre { None = -1, Crime, Drama, Fact, Fantasy, Classic, Kids, Travel, All }
