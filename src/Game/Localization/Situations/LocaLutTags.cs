namespace Game;

/// <summary>The fixed situation tags for grammar and outcomes, as opposed to tags named after assets.</summary>
public enum LocaLutTags
{
    Combiner_None, Combiner_And_One, Combiner_And_Two, Combiner_But_Two, Combiner_And_Three, Combiner_But_Three,
    Recomm_Prompt, Recomm_Grammar, Recomm_Response,
    Recomm_Success, Recomm_Fail, Recomm_Fail_Wanted, Recomm_Fail_Unwanted, Recomm_Fail_Aborted,
    Recomm_Fail_Same_Book, Recomm_Fail_Owned_Book,
    Request_Flavour, Request_Pos, Request_Neg, Request_Book,
    Sale_Success, Sale_Failed, Sale_Failed_No_Books,
    Severe,
}
