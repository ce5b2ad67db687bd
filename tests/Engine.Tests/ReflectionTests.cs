using Xunit;

namespace Engine.Tests;

/// <summary>Tests access to the members of objects by name and by type, and copies of objects.</summary>
public class ReflectionTests
{
    interface IReadable;

    class Printed
    {
        int pages = 300;

        protected int Sheets => pages / 2;

        string Fold() => $"folded {pages} pages";
        string Burn() => throw new InvalidOperationException("never");
    }

    sealed class Book : Printed, IReadable, IComparable
    {
        readonly string title = "The Herring Fleet";
        Printed? cover = new();
        object? ribbon = "red";
        float price = 4.5f;

        Printed? Bookmark => null;

        public string Describe() => $"{title}, {price}, {cover is not null}, {ribbon is not null}";

        int IComparable.CompareTo(object? obj) => 0;
    }

    sealed class ReadingList(List<string> titles, List<string> notes) : IDuplicatable<ReadingList>
    {
        public List<string> Titles { get; private set; } = titles;
        public List<string> Notes { get; } = notes;

        void IDuplicatable<ReadingList>.OnDuplicated() => Titles = [.. Titles];
    }

    [Fact]
    public void The_parents_of_a_type_are_itself_its_interfaces_and_its_base_classes()
    {
        Type[] parents = [typeof(Book), typeof(IReadable), typeof(IComparable), typeof(Printed), typeof(object)];
        Assert.Equal(parents, ReflectionUtility.GetParentTypes(typeof(Book)));
        Assert.Empty(ReflectionUtility.GetParentTypes(null));
    }

    [Theory]
    [InlineData("title", "The Herring Fleet")]
    [InlineData("Sheets", 150)]
    [InlineData("Fold()", "folded 300 pages")]
    [InlineData("Read()", "Read()")]
    [InlineData("colour", "colour")]
    public void A_name_resolves_to_the_value_of_the_member_or_else_to_itself(string name, object value) =>
        Assert.Equal(value, ReflectionUtility.ResolveString(name, new Book()));

    [Theory]
    [InlineData("cover.pages", true, 300)]
    [InlineData(".cover..Fold().Length.", true, 16)]
    [InlineData("title.colour.Length", true, 6)]        // a name that nothing has stands for itself
    [InlineData("title", false, 0)]
    [InlineData("Bookmark.Length.pages", false, 0)]
    public void A_path_of_names_leads_to_a_value_of_the_wanted_type_or_to_none(string path, bool isFound, int expected)
    {
        Assert.Equal(isFound, ReflectionUtility.TryResolveInstruction(path, new Book(), out int value));
        Assert.Equal(expected, value);
    }

    [Fact]
    public void An_error_of_a_method_that_is_called_by_name_reaches_the_caller() =>
        Assert.Throws<InvalidOperationException>(() => ReflectionUtility.ResolveString("Burn()", new Book()));

    [Fact]
    public void A_value_is_stored_in_every_field_that_can_hold_it()
    {
        var book = new Book();
        ObjectUtility.DefaultAllFields(book);
        Assert.Equal(", 0, False, False", book.Describe());

        ReflectionUtility.SetAllFieldsOfTypeOnObject(book, new Book());
        Assert.Equal(", 0, True, True", book.Describe());
    }

    [Fact]
    public void A_private_field_is_read_and_written_by_its_name_and_type()
    {
        var book = new Book();
        Assert.True(ObjectUtility.TrySetPrivateField(book, 9f, "price"));
        Assert.True(ObjectUtility.TryGetPrivateField(book, "price", out float price));
        Assert.Equal(9, price);
        Assert.Equal(9, ObjectUtility.GetPrivateField<Book, float>(book, "price"));

        Assert.False(ObjectUtility.TryGetPrivateField(book, "price", out string? _));
        Assert.False(ObjectUtility.TryGetPrivateField(book, "pages", out int _));
        Assert.True(ObjectUtility.TryGetPrivateField<Printed, int>(book, "pages", out _));
        Assert.False(ObjectUtility.TrySetPrivateField(book, 1, "weight"));
        Assert.Equal(0, ObjectUtility.GetPrivateField<Book, int>(book, "weight"));
    }

    [Fact]
    public void A_copy_shares_what_it_does_not_replace()
    {
        var list = new ReadingList(["Emma"], ["long"]);
        Assert.True(list.TryDuplicate(out var copy));
        copy.Titles.Add("Persuasion");
        copy.Notes.Add("wet");
        Assert.Equal(["Emma"], list.Titles);
        Assert.Equal(["long", "wet"], list.Notes);

        Assert.NotSame(list, list.DuplicateOrReference());
        Assert.Same(list.Notes, list.Notes.DuplicateOrReference());
        Assert.False(((ReadingList?)null).TryDuplicate(out _));
    }
}
