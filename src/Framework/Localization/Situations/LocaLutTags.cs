namespace Framework;

/// <summary>
/// The built-in tags for choosing a localized text that fits a game situation, such as a failed sale, a book
/// piece of advice or a sentence that joins two phrases with "but".
/// </summary>
public enum LocaLutTags
{
    Empty,
    Combiner_None, Combiner_And_One, Combiner_And_Two, Combiner_But_Two, Combiner_And_Three, Combiner_But_Three,
    Recomm_Prompt, Recomm_Grammar, Recomm_Response,
    Recomm_Success, Recomm_Fail, Recomm_Fail_Wanted, Recomm_Fail_Unwanted, Recomm_Fail_Aborted,
    Recomm_Fail_Same_Book, Recomm_Fail_Owned_Book,
    Request_Flavour, Request_Pos, Request_Neg, Request_Book,
    Sale_Success, Sale_Failed, Sale_Failed_No_Books,
    Severe,
}
