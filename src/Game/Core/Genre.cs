namespace Game;

/// <summary>What kind of story a book tells. Seven are real; <c>None</c> is an empty place on a shelf, <c>All</c> is every genre at once.</summary>
public enum Genre { None = -1, Crime, Drama, Fact, Fantasy, Classic, Kids, Travel, All }
